import { Component, signal } from '@angular/core';
import { DropdownMenuComponent } from '../../dropdown/dropdown-menu.component';
import { SearchDropdownMenuComponent } from '../../dropdown/search-dropdown-menu.component';
import { SearchDropdownComponent } from '../../dropdown/search-dropdown.component';

const RACES = [
  'Annapolis 10k',
  'Boston Marathon',
  'Savannah 5k',
  'Leipziger Triathlon am Kulkwitzer See, Mitteldistanz',
];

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
  `,
  host: { class: 'split can-wrap' },
})
export class DropdownsSection {
  protected readonly races = RACES.map((text, value) => ({ text, value }));
  protected readonly race = signal<number | null>(null);
}
