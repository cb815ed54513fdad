import { Directive, input } from '@angular/core';

/** A tap may wobble this far, and must stay a tap. */
const WOBBLE_PX = 10;

/**
 * For an element whose `touch-action` keeps a finger from scrolling. After a flick on it the browser still coasts on,
 * unseen, and spends the next tap on stopping; unless the finger's moves are cancelled.
 */
@Directive({
  selector: '[noCoasting]',
  host: { '(touchstart)': 'begin($event)', '(touchmove)': 'cancel($event)' },
})
export class NoCoastingDirective {
  /** "sideways": a finger that goes up or down still scrolls. */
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
