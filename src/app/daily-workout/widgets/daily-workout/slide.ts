import { DestroyRef, inject, signal } from '@angular/core';

const SLIDE_MS = 500;

/** The value of `data-slide` for something that comes in from a side: what follows comes from the right. */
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
