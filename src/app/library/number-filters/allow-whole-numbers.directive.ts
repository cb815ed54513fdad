import { Directive, input } from '@angular/core';
import { NumberFilterDirective } from './number-filter.directive';

/** Accepts only digits, unless it is set to `false`. */
@Directive({
  selector: 'input[allowWholeNumbers]',
  host: { '[attr.inputmode]': 'kind() === "off" ? null : "numeric"' },
})
export class AllowWholeNumbersDirective extends NumberFilterDirective {
  readonly allowWholeNumbers = input<unknown>(true);

  protected kind() {
    return this.allowWholeNumbers() === false ? 'off' : 'whole';
  }
}
