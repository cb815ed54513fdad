import { afterEveryRender, Directive, ElementRef, inject, input } from '@angular/core';

/**
 * In place of `[checked]`, for a box that is set back when its save fails. A click ticks the element itself, and
 * `[checked]` writes only a value that differs from the last one drawn. So a refusal that arrives before the next
 * frame would leave the tick standing.
 */
@Directive({ selector: 'input[libTicked]' })
export class TickedDirective {
  readonly libTicked = input.required<boolean | undefined>();

  constructor() {
    const box = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    afterEveryRender({ write: () => (box.checked = !!this.libTicked()) });
  }
}
