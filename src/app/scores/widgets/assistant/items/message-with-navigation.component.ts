import { Component, input, output } from '@angular/core';
import type { StepReport } from '../assistant-control';
import { LabelLinkComponent } from './label-link.component';

/** The last message of a conversation, with the button that leaves the chat. */
@Component({
  selector: 'lib-message-with-navigation',
  imports: [LabelLinkComponent],
  template: `
    <p [innerHTML]="htmlContent()"></p>
    <lib-label-link
      [text]="btnText()"
      [isButton]="true"
      [uniqueName]="uniqueName()"
      (valueSelected)="valueSelected.emit($event)"
    />
  `,
  styles: ':host { display: grid; gap: 11px; }',
})
export class MessageWithNavigationComponent {
  /** The message, as HTML that Angular sanitises. */
  readonly htmlContent = input('');
  readonly btnText = input('');
  readonly uniqueName = input<string>();
  readonly valueSelected = output<StepReport>();
}
