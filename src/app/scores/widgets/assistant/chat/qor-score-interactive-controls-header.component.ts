import { Component, inject, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { IconComponent } from '#core/icons/icon.component';
import { ViewportService } from '#core/platform/viewport.service';

/** The chat's header. It has a back arrow on a phone, and a close button in a wider window. */
@Component({
  selector: 'lib-qor-score-interactive-controls-header',
  imports: [IconComponent, TranslatePipe],
  template: `
    <div class="row">
      @if (isMobile()) {
        <button
          type="button"
          class="btn btn-icon"
          [attr.aria-label]="'action.back' | translate"
          (click)="onBackButton.emit()"
        >
          <svg appIcon="arrow-left" />
        </button>
      }
    </div>
    <h1>{{ 'qorScoreAssistantHeaderLabel' | translate }}</h1>
    <div class="row">
      @if (!isMobile()) {
        <button
          type="button"
          class="btn btn-icon"
          [attr.aria-label]="'action.close' | translate"
          (click)="onClose.emit()"
        >
          <svg appIcon="x" />
        </button>
      }
    </div>
  `,
  styles: 'h1 { font: inherit; font-weight: 700; letter-spacing: 0; }',
  host: { class: 'bar' },
})
export class QorScoreInteractiveControlsHeaderComponent {
  readonly onBackButton = output();
  readonly onClose = output();

  protected readonly isMobile = inject(ViewportService).isMobile;
}
