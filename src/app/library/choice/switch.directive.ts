import { computed, Directive, input, output } from '@angular/core';
import type { IconName } from '#core/icons/icon-names';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';

export interface SwitchOption<Value = unknown> {
  value: Value;
  /**
   * The button's content. May contain HTML, which Angular sanitises. That removes any SVG, so use `icon` for a drawing.
   */
  displayValue: string;
  icon?: IconName;
  /** CSS classes for the icon, such as "tint" together with the class of a colour. */
  iconClass?: string;
  /** The name of an option that has no visible text. */
  ariaLabel?: string;
}

/**
 * The base of a row of buttons with a marker that slides to the chosen one. A press only emits the choice: the marker
 * moves once the parent component passes that choice back in.
 */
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
