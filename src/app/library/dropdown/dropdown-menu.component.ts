import { booleanAttribute, Component, computed, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import { IconComponent } from '../../core/icons/icon.component';
import { FieldControlDirective } from '../field/field-control.directive';
import { type ClassList, FieldDirective } from '../field/field.directive';
import { ComboboxDirective } from '../popup/combobox.directive';
import { OptionListComponent } from '../popup/option-list.component';
import { PopupDirective } from '../popup/popup.directive';
import type { DropdownItem } from './dropdown-item';

/** A button that opens a short list. Texts are shown as they are given. */
@Component({
  selector: 'lib-dropdown-menu',
  imports: [ComboboxDirective, FieldControlDirective, IconComponent, OptionListComponent, PopupDirective],
  host: { class: 'dropdown', '[class.is-open]': 'isOpen()' },
  template: `
    <button
      #button
      type="button"
      class="input"
      [class]="customClass()"
      [class.outlined]="outlined()"
      [libFieldControl]="this"
      [fallbackName]="defaultLabel()"
      [libCombobox]="list()"
      [disabled]="disabled()"
      (listWanted)="isOpen.set(true)"
      (click)="button.focus(); isOpen.set(!isOpen())"
      (focus)="onFocus.emit($event)"
      (focusout)="isOpen.set(false); onFocusOut.emit($event)"
    >
      <span class="text" [class.placeholder]="!getText()">{{ getText() || defaultLabel() }}</span>
      <svg appIcon="chevron-down" />
    </button>
    <ng-template [libPopup]="button" [(open)]="isOpen">
      <lib-option-list
        class="menu"
        [class]="dropdownMenuCustomClass()"
        [attr.aria-label]="ariaLabel() ?? defaultLabel()"
        [rows]="items()"
        [chosenIndex]="chosenIndex()"
        (pick)="selectItem(items()[$event]!)"
      />
    </ng-template>
  `,
  styleUrl: './dropdown.css',
})
export class DropdownMenuComponent<Value> extends FieldDirective {
  readonly items = input<readonly DropdownItem<Value>[]>([]);
  readonly value = input<Value | null>();
  readonly defaultLabel = input('Dropdown');
  readonly customClass = input<ClassList>('');
  readonly outlined = input(false, { transform: booleanAttribute });
  readonly disabled = input(false);
  readonly dropdownMenuCustomClass = input<ClassList>('');
  /** On every choice, also of the entry that is chosen already. */
  readonly valueChange = output<Value>();
  readonly onFocus = output<FocusEvent>();
  readonly onFocusOut = output<FocusEvent>();

  private readonly chosen = linkedSignal(() => this.value());
  protected readonly list = viewChild(OptionListComponent);
  protected readonly isOpen = signal(false);
  protected readonly chosenIndex = computed(() => this.items().findIndex(({ value }) => value === this.chosen()));
  protected readonly getText = computed(() => this.items()[this.chosenIndex()]?.text);

  protected selectItem({ value }: DropdownItem<Value>): void {
    this.isOpen.set(false);
    this.chosen.set(value);
    this.valueChange.emit(value);
  }
}
