import { DestroyRef, Directive, ElementRef, inject, output } from '@angular/core';
import { isEnlarged } from '#core/platform/enlarged-page';

const LONGEST_MS = 1000;
const SHORTEST_PX = 30;
/** How many times further a swipe must go along its own axis than across it. */
const STRAIGHTNESS = 3;

const goesAlong = (along: number, across: number): boolean =>
  Math.abs(along) > SHORTEST_PX && Math.abs(along) > STRAIGHTNESS * Math.abs(across);

@Directive({ selector: '[swipe]' })
export class SwipeDirective {
  /** Emits on a swipe to the left. */
  readonly next = output();
  /** Emits on a swipe to the right. */
  readonly previous = output();
  readonly up = output();
  readonly down = output();

  private start?: { x: number; y: number; time: number };

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // Passive listeners don't delay scrolling. Angular's host listeners can't be passive.
    const passive = { passive: true };
    element.addEventListener('touchstart', this.begin, passive);
    element.addEventListener('touchend', this.end, passive);
    inject(DestroyRef).onDestroy(() => {
      element.removeEventListener('touchstart', this.begin);
      element.removeEventListener('touchend', this.end);
    });
  }

  private readonly begin = (event: TouchEvent): void => {
    const [touch, second] = Array.from(event.touches);
    const canSwipe = touch && !second && !isEnlarged();
    this.start = canSwipe ? { x: touch.clientX, y: touch.clientY, time: Date.now() } : undefined;
  };

  private readonly end = (event: TouchEvent): void => {
    const { start } = this;
    const touch = event.changedTouches[0];
    this.start = undefined;
    if (!start || !touch || Date.now() - start.time >= LONGEST_MS) return;

    const [x, y] = [touch.clientX - start.x, touch.clientY - start.y];
    if (goesAlong(x, y)) (x < 0 ? this.next : this.previous).emit();
    else if (goesAlong(y, x)) (y < 0 ? this.up : this.down).emit();
  };
}
