import { effect, type ElementRef, type Signal } from '@angular/core';

/**
 * Keeps a field's text equal to `text()`. A `[value]` binding wouldn't restore a form's old text after the member has
 * typed: it only compares the new value with the last one that it wrote itself.
 */
export function showText(field: Signal<ElementRef<HTMLInputElement> | undefined>, text: () => string): void {
  effect(() => {
    const element = field()?.nativeElement;
    const wanted = text();
    if (element && element.value !== wanted) element.value = wanted;
  });
}
