import { Directive, ElementRef, inject } from '@angular/core';
import { maskedStrokeRate } from '../../swim-form/questions';

/** Limits a field to one digit, a point and a tenth. */
@Directive({ selector: 'input[strokeRateMask]' })
export class StrokeRateMaskDirective {
  constructor() {
    const field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    // In the capture phase, so that the form reads the masked value.
    field.addEventListener('input', () => (field.value = maskedStrokeRate(field.value)), { capture: true });
  }
}
