import { Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';

/** What a bubble says. */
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
  /** Markup, sanitised. */
  readonly content = input<string>();
  readonly showTip = input<boolean | string>();
}
