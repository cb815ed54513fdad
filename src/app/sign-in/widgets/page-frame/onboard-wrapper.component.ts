import { Component, computed, input } from '@angular/core';
import { IconComponent } from '#core/icons/icon.component';
import { LogoComponent } from '#core/icons/logo.component';
import { artwork } from './artwork';

const DISCIPLINES = [
  { name: 'swim', icon: 'swimming' },
  { name: 'bike', icon: 'bike' },
  { name: 'run', icon: 'run' },
] as const;

/** The frame of an onboarding step, with a banner beside the content. */
@Component({
  selector: 'app-onboard-wrapper',
  imports: [IconComponent, LogoComponent],
  template: `
    <div class="banner" aria-hidden="true" [class]="discipline()?.name">
      @if (picture(); as address) {
        <img alt="" [src]="address" />
      } @else if (discipline(); as shown) {
        <svg [appIcon]="shown.icon" />
      } @else {
        <div class="logo"><svg appLogo />Korvid</div>
      }
    </div>
    <div class="card"><ng-content /></div>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      min-height: 100dvh;
    }
    .card {
      grid-area: 1 / 1;
      place-self: center;
      width: min(100% - 2 * var(--gutter), 544px);
      margin-block: var(--gutter);
    }
    /* For content that grows and shrinks while the member types in it. */
    :host(.keeps-top) > .card {
      align-self: start;
      margin-top: max(var(--gutter), 50vh - 340px);
    }
    .banner {
      grid-area: 1 / 1;
      display: grid;
      place-items: center;
      background: var(--c, var(--ink));
      color: var(--on-ink);
      contain: size;
    }
    img {
      width: 100%;
      height: 100%;
      min-height: 0;
      object-fit: cover;
    }
    .icon {
      width: 128px;
      height: 128px;
      color: var(--on-color);
    }
    @media (max-width: 767px) {
      .banner > :not(img) {
        display: none;
      }
      .card {
        z-index: 1;
      }
    }
    @media (min-width: 768px) {
      :host {
        grid-template-columns: minmax(0, 1fr) min(63vh, 100vw - 576px);
      }
      .banner {
        grid-column: 2;
      }
    }
  `,
})
export class OnboardWrapperComponent {
  readonly performanceType = input<string>();
  /** The discipline whose banner is shown while `performanceType` is "review". */
  readonly additionalType = input<string>();

  protected readonly discipline = computed(() => {
    const type = this.performanceType() === 'review' ? this.additionalType() : this.performanceType();
    return DISCIPLINES.find(({ name }) => name === type);
  });
  protected readonly picture = computed(() =>
    artwork(`img/banners/onboarding-${this.discipline()?.name ?? 'img'}.png`),
  );
}
