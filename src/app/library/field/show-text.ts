import { effect, type ElementRef, type Signal } from '@angular/core';

/**
 * Keeps a text in a field. `[value]` compares with what it wrote last, not with what was typed since,
 * and so misses a form that puts the old text back.
 */
export function showText(field: Signal<ElementRef<HTMLInputElement> | undefined>, text: () => string): void {
  effect(() => {
    const element = field()?.nativeElement;
    const wanted = text();
    if (element && element.value !== wanted) element.value = wanted;
  });
}
