import { Component, DestroyRef, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService, type DisplayModal } from '#core/dialogs/dialog.service';
import { IconComponent } from '#core/icons/icon.component';
import { SpeechBubbleModalComponent } from './speech-bubble-modal.component';

/** A question mark that opens a tip in the middle of the window. A click outside the tip doesn't close it. */
@Component({
  selector: 'lib-help-bubble',
  imports: [IconComponent, TranslatePipe],
  template: `
    <button
      type="button"
      class="btn btn-icon muted"
      aria-haspopup="dialog"
      [attr.aria-label]="'tooltip.moreInformation' | translate"
      (click)="openBubble()"
    >
      <svg appIcon="help" />
    </button>
  `,
  styles: ':host { display: inline-flex; flex: none; vertical-align: middle; }',
})
export class HelpBubbleComponent {
  private readonly dialogs = inject(DialogService);

  /** The text of the tip. May contain HTML, which Angular sanitises. */
  readonly content = input('');
  readonly showTip = input(true);

  private bubble?: DisplayModal;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.closeBubble());
  }

  openBubble(): void {
    this.closeBubble();
    this.bubble = this.dialogs.open(SpeechBubbleModalComponent, {
      inputs: { config: { content: this.content(), showTip: this.showTip() } },
      backdrop: 'static',
    });
  }

  closeBubble(): void {
    this.bubble?.hide();
    this.bubble = undefined;
  }
}
