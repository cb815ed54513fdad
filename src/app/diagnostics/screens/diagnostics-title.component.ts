import { Location } from '@angular/common';
import { Component, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';

/** A page's title. On the left is content marked `before` or, on a phone, a back button. The rest is on the right. */
@Component({
  selector: 'app-diagnostics-title',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="row">
      @if (viewport.isMobile()) {
        <button
          type="button"
          class="btn btn-icon"
          [attr.aria-label]="'action.back' | translate"
          (click)="location.back()"
        >
          <svg appIcon="arrow-left" />
        </button>
      } @else {
        <ng-content select="[before]" />
      }
    </div>
    <h1>{{ heading() }}</h1>
    <div class="row"><ng-content /></div>
  `,
  styles: `
    :host(.bar) {
      grid-template-columns: minmax(var(--control), 1fr) auto minmax(var(--control), 1fr);
      min-height: var(--control);
    }
    :host > h1 {
      text-align: center;
      white-space: normal;
    }
    @media (min-width: 576px) {
      :host(.bar) {
        margin-inline: 0;
      }
      :host > h1 {
        text-transform: none;
      }
    }
  `,
  host: { class: 'bar' },
})
export class DiagnosticsTitleComponent {
  protected readonly viewport = inject(ViewportService);
  protected readonly location = inject(Location);

  readonly heading = input.required<string>();
}
