import { booleanAttribute, Component, computed, input, output } from '@angular/core';
import type { ClassList } from '../field/field.directive';
import { COMBOBOX_PARTS } from '../popup/combobox-parts';
import type { DropdownItem } from './dropdown-item';
import { MenuFieldDirective } from './menu-field.directive';

/**
 * A button that opens a short list. All texts must already be translated. Projected content appears on the button,
 * before the text of the chosen item.
 */
@Component({
  selector: 'lib-dropdown-menu',
  imports: [COMBOBOX_PARTS],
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
      <ng-content />
      @if (items()[chosenIndex()]?.icon; as icon) {
        <svg class="item-icon" [appIcon]="icon" />
      }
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
export class DropdownMenuComponent<Value> extends MenuFieldDirective<Value> {
  readonly dropdownMenuCustomClass = input<ClassList>('');
  /** Whether the button shows its label too, as in "Gender - Female". For a filter without a label next to it. */
  readonly keepsLabel = input(false, { transform: booleanAttribute });
  /** Shown on the button instead of the chosen item's text. */
  readonly buttonText = input<string | null>();
  readonly onFocus = output<FocusEvent>();
  readonly onFocusOut = output<FocusEvent>();

  protected readonly chosenIndex = computed(() => this.items().findIndex(({ value }) => value === this.current()));
  protected readonly getText = computed(() => {
    const text = this.buttonText() ?? this.items()[this.chosenIndex()]?.text;
    return text && this.keepsLabel() ? `${this.defaultLabel()} - ${text}` : text;
  });

  /** Shows `value` again instead of the member's choice. For a parent component that hasn't accepted the choice. */
  showGiven(): void {
    this.current.set(this.given());
  }

  protected selectItem({ value }: DropdownItem<Value>): void {
    this.isOpen.set(false);
    this.report(value);
  }
}
