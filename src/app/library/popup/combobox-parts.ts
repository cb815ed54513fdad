import { IconComponent } from '#core/icons/icon.component';
import { FieldControlDirective } from '../field/field-control.directive';
import { ComboboxDirective } from './combobox.directive';
import { OptionListComponent } from './option-list.component';
import { PopupDirective } from './popup.directive';

/** What the template of a field with a list under it is made of. */
export const COMBOBOX_PARTS = [
  ComboboxDirective,
  FieldControlDirective,
  IconComponent,
  OptionListComponent,
  PopupDirective,
] as const;

// The compiler looks for the parts of a list in the file that the list came from.
export { ComboboxDirective, FieldControlDirective, IconComponent, OptionListComponent, PopupDirective };
