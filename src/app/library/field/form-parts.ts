import { FormField, FormRoot } from '@angular/forms/signals';
import { BusyButtonComponent } from './busy-button.component';
import { FieldComponent } from './field.component';
import { SaveErrorComponent } from './save-error.component';

/** The imports that every form's template needs: `imports: [FORM_PARTS]`. */
export const FORM_PARTS = [FormRoot, FormField, FieldComponent, BusyButtonComponent, SaveErrorComponent] as const;

// Angular's compiler imports the parts of the list from the list's file, so they must be exported here.
export { BusyButtonComponent, FieldComponent, FormField, FormRoot, SaveErrorComponent };
