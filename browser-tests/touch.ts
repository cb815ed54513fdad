import type { Locator } from '@playwright/test';

const HEADINGS = { left: [-1, 0], right: [1, 0], up: [0, -1], down: [0, 1] } as const;
const STEPS = 4;

/** Moves a finger from the element's middle, through the browser's own handling of touch. */
export async function swipe(target: Locator, direction: keyof typeof HEADINGS, distance = 150): Promise<void> {
  const page = target.page();
  const box = (await target.boundingBox())!;
  const [across, down] = HEADINGS[direction];
  const finger = await page.context().newCDPSession(page);
  const moves = Array.from({ length: STEPS + 1 }, (_, step) => {
    const way = (distance * step) / STEPS;
    const touchPoints = [{ x: box.x + box.width / 2 + across * way, y: box.y + box.height / 2 + down * way }];
    return finger.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
  });
  // All at once, so that a busy machine does not turn a flick into a slow drag.
  await Promise.all([...moves, finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })]);
  await finger.detach();
}
