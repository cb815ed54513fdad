import { effect, type ElementRef, type Signal } from '@angular/core';

/**
 * Keeps a field's text equal to `text()`. With a `[value]` binding, typed text would stay when the form returns to its
 * former value: the binding compares a new value only with the last one that it wrote itself.
 */
export function showText(field: Signal<ElementRef<HTMLInputElement> | undefined>, text: () => string): void {
  effect(() => {
    const element = field()?.nativeElement;
    const wanted = text();
    if (element && element.value !== wanted) element.value = wanted;
  });
}
