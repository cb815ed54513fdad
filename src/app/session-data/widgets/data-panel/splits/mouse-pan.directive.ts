import { Directive, inject } from '@angular/core';
import { BrowserScrollService } from '#core/platform/browser-scroll.service';
import { ViewportService } from '#core/platform/viewport.service';

/** Lets the member scroll a wide table by dragging it with the mouse, as with a finger. */
@Directive({
  selector: '[appMousePan]',
  host: {
    class: 'table-responsive',
    '(pointerdown)': 'start($event)',
    '(pointermove)': 'move($event)',
    '(pointerup)': 'end()',
    '(pointerleave)': 'end()',
  },
})
export class MousePanDirective {
  private readonly scroll = inject(BrowserScrollService);
  private readonly viewport = inject(ViewportService);
  private origin?: PointerEvent;

  protected start(event: PointerEvent): void {
    if (event.pointerType === 'mouse' && !event.button && !this.viewport.isMobile()) this.origin = event;
  }

  protected move({ clientX, clientY }: PointerEvent): void {
    if (!this.origin) return;
    const [deltaX, deltaY] = [clientX - this.origin.clientX, clientY - this.origin.clientY];
    const sideways = deltaX < 0 ? 'panleft' : 'panright';
    const upright = deltaY < 0 ? 'panup' : 'pandown';
    this.scroll.onPan({ additionalEvent: Math.abs(deltaX) > Math.abs(deltaY) ? sideways : upright, deltaX, deltaY });
    getSelection()?.removeAllRanges();
  }

  protected end(): void {
    this.origin = undefined;
    this.scroll.onPanEnd();
  }
}
