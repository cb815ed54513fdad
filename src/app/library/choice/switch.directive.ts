import { computed, Directive, input, output } from '@angular/core';
import type { IconName } from '#core/icons/icon-names';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';

export interface SwitchOption<Value = unknown> {
  value: Value;
  /** Markup, sanitised. That leaves no drawing in it, hence `icon`. */
  displayValue: string;
  icon?: IconName;
  /** Such as "tint" with a colour class. */
  iconClass?: string;
  /** For an option that shows no words. */
  ariaLabel?: string;
}

/** A row of equal buttons over a sliding marker. The host binds the choice back; the row keeps none. */
@Directive({
  host: {
    role: 'group',
    '[attr.aria-label]': 'ariaLabel()',
    '[attr.aria-labelledby]': 'labelId()',
    '[attr.aria-describedby]': 'descriptionIds()',
    '[class.has-choice]': 'chosenIndex() >= 0',
    '[style.--count]': 'options().length',
    '[style.--index]': 'chosenIndex()',
  },
})
export abstract class SwitchDirective<Value> extends TextboxControlValueAccessorDirective<Value> {
  readonly options = input.required<readonly SwitchOption<Value>[]>();
  readonly selectedOption = input<Value | null>();
  readonly selectedOptionChange = output<Value>();

  protected abstract readonly activeClass: string;
  protected readonly chosenIndex = computed(() => this.options().findIndex(({ value }) => value === this.given()));

  protected override given() {
    return this.value() ?? this.selectedOption();
  }

  protected choose(value: Value): void {
    this.report(value);
    this.selectedOptionChange.emit(value);
  }
}
