import { Directive, input } from '@angular/core';
import { NumberFilterDirective, type NumberKind } from './number-filter.directive';

/** A phone's number pad has no minus. */
const KEYBOARDS = { whole: 'numeric', decimal: 'decimal', signed: null, off: null };

/** For a field whose host chooses what it takes. */
@Directive({ selector: 'input[numberKind]', host: { '[attr.inputmode]': 'keyboards[kind()]' } })
export class NumberKindDirective extends NumberFilterDirective {
  readonly numberKind = input.required<NumberKind>();

  protected readonly keyboards = KEYBOARDS;

  protected kind(): NumberKind {
    return this.numberKind();
  }
}
