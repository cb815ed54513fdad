/*
 * Measures two actions on a narrow page: the longest frame while an entry of the schedule is
 * dragged, then the time from confirming a new day off until the old session is gone. Both share
 * one page, and the drag comes first.
 */
import type { Page } from '@playwright/test';
import { HOME } from '../addresses.ts';
import { type Bench, type Figures, milliseconds, slowVisitor } from './tools.ts';

const SESSION_ON_SHOW = 'app-day-pager .track > :not([inert]) .session';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** Makes Tuesday the day off, and returns how long its session stays visible, not counting the time of requests. */
async function timeConfirm({ origin }: Bench, page: Page): Promise<number> {
  // 19 May 2026 is a Tuesday, so the day on show is the one that becomes the day off.
  await page.goto(`${origin}${HOME}?minDate=05/19/2026`);
  await page.locator(SESSION_ON_SHOW).first().waitFor();
  await button(page, 'Weekly Preferences').click();
  await button(page, 'Schedule').click();
  await page.getByRole('combobox', { name: /WHICH DAY/ }).click();
  await page.getByRole('option', { name: 'Tuesday' }).click();
  await page.waitForLoadState('networkidle');

  return button(page, 'Confirm').evaluate(async (confirm: HTMLElement, session) => {
    performance.clearResourceTimings();
    const start = performance.now();
    confirm.click();
    while (document.querySelector(session)) await new Promise(requestAnimationFrame);
    const end = performance.now();
    let [network, covered] = [0, start];
    for (const { startTime, duration } of performance.getEntriesByType('resource')) {
      // Overlapping requests count once. With a start at 100 ms and requests from 100 to 300 and
      // from 200 to 400, the first adds 200 and the second only 400 - 300 = 100. This relies on
      // the entries being in order of their start, as the browser lists them.
      network += Math.max(0, startTime + duration - Math.max(startTime, covered));
      covered = Math.max(covered, startTime + duration);
    }
    return end - start - network;
  }, SESSION_ON_SHOW);
}

async function longestFrameOfDrag({ origin }: Bench, page: Page): Promise<number> {
  await page.goto(`${origin}/season-planner/advance-schedule`, { waitUntil: 'networkidle' });
  await page.getByRole('button', { name: /^Swim Priority 1/ }).hover();
  const frames = await page.evaluateHandle(() => {
    const times: number[] = [];
    requestAnimationFrame(function note(time) {
      times.push(time);
      requestAnimationFrame(note);
    });
    return times;
  });
  await page.mouse.down();
  for (const y of [110, 560, 180]) await page.mouse.move(200, y, { steps: 30 });
  // The times are read before the button is released, so the frames of the drop are not among
  // them.
  const times = await frames.jsonValue();
  await page.mouse.up();
  // slice shifts the list by one, so each time meets its predecessor: 0, 16 and 50 give 16 and 34,
  // hence 34.
  return Math.max(...times.slice(1).map((time, index) => time - times[index]!));
}

export default async function measure(bench: Bench): Promise<Figures> {
  const { page } = await slowVisitor(bench, 390);
  return {
    'Longest frame of a drag': { measured: milliseconds(await longestFrameOfDrag(bench, page)), aim: '50 ms' },
    'Confirm to the new week, beyond the network': {
      measured: milliseconds(await timeConfirm(bench, page)),
      aim: '1000 ms',
    },
  };
}
