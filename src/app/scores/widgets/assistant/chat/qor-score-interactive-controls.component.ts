import { afterRenderEffect, Component, type ElementRef, inject, input, output, viewChild } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { AthleteProfileService } from '#core/profile/athlete-profile.service';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { BouncingDotsComponent } from '#library/loaders/bouncing-dots.component';
import type { AssistantControl, StepReport } from '../assistant-control';
import { QorScoreAssistantMessageDataTableComponent } from './qor-score-assistant-message-data-table.component';
import { QorScoreInteractiveControlsHeaderComponent } from './qor-score-interactive-controls-header.component';

const SCROLL_DELAY_MS = 50;
const ROOM_ABOVE_PX = 24;

/** The chat. Place it in an element with the kit's classes `dialog assistant`. */
@Component({
  selector: 'lib-qor-score-interactive-controls',
  imports: [
    BouncingDotsComponent,
    LoadErrorComponent,
    QorScoreAssistantMessageDataTableComponent,
    QorScoreInteractiveControlsHeaderComponent,
    TranslatePipe,
  ],
  template: `
    <lib-qor-score-interactive-controls-header (onBackButton)="onBackButton.emit()" (onClose)="onClose.emit()" />
    <div #area class="turns" role="log" tabindex="0" [attr.aria-label]="'qorScoreAssistant.conversation' | translate">
      <app-qor-score-assistant-message-data-table
        [controls]="controls()"
        [currentStepUniqueId]="currentStepUniqueId()"
        [importantMessageUniqueId]="importantMessageUniqueId()"
        [profileImage]="profileImage()"
        [runQorrieAnimation]="showLoading()"
        (valueSelected)="valueSelected.emit($event)"
      />
      @if (showLoading()) {
        <div class="turn" aria-hidden="true">
          <div class="message"><lib-bouncing-dots /></div>
        </div>
      }
      @if (failure(); as message) {
        <lib-load-error [message]="message" (retry)="retry.emit()" />
      }
      <div #end class="end"></div>
    </div>
  `,
  styles: `
    :host {
      display: contents;
    }
    .turns {
      position: relative;
      outline-offset: -2px;
    }
    @media (prefers-reduced-motion: no-preference) {
      .turns {
        scroll-behavior: smooth;
      }
    }
    .end {
      position: absolute;
      width: 1px;
      height: 1px;
    }
  `,
})
export class QorScoreInteractiveControlsComponent {
  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private readonly end = viewChild.required<ElementRef<HTMLElement>>('end');

  readonly controls = input<readonly AssistantControl[]>([]);
  readonly currentStepUniqueId = input<string>();
  readonly importantMessageUniqueId = input<string>();
  readonly showLoading = input(false);
  /** Why the current step has failed, or an empty string if it hasn't. */
  readonly failure = input('');
  readonly valueSelected = output<StepReport>();
  readonly retry = output();
  readonly onBackButton = output();
  readonly onClose = output();

  protected readonly profileImage = inject(AthleteProfileService).ownImage;

  constructor() {
    afterRenderEffect((onCleanup) => {
      const current = this.bubbleOf(this.currentStepUniqueId());
      const important = this.bubbleOf(this.importantMessageUniqueId());
      // Focus the current step if it is a question. Don't take the focus from a dialog that is open over the chat.
      const dialog = document.activeElement?.closest('[aria-modal]');
      if (!dialog || dialog.contains(current)) current?.focus({ preventScroll: true });
      const timer = setTimeout(() => this.scrollTo(important), SCROLL_DELAY_MS);
      onCleanup(() => clearTimeout(timer));
    });
  }

  private bubbleOf(stepId: string | undefined): HTMLElement | null {
    return stepId ? this.area().nativeElement.querySelector(`#${stepId}`) : null;
  }

  /**
   * Scrolls to the important message. If there is none, scrolls to the end, since the first question may be out of view
   * in a short window.
   */
  private scrollTo(important: HTMLElement | null): void {
    const area = this.area().nativeElement;
    const top = important ? important.offsetTop - ROOM_ABOVE_PX : area.scrollHeight;
    // Add empty space below the message. Without it, one of the last rows could not be scrolled to the top.
    if (important) this.end().nativeElement.style.top = `${top + area.clientHeight}px`;
    area.scrollTop = top;
  }
}
