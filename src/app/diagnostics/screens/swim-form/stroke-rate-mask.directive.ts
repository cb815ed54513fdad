import { Directive, ElementRef, inject } from '@angular/core';
import { maskedStrokeRate } from '../../swim-form/questions';

/** One digit, a point and a tenth. */
@Directive({ selector: 'input[strokeRateMask]' })
export class StrokeRateMaskDirective {
  constructor() {
    const field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    // Capturing, so that the form reads the masked text.
    field.addEventListener('input', () => (field.value = maskedStrokeRate(field.value)), { capture: true });
  }
}
