import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { LogoComponent } from '#core/icons/logo.component';
import type { SpecialCoachSettings } from '../../onboarding.records';
import { teamOf } from './teams';

@Component({
  selector: 'lib-team-logo-component',
  imports: [LogoComponent, TranslatePipe],
  template: `
    @if (header(); as key) {
      <h2>{{ key | translate }}</h2>
      <p class="small">{{ 'signup.poweredBy' | translate }} <b>Korvid</b></p>
    } @else {
      <div class="logo"><svg appLogo />Korvid</div>
      @if (edition(); as name) {
        <b class="edition">{{ name }}</b>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      gap: var(--s3);
    }
    :host(.is-arriving) {
      animation: arrive 0.6s ease;
    }
    h2 {
      max-width: 270px;
      font: var(--type-h1);
    }
    h2,
    .edition {
      text-transform: uppercase;
    }
    .edition {
      letter-spacing: 0.2em;
    }
    @keyframes arrive {
      from {
        opacity: 0;
        transform: scale(1.4);
      }
    }
    @media (prefers-reduced-motion: reduce) {
      :host(.is-arriving) {
        animation: none;
      }
    }
  `,
  host: { '[class.is-arriving]': 'showSplashAnimation()' },
})
export class TeamLogoComponent {
  readonly specialCoachSettings = input<SpecialCoachSettings>();
  readonly logoEditionType = input<string>();
  readonly showSplashAnimation = input(false);

  protected readonly header = computed(
    () => this.specialCoachSettings()?.isTeam && teamOf(this.specialCoachSettings())?.header,
  );
  protected readonly edition = computed(() => ['valkor', 'solvane'].find((name) => name === this.logoEditionType()));
}
