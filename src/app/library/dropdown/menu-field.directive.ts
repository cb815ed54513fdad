import { booleanAttribute, Directive, input, linkedSignal, signal, viewChild } from '@angular/core';
import { type ClassList, FieldDirective } from '../field/field.directive';
import { OptionListComponent } from '../popup/option-list.component';
import type { DropdownItem } from './dropdown-item';

/** The base of the menus: a field over a list of items, one of which may be chosen. */
@Directive({ host: { class: 'dropdown', '[class.is-open]': 'isOpen()' } })
export abstract class MenuFieldDirective<Value> extends FieldDirective {
  readonly items = input<readonly DropdownItem<Value>[]>([]);
  readonly value = input<Value | null>();
  readonly defaultLabel = input('Dropdown');
  readonly customClass = input<ClassList>('');
  readonly outlined = input(false, { transform: booleanAttribute });
  readonly disabled = input(false);

  protected readonly chosen = linkedSignal(() => this.value());
  protected readonly list = viewChild(OptionListComponent);
  protected readonly isOpen = signal(false);
}
