import { Component, inject } from '@angular/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { HelpBubbleComponent } from '../../speech-bubble/help-bubble.component';
import { speechBubbleModal } from '../../speech-bubble/speech-bubble-modal.component';
import { SpeechBubbleComponent } from '../../speech-bubble/speech-bubble.component';
import { AnimatedToolTipComponent } from '../../tips/animated-tool-tip.component';
import { ToolTipHighlighterComponent } from '../../tips/tool-tip-highlighter.component';
import { AdaptiveTooltipComponent } from '../../tooltip/adaptive-tooltip.component';

@Component({
  selector: 'lib-tips-section',
  imports: [
    AdaptiveTooltipComponent,
    AnimatedToolTipComponent,
    HelpBubbleComponent,
    SpeechBubbleComponent,
    ToolTipHighlighterComponent,
  ],
  template: `
    <lib-speech-bubble [config]="{ title: 'How hard is the first repeat?', content, showTip: true }" />
    <lib-animated-tool-tip [config]="{ btnText: 'Why we ask', content, showTip: true }">
      <p>How fast do you run five kilometres?</p>
    </lib-animated-tool-tip>
    <lib-tool-tip-highlighter [config]="{ content: 'Confirm your e-mail address to unlock this step.' }">
      <button type="button" class="choice">A highlighted step</button>
    </lib-tool-tip-highlighter>
    <div #line class="samples">
      <button type="button" class="btn btn-default" (click)="openModal()">Bubble as a dialog</button>
      <lib-help-bubble [content]="content" />
      <lib-adaptive-tooltip hintTitle="Pacing" [hint]="content" [containerRectToAdaptTo]="line" />
      <lib-adaptive-tooltip
        class="push"
        hintTitle="Effort"
        iconSrc="info"
        placement="top"
        [containerRectToAdaptTo]="line"
      />
    </div>
  `,
  host: { class: 'stack' },
})
export class TipsSection {
  private readonly dialogs = inject(DialogService);
  protected readonly content = 'Ride it at the <b>low end</b> of the range. You can always add to the last one.';

  protected openModal(): void {
    speechBubbleModal(this.dialogs, this.content);
  }
}
