import { afterEveryRender, Directive, ElementRef, inject, input } from '@angular/core';

/**
 * Replaces `[checked]` for a checkbox that is reset when its save fails. A click ticks the element itself, but Angular
 * writes `[checked]` only if it differs from the last value that was drawn. So if the save failed before the next
 * frame, the tick would stay.
 */
@Directive({ selector: 'input[libTicked]' })
export class TickedDirective {
  readonly libTicked = input.required<boolean | undefined>();

  constructor() {
    const box = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
    afterEveryRender({ write: () => (box.checked = !!this.libTicked()) });
  }
}
