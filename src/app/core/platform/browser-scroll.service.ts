import { Service } from '@angular/core';

export interface PanEvent {
  additionalEvent: 'panup' | 'pandown' | 'panleft' | 'panright';
  /** The horizontal distance in pixels since the gesture began. `deltaY` is the vertical one. */
  deltaX: number;
  deltaY: number;
}

const AT_REST = { deltaX: 0, deltaY: 0 };

/** Lets a pan over a wide table scroll the page up and down, and the table sideways. */
@Service()
export class BrowserScrollService {
  private previous = AT_REST;

  onPan({ additionalEvent, deltaX, deltaY }: PanEvent): void {
    if (additionalEvent === 'panup' || additionalEvent === 'pandown') window.scrollBy(0, this.previous.deltaY - deltaY);
    else document.querySelector('.table-responsive')?.scrollBy(this.previous.deltaX - deltaX, 0);
    this.previous = { deltaX, deltaY };
  }

  onPanEnd(): void {
    this.previous = AT_REST;
  }
}
