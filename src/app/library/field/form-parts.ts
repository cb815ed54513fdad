import { FormField, FormRoot } from '@angular/forms/signals';
import { BusyButtonComponent } from './busy-button.component';
import { FieldComponent } from './field.component';
import { SaveErrorComponent } from './save-error.component';

/** The imports that every form's template needs: `imports: [FORM_PARTS]`. */
export const FORM_PARTS = [FormRoot, FormField, FieldComponent, BusyButtonComponent, SaveErrorComponent] as const;

// A component that imports `FORM_PARTS` is compiled to import each entry from this file, so all of them must be
// exported.
export { BusyButtonComponent, FieldComponent, FormField, FormRoot, SaveErrorComponent };
