import { Directive, input } from '@angular/core';

/** What ties a widget to the label and the error line around it. Give it `inputId` or `ariaLabel`. */
@Directive()
export abstract class FieldDirective {
  /** For a `<label for>`. */
  readonly inputId = input<string>();
  readonly ariaLabel = input<string>();
  /** The id of a hint or an error line. */
  readonly describedBy = input<string>();
  readonly isValid = input(true);
}

/** Anything that `[class]` takes. */
export type ClassList = string | string[] | Record<string, boolean>;
