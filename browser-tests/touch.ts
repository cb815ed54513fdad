import type { Locator, Page } from '@playwright/test';

const HEADINGS = { left: [-1, 0], right: [1, 0], up: [0, -1], down: [0, 1] } as const;
const STEPS = 4;

/** Swipes from the element's middle. The browser handles these touches like real ones. */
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
  // All are sent at once, so that a busy machine doesn't turn a flick into a slow drag.
  await Promise.all([...moves, finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })]);
  await finger.detach();
}

/** Holds a finger on the element for `holdMs`, and then moves it to the middle of the target. */
export async function carry(source: Locator, target: Locator, holdMs: number): Promise<void> {
  const page = source.page();
  const [from, to] = [await middleOf(source), await middleOf(target)];
  const finger = await page.context().newCDPSession(page);
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
  // The pause is part of the gesture: a finger that moves sooner scrolls.
  await page.evaluate((time) => new Promise((resolve) => setTimeout(resolve, time)), holdMs);
  for (let step = 1; step <= STEPS; step++) {
    const along = (axis: 'x' | 'y') => from[axis] + ((to[axis] - from[axis]) * step) / STEPS;
    await finger.send('Input.dispatchTouchEvent', {
      type: 'touchMove',
      touchPoints: [{ x: along('x'), y: along('y') }],
    });
  }
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await finger.detach();
}

export async function middleOf(target: Locator): Promise<{ x: number; y: number }> {
  const { x, y, width, height } = (await target.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

/** Types a word as a phone's keyboard does: letter by letter, without finishing it. */
export async function composeWord(page: Page, word: string): Promise<void> {
  const keyboard = await page.context().newCDPSession(page);
  for (let end = 1; end <= word.length; end++)
    await keyboard.send('Input.imeSetComposition', {
      text: word.slice(0, end),
      selectionStart: end,
      selectionEnd: end,
    });
  await keyboard.detach();
}
