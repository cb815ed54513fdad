import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { iconFor } from '#core/icons/icon-for';
import type { ClassList } from '../field/field.directive';
import { COMBOBOX_PARTS } from '../popup/combobox-parts';
import { type DropdownItem, itemsContaining } from './dropdown-item';
import { MenuFieldDirective } from './menu-field.directive';

/**
 * A text field that filters a list of items. Typing clears the chosen item. If the member leaves the field without
 * choosing another item, the typed text is removed too.
 */
@Component({
  selector: 'lib-search-dropdown-menu',
  imports: [COMBOBOX_PARTS],
  host: { '[class]': 'dropdownClass()' },
  template: `
    <label
      #box
      class="input"
      [class]="customClass()"
      [class.outlined]="outlined()"
      [class.btn-default]="shouldAddBtnDefaultClass()"
    >
      <input
        #searchInput
        type="text"
        autocomplete="off"
        aria-autocomplete="list"
        [libFieldControl]="this"
        [fallbackName]="defaultLabel()"
        [libCombobox]="list()"
        [placeholder]="defaultLabel()"
        [disabled]="disabled()"
        [value]="searchQuery() ?? chosenItem()?.text ?? ''"
        (listWanted)="isOpen.set(true)"
        (click)="isOpen.set(true)"
        (input)="onTyping(searchInput.value)"
        (blur)="onLeaving()"
      />
      <svg [appIcon]="arrow()" (mousedown)="$event.preventDefault()" />
    </label>
    <ng-template [libPopup]="box" [(open)]="isOpen">
      <lib-option-list
        class="menu"
        [class]="dropdownMenuClass()"
        [attr.aria-label]="ariaLabel() ?? defaultLabel()"
        [rows]="filteredItems()"
        [chosenIndex]="chosenIndex()"
        (pick)="selectItem(filteredItems()[$event]!)"
      />
    </ng-template>
  `,
  styleUrl: './dropdown.css',
  styles: `
    .input.btn-default:not(.swim, .bike, .run, :has(:disabled)) {
      background: var(--surface);
    }
  `,
})
export class SearchDropdownMenuComponent<Value> extends MenuFieldDirective<Value, Value | null> {
  readonly nucleoIconName = input('icon-right-arrow-1');
  readonly iconDetails = input({ type: 'CONSIDER_PROPERTY_NUCLEO_ICON_NAME_IN_THIS_FILE' });
  readonly dropdownMenuClass = input<ClassList>('');
  readonly dropdownClass = input<ClassList>('');
  readonly shouldAddBtnDefaultClass = input(true);
  readonly onFocusOutEvent = output();

  /**
   * The text that the member is typing, or null while nothing is being typed. Each keystroke emits null as the field's
   * value. When the parent component passes that null back in, the typed text must stay.
   */
  protected readonly searchQuery = linkedSignal<Value | null | undefined, string | null>({
    source: this.value,
    computation: (value, previous) => (value == null ? (previous?.value ?? null) : null),
  });
  protected readonly chosenItem = computed(() => this.items().find(({ value }) => value === this.current()));
  protected readonly filteredItems = computed(() => itemsContaining(this.items(), this.searchQuery()?.trim() ?? ''));
  protected readonly chosenIndex = computed(() => this.filteredItems().findIndex((item) => item === this.chosenItem()));
  protected readonly arrow = computed(() =>
    this.iconDetails().type === 'DEFAULT_IMG' ? 'chevron-down' : iconFor(this.nucleoIconName(), 'chevron-down'),
  );

  protected onTyping(text: string): void {
    this.searchQuery.set(text);
    this.isOpen.set(true);
    this.report(null);
  }

  protected selectItem({ value }: DropdownItem<Value>): void {
    this.searchQuery.set(null);
    this.isOpen.set(false);
    this.report(value);
  }

  protected onLeaving(): void {
    this.isOpen.set(false);
    this.searchQuery.set(null);
    this.onFocusOutEvent.emit();
    if (this.current() == null) this.report(null);
  }
}
