/*
 * Shows dropdowns with and without search, most of them fed from one list, and opens a dialog that
 * holds fields of its own. The dialog's content is a small component in the same file, which the
 * dialog service receives as a class.
 */
import { Component, inject, signal } from '@angular/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { HvDatePickerComponent } from '../../date-picker/hv-date-picker.component';
import { DropdownMenuComponent } from '../../dropdown/dropdown-menu.component';
import { SearchDropdownMenuComponent } from '../../dropdown/search-dropdown-menu.component';
import { SearchDropdownComponent } from '../../dropdown/search-dropdown.component';

/**
 * The last name is much longer than the others, to show how a menu copes with wide text.
 */
const RACES = [
  'Annapolis 10k',
  'Boston Marathon',
  'Savannah 5k',
  'Leipziger Triathlon am Kulkwitzer See, Mitteldistanz',
];

/**
 * The value is the index in `RACES`, so 'Savannah 5k' is 2, and the `[value]="3"` in the template
 * preselects the long name. Inserting a race before it changes what is preselected.
 */
const ITEMS = RACES.map((text, value) => ({ text, value }));

@Component({
  selector: 'lib-fields-dialog-sample',
  imports: [DropdownMenuComponent, HvDatePickerComponent],
  template: `
    <h2>Fields in a dialog</h2>
    <div class="form">
      <hv-date-picker ariaLabel="Race day" />
      <lib-dropdown-menu defaultLabel="Listed race" [items]="races" />
    </div>
  `,
})
class FieldsDialogSample {
  protected readonly races = ITEMS;
}

@Component({
  selector: 'lib-dropdowns-section',
  imports: [DropdownMenuComponent, SearchDropdownComponent, SearchDropdownMenuComponent],
  template: `
    <lib-dropdown-menu defaultLabel="Race" outlined [items]="races" />
    <lib-dropdown-menu defaultLabel="Filled" customClass="bike filled" [items]="races" [value]="3" />
    <lib-dropdown-menu defaultLabel="Empty, invalid" [isValid]="false" />
    <lib-dropdown-menu defaultLabel="Disabled" [disabled]="true" />
    <lib-search-dropdown-menu defaultLabel="Type to narrow" [items]="races" [(value)]="race" />
    <lib-search-dropdown-menu defaultLabel="Disabled search" [disabled]="true" />
    <lib-search-dropdown defaultLabel="Search inside" [dropDownOptions]="races" />
    <lib-search-dropdown defaultLabel="Loading" [loading]="true" />
    <button type="button" class="btn btn-default" (click)="openDialog()">Fields in a dialog</button>
  `,
  host: { class: 'split can-wrap' },
})
export class DropdownsSection {
  protected readonly races = ITEMS;
  /**
   * Null stands for no choice. Zero is a real value, the first race, so a check for an empty
   * choice must compare with null.
   */
  protected readonly race = signal<number | null>(null);
  private readonly dialogs = inject(DialogService);

  protected openDialog(): void {
    this.dialogs.open(FieldsDialogSample);
  }
}
