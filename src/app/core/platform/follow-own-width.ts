import { afterNextRender, DestroyRef, ElementRef, inject } from '@angular/core';

/** Calls `tell` with the width of the calling component's element, in pixels: at the start and after each change. */
export function followOwnWidth(tell: (width: number) => void): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const destroyRef = inject(DestroyRef);
  afterNextRender(() => {
    if (!window.ResizeObserver) return;
    const sizes = new ResizeObserver(() => tell(host.clientWidth));
    sizes.observe(host);
    destroyRef.onDestroy(() => sizes.disconnect());
  });
}
