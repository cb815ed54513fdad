import { Directive, input, linkedSignal, output } from '@angular/core';
import { FormAdapterDirective } from './form-adapter.directive';

/**
 * The base of a field for both `[formField]` and `[(value)]`. Subclasses show `current`, and call `report` when the
 * member chooses a value.
 */
@Directive()
export abstract class TextboxControlValueAccessorDirective<Reported, Given = Reported> extends FormAdapterDirective {
  readonly value = input<Reported | Given | null>();
  /** A separate output, since that of a `model` wouldn't emit if the member chose the current value again. */
  readonly valueChange = output<Reported>();

  protected readonly current = linkedSignal(() => this.given());

  /**
   * Returns the value that the parent component passed in. Override this in a widget that has a second input for it.
   */
  protected given(): Reported | Given | null | undefined {
    return this.value();
  }

  protected report(value: Reported): void {
    this.current.set(value);
    this.valueChange.emit(value);
  }
}
