import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DialogHandle, DialogService, DisplayModal } from '#core/dialogs/dialog.service';
import { TipBubbleComponent } from './tip-bubble.component';
import { TipTextComponent } from './tip-text.component';

/** Shows a tip's bubble as a dialog in the middle of the window. */
@Component({
  selector: 'lib-speech-bubble-modal',
  imports: [TipBubbleComponent, TipTextComponent, TranslatePipe],
  template: `
    <h2 class="visually-hidden">{{ 'animatedTooltip.tip' | translate }}</h2>
    <lib-tip-bubble (gotIt)="displayModal()?.hide()">
      <lib-tip-text [content]="config().content" [showTip]="config().showTip" />
    </lib-tip-bubble>
  `,
  // The bubble replaces the dialog's frame, also on phones, where other dialogs are attached to the window's edge.
  styles: `
    :host(.dialog) {
      position: static;
      align-self: center;
      max-width: 360px;
      padding: 0;
      border-radius: 0;
      background: none;
      box-shadow: none;
    }
  `,
})
export class SpeechBubbleModalComponent {
  readonly displayModal = input<DisplayModal>();
  /** `content` is the text of the tip. It may contain HTML, which Angular sanitises. */
  readonly config = input<{ content: string; showTip?: boolean }>({ content: '' });
}

export function speechBubbleModal(
  modalService: DialogService,
  content: string,
): DialogHandle<SpeechBubbleModalComponent> {
  return modalService.open(SpeechBubbleModalComponent, {
    inputs: { config: { content } },
    panelClass: 'new-style-modal',
    animated: false,
  });
}
