import { Directive, input, linkedSignal, output } from '@angular/core';
import { FormAdapterDirective } from './form-adapter.directive';

/** The base of a field that works with `[formField]` as well as with `[(value)]`: show `current`, call `report`. */
@Directive()
export abstract class TextboxControlValueAccessorDirective<Reported, Given = Reported> extends FormAdapterDirective {
  readonly value = input<Reported | Given | null>();
  /** Not a model's output: a choice is reported also when it is the one that the field has already. */
  readonly valueChange = output<Reported>();

  protected readonly current = linkedSignal(() => this.given());

  /** For a widget that takes its value under a second name too. */
  protected given(): Reported | Given | null | undefined {
    return this.value();
  }

  protected report(value: Reported): void {
    this.current.set(value);
    this.valueChange.emit(value);
  }
}
