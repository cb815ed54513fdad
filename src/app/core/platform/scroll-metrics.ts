import { Service } from '@angular/core';

/**
 * Whether the browser supports the `passive` option of event listeners. An older browser would mistake the options for
 * the capture flag.
 */
function honoursPassive(): boolean {
  let wasRead = false;
  new EventTarget().addEventListener('probe', () => undefined, {
    get passive() {
      return (wasRead = true);
    },
  });
  return wasRead;
}

/**
 * Measures heights and scroll offsets, in pixels. The frame's content area scrolls with the window, so both have the
 * same offset.
 */
@Service()
export class ScrollMetrics {
  readonly passiveSupported = honoursPassive();

  readonly documentHeight = (): number => this.scrollHeightOf(document.documentElement);
  readonly windowHeight = (): number => window.innerHeight;
  readonly scrollOffset = (): number => window.scrollY;
  readonly scrollHeightOf = (element: Element): number => element.scrollHeight;
  readonly scrollBy = (offset: number): void => window.scrollBy(0, offset);
}
