import { IconComponent } from '#core/icons/icon.component';
import { FieldControlDirective } from '../field/field-control.directive';
import { ComboboxDirective } from './combobox.directive';
import { OptionListComponent } from './option-list.component';
import { PopupDirective } from './popup.directive';

/** The imports for the template of a field that opens a list. */
export const COMBOBOX_PARTS = [
  ComboboxDirective,
  FieldControlDirective,
  IconComponent,
  OptionListComponent,
  PopupDirective,
] as const;

// Angular's compiler imports the parts of the list from the list's file, so they must be exported here.
export { ComboboxDirective, FieldControlDirective, IconComponent, OptionListComponent, PopupDirective };
