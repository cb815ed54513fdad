import { Directive, input } from '@angular/core';

/** How far a finger may move for a touch to remain a tap. */
const WOBBLE_PX = 10;

/**
 * For an element whose `touch-action` prevents scrolling with a finger. After a flick on it, the browser still scrolls
 * on invisibly, and uses the next tap to stop. The directive prevents that by cancelling the finger's moves.
 */
@Directive({
  selector: '[noCoasting]',
  host: { '(touchstart)': 'begin($event)', '(touchmove)': 'cancel($event)' },
})
export class NoCoastingDirective {
  /** Whether to cancel the finger's moves. With "sideways", a finger that moves up or down still scrolls. */
  readonly noCoasting = input.required<boolean | 'sideways'>();

  private start = { x: 0, y: 0 };

  protected begin({ touches: { 0: touch } }: TouchEvent): void {
    if (touch) this.start = { x: touch.clientX, y: touch.clientY };
  }

  protected cancel(event: TouchEvent): void {
    const [touch, second] = Array.from(event.touches);
    if (!this.noCoasting() || !touch || second || !event.cancelable) return;
    const [across, down] = [touch.clientX - this.start.x, touch.clientY - this.start.y];
    if (this.noCoasting() === 'sideways' && Math.abs(down) > Math.abs(across)) return;
    if (Math.hypot(across, down) > WOBBLE_PX) event.preventDefault();
  }
}
