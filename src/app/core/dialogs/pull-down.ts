import { isEnlarged } from '../platform/enlarged-page';

const PULL_PIXELS = 80;

/** Lets a sheet follow a finger that drags it down, and calls `pulled` after a drag longer than `PULL_PIXELS`. */
export function onPullDown(sheet: HTMLElement, pulled: () => void): void {
  let startY: number | undefined;
  let distance = 0;

  function moveTo(pixels: number): void {
    distance = Math.max(0, pixels);
    sheet.style.translate = distance ? `0 ${distance}px` : '';
  }

  function start({ touches, target }: TouchEvent): void {
    // On content that is scrolled down, the same movement scrolls it back up, so the sheet must stay.
    let inner = target as Element | null;
    while (inner && inner !== sheet && !inner.scrollTop) inner = inner.parentElement;
    // Two fingers enlarge the page, and one then moves it.
    const canPull = touches.length === 1 && !isEnlarged() && !inner?.scrollTop;
    startY = canPull ? touches[0]!.clientY : undefined;
    moveTo(0);
  }

  function follow({ touches }: TouchEvent): void {
    if (startY !== undefined) moveTo(touches[0]!.clientY - startY);
  }

  sheet.addEventListener('touchstart', start, { passive: true });
  sheet.addEventListener('touchmove', follow, { passive: true });
  sheet.addEventListener('touchcancel', () => moveTo(0));
  sheet.addEventListener('touchend', () => {
    if (distance > PULL_PIXELS) pulled();
    moveTo(0);
  });
}
