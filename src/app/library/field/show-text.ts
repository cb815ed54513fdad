import { effect, type ElementRef, type Signal } from '@angular/core';

/**
 * Keeps a field's text equal to `text()`. A `[value]` binding compares that with what it wrote last, not with what was
 * typed since, so it does nothing when a form restores the old text.
 */
export function showText(field: Signal<ElementRef<HTMLInputElement> | undefined>, text: () => string): void {
  effect(() => {
    const element = field()?.nativeElement;
    const wanted = text();
    if (element && element.value !== wanted) element.value = wanted;
  });
}
