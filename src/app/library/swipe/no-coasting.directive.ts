import { Directive, input } from '@angular/core';

/** How far a finger may move for a touch to remain a tap. */
const WOBBLE_PX = 10;

/**
 * Makes sure that the tap after a flick works, on an element whose `touch-action` prevents scrolling. Otherwise, the
 * browser would scroll on invisibly after the flick, and the next tap would do nothing but stop that.
 */
@Directive({
  selector: '[noCoasting]',
  host: { '(touchstart)': 'begin($event)', '(touchmove)': 'cancel($event)' },
})
export class NoCoastingDirective {
  /** Whether the directive has an effect. With "sideways", a finger that moves up or down still scrolls the page. */
  readonly noCoasting = input.required<boolean | 'sideways'>();

  private start = { x: 0, y: 0 };
  /** Whether a finger scrolls here after all, since the page is enlarged. */
  private scrolls = false;

  protected begin({ touches: { 0: touch }, currentTarget }: TouchEvent): void {
    if (touch) this.start = { x: touch.clientX, y: touch.clientY };
    this.scrolls = getComputedStyle(currentTarget as Element).touchAction === 'auto';
  }

  protected cancel(event: TouchEvent): void {
    const [touch, second] = Array.from(event.touches);
    if (!this.noCoasting() || this.scrolls || !touch || second || !event.cancelable) return;
    const [across, down] = [touch.clientX - this.start.x, touch.clientY - this.start.y];
    if (this.noCoasting() === 'sideways' && Math.abs(down) > Math.abs(across)) return;
    if (Math.hypot(across, down) > WOBBLE_PX) event.preventDefault();
  }
}
