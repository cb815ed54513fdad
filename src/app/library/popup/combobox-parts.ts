import { IconComponent } from '#core/icons/icon.component';
import { FieldControlDirective } from '../field/field-control.directive';
import { ComboboxDirective } from './combobox.directive';
import { OptionListComponent } from './option-list.component';
import { PopupDirective } from './popup.directive';

/** What a component must import for the template of a field that opens a list. */
export const COMBOBOX_PARTS = [
  ComboboxDirective,
  FieldControlDirective,
  IconComponent,
  OptionListComponent,
  PopupDirective,
] as const;

// A component that imports `COMBOBOX_PARTS` is compiled to import each entry from this file, so all of them must be
// exported.
export { ComboboxDirective, FieldControlDirective, IconComponent, OptionListComponent, PopupDirective };
