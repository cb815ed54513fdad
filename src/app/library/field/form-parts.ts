import { FormField, FormRoot } from '@angular/forms/signals';
import { BusyButtonComponent } from './busy-button.component';
import { FieldComponent } from './field.component';
import { SaveErrorComponent } from './save-error.component';

/** What every form's template needs: `imports: [FORM_PARTS]`. */
export const FORM_PARTS = [FormRoot, FormField, FieldComponent, BusyButtonComponent, SaveErrorComponent] as const;

// The compiler looks for the parts of a list in the file that the list came from.
export { BusyButtonComponent, FieldComponent, FormField, FormRoot, SaveErrorComponent };
