import { Directive, input } from '@angular/core';
import { NumberFilterDirective, type NumberKind } from './number-filter.directive';

/** The `inputmode` of each kind. A signed number needs the full keyboard, since a phone's number pad has no minus. */
const KEYBOARDS = { whole: 'numeric', decimal: 'decimal', signed: null, off: null };

/** Accepts only numbers of the given kind. */
@Directive({ selector: 'input[numberKind]', host: { '[attr.inputmode]': 'keyboards[kind()]' } })
export class NumberKindDirective extends NumberFilterDirective {
  readonly numberKind = input.required<NumberKind>();

  protected readonly keyboards = KEYBOARDS;

  protected kind(): NumberKind {
    return this.numberKind();
  }
}
