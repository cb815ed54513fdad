import { Directive, input, output } from '@angular/core';
import type { OptionListComponent } from './option-list.component';

/** Lets the keyboard control a list from a button or a text field. The list exists only while it is open. */
@Directive({
  selector: '[libCombobox]',
  host: {
    role: 'combobox',
    'aria-haspopup': 'listbox',
    '[attr.aria-expanded]': '!!libCombobox()',
    '[attr.aria-controls]': 'libCombobox()?.id',
    '[attr.aria-activedescendant]': 'libCombobox()?.highlightedId()',
    '(keydown)': 'onKey($event)',
  },
})
export class ComboboxDirective {
  readonly libCombobox = input.required<OptionListComponent | undefined>();
  readonly listWanted = output();

  protected onKey(event: KeyboardEvent): void {
    const list = this.libCombobox();
    if (list) return list.handleKey(event);
    if (event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
    event.preventDefault();
    this.listWanted.emit();
  }
}
