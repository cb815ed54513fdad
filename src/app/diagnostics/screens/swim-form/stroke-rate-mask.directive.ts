import { Directive, ElementRef, inject } from '@angular/core';
import { maskedStrokeRate } from '../../swim-form/questions';

/** Lets the member type only a stroke rate such as "1.5" into a field: one digit, a point and a tenth. */
@Directive({ selector: 'input[strokeRateMask]' })
export class StrokeRateMaskDirective {
  constructor() {
    const field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    // Listen in the capture phase, so that the form reads the masked value.
    field.addEventListener('input', () => (field.value = maskedStrokeRate(field.value)), { capture: true });
  }
}
