import { Directive, input } from '@angular/core';
import type { FieldDirective } from './field.directive';

/** Marks the element inside a widget that takes the focus, and hands it the widget's name and state. */
@Directive({
  selector: '[libFieldControl]',
  host: {
    '[attr.id]': 'libFieldControl().inputId()',
    '[attr.aria-label]': 'libFieldControl().ariaLabel() ?? (libFieldControl().inputId() ? null : fallbackName())',
    '[attr.aria-describedby]': 'libFieldControl().describedBy()',
    '[attr.aria-invalid]': '!libFieldControl().isValid() || null',
    '[class.error]': '!libFieldControl().isValid()',
  },
})
export class FieldControlDirective {
  readonly libFieldControl = input.required<FieldDirective>();
  readonly fallbackName = input<string>();
}
