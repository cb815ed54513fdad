import { Component, inject, input, signal } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { SINGLE_DAY_ROUTE } from '#core/constants/routes';
import { IconComponent } from '#core/icons/icon.component';
import { injectWayUp } from '#core/platform/way-up';
import { today } from '#core/time/days';

/** The layout of a page with a wide chart: its title, a back button, and a prompt to turn the phone sideways. */
@Component({
  selector: 'app-chart-page',
  imports: [IconComponent, TranslatePipe],
  template: `
    <header class="bar">
      <div class="row">
        <button type="button" class="btn btn-icon back" [attr.aria-label]="'action.back' | translate" (click)="back()">
          <svg appIcon="arrow-left" />
        </button>
      </div>
      <h1 class="needs-width">{{ heading() }}</h1>
    </header>
    <div class="empty turn-prompt">
      <svg appIcon="device-mobile" />
      <p>{{ 'lib.myMetrics.rotateDevice' | translate }}</p>
    </div>
    @if (showsHint()) {
      <p class="notice turn-hint">
        <svg appIcon="device-mobile-rotated" />
        {{ 'lib.myMetrics.chartIsBetterInLandscape' | translate }}
        <button
          type="button"
          class="btn btn-icon"
          [attr.aria-label]="'action.close' | translate"
          (click)="showsHint.set(false)"
        >
          <svg appIcon="x" />
        </button>
      </p>
    }
    <div class="needs-width"><ng-content /></div>
  `,
  styles: `
    :host {
      display: block;
    }
    .bar {
      min-height: var(--control);
    }
    .bar > h1 {
      text-transform: none;
    }
    .turn-hint {
      margin-bottom: var(--s3);
    }
    @media (min-width: 992px) {
      .back {
        display: none;
      }
    }
    @media (orientation: portrait) and (max-width: 575px) {
      .needs-width {
        display: none;
      }
    }
  `,
  // These pages also open without the frame, which would otherwise provide their margins.
  host: { class: 'page' },
})
export class ChartPageComponent {
  readonly heading = input.required<string>();

  private readonly router = inject(Router);
  private readonly wayUp = injectWayUp();
  protected readonly showsHint = signal(true);

  protected back(): void {
    this.wayUp(this.router.createUrlTree([SINGLE_DAY_ROUTE], { queryParams: { minDate: today() } }));
  }
}
