import { Component, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { SINGLE_DAY_ROUTE } from '#core/constants/routes';
import { IconComponent } from '#core/icons/icon.component';
import { injectWayUp } from '#core/platform/way-up';

/**
 * The title line of the pages for thresholds and training zones. In narrow windows, it has a button that leads back to
 * today. Projected content is shown at its end.
 */
@Component({
  selector: 'app-assessments-title',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="row">
      <button type="button" class="btn btn-icon back" [attr.aria-label]="'action.back' | translate" (click)="back()">
        <svg appIcon="arrow-left" />
      </button>
    </div>
    <h1>{{ heading() }}</h1>
    <div class="row end"><ng-content /></div>
  `,
  styles: `
    :host {
      min-height: var(--control);
    }
    :host > h1 {
      text-align: center;
      text-transform: none;
      white-space: normal;
    }
    .end {
      padding-right: var(--s2);
    }
    @media (min-width: 992px) {
      .back {
        display: none;
      }
    }
  `,
  host: { class: 'bar' },
})
export class PageTitleComponent {
  readonly heading = input.required<string>();

  private readonly router = inject(Router);
  private readonly wayUp = injectWayUp();

  protected back(): void {
    this.wayUp(this.router.createUrlTree([SINGLE_DAY_ROUTE], { queryParams: { minDate: new Date().toString() } }));
  }
}
