import { booleanAttribute, Directive, input, signal, viewChild } from '@angular/core';
import type { ClassList } from '../field/field.directive';
import { TextboxControlValueAccessorDirective } from '../field/textbox-control-value-accessor.directive';
import { OptionListComponent } from '../popup/option-list.component';
import type { DropdownItem } from './dropdown-item';

/** The base of the dropdown menus: a field with a list of items, of which one can be chosen. */
@Directive({ host: { class: 'dropdown', '[class.is-open]': 'isOpen()' } })
export abstract class MenuFieldDirective<Value, Reported = Value> extends TextboxControlValueAccessorDirective<
  Reported,
  Value
> {
  readonly items = input<readonly DropdownItem<Value>[]>([]);
  readonly defaultLabel = input('Dropdown');
  readonly customClass = input<ClassList>('');
  readonly outlined = input(false, { transform: booleanAttribute });

  protected readonly list = viewChild(OptionListComponent);
  protected readonly isOpen = signal(false);
}
