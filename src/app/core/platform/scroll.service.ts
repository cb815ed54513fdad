import { inject, Service } from '@angular/core';
import { Subject } from 'rxjs';
import { ScrollMetrics } from './scroll-metrics';

export interface ScrollPosition {
  top: number;
  isScrolledToBottom: boolean;
}

const EVENTS = ['scroll', 'touchmove'];

/** Reports the scrolling of the page and of every element in it, between `attach` and `detach`. */
@Service()
export class ScrollService {
  private readonly metrics = inject(ScrollMetrics);
  private readonly listening = this.metrics.passiveSupported ? { capture: true, passive: true } : true;
  private readonly positions = new Subject<ScrollPosition>();

  readonly scroll = this.positions.asObservable();

  attach(): void {
    for (const name of EVENTS) window.addEventListener(name, this.report, this.listening);
  }

  detach(): void {
    for (const name of EVENTS) window.removeEventListener(name, this.report, this.listening);
  }

  isScrolledToBottom(element: HTMLElement): boolean {
    const inView = element === document.documentElement ? this.metrics.windowHeight() : element.offsetHeight;
    // Zoomed pages scroll by fractions of a pixel, while heights are whole.
    return Math.ceil(element.scrollTop) + inView >= this.metrics.scrollHeightOf(element);
  }

  /**
   * Emits the position of the scrolled element. For a touch move, which may be too short to scroll, emits the page's
   * position: the target of that event is just the element under the finger.
   */
  private readonly report = ({ type, target }: Event): void => {
    const element = type === 'scroll' && target instanceof HTMLElement ? target : document.documentElement;
    this.positions.next({ top: element.scrollTop, isScrolledToBottom: this.isScrolledToBottom(element) });
  };
}
