import { Directive } from '@angular/core';
import { NumberFilterDirective } from './number-filter.directive';

/** Accepts only digits and one decimal point. */
@Directive({ selector: 'input[onlyNumbers]', host: { inputmode: 'decimal' } })
export class OnlyNumbersDirective extends NumberFilterDirective {
  protected kind() {
    return 'decimal' as const;
  }
}
