import { Directive, input, linkedSignal, output } from '@angular/core';
import { FormAdapterDirective } from './form-adapter.directive';

/** The base of fields that work with a form control as well as with `[(value)]`. */
@Directive({ selector: '[appTextboxControlValueAccessor]' })
export class TextboxControlValueAccessorDirective<Reported, Given = Reported> extends FormAdapterDirective<Reported> {
  readonly value = input<Reported | Given | null>();
  readonly valueChange = output<Reported>();

  /** Every write counts, also of the same value: the member may have typed something else since. */
  protected readonly current = linkedSignal(() => this.value(), { equal: () => false });

  writeValue(value: Reported | Given | null): void {
    this.current.set(value);
  }

  protected report(value: Reported): void {
    this.current.set(value);
    this.tellForm(value);
    this.valueChange.emit(value);
  }
}
