import { DestroyRef, inject, signal } from '@angular/core';

const SLIDE_MS = 500;

/** Returns a slide animation. Bind its `state` to the element's `data-slide`. The next item enters from the right. */
export function injectSlide() {
  const state = signal<'left' | 'right' | ''>('');
  let timer: ReturnType<typeof setTimeout> | undefined;
  inject(DestroyRef).onDestroy(() => clearTimeout(timer));

  return {
    state: state.asReadonly(),
    play(direction: 'next' | 'prev'): void {
      state.set(direction === 'prev' ? 'right' : 'left');
      clearTimeout(timer);
      timer = setTimeout(() => state.set(''), SLIDE_MS);
    },
  };
}
