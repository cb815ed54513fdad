import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** The text in a bubble, with "Tip:" before it if `showTip` is set. */
@Component({
  selector: 'lib-tip-text',
  imports: [TranslatePipe],
  template: `
    @if (showTip()) {
      <b>{{ 'animatedTooltip.tip' | translate }}:&ngsp;</b>
    }
    <span [innerHTML]="content() ?? ''"></span>
  `,
  styles: ':host { display: block; overflow-wrap: break-word; text-align: left; }',
})
export class TipTextComponent {
  /** The text of the tip. May contain HTML, which Angular sanitises. */
  readonly content = input<string>();
  readonly showTip = input<boolean | string>();
}
