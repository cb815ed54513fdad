/*
 * Measures the day page as a slowed visitor meets it: first and later visits at two widths,
 * switches between two days, and memory after hundreds of switches. Times are read inside the
 * page, up to the frame in which the expected session title is found. The switches alternate
 * between today and tomorrow, so a series has to start on today and take an even number of steps
 * for the next one to fit.
 */
import type { Page } from '@playwright/test';
import { type Bench, type Figures, fullSpeed, median, memoryOf, milliseconds, seconds, slowVisitor } from './tools.ts';

const RUNS = 3;
const SWITCHES = 200;
const TODAY = 'Threshold Swim';
const TOMORROW = 'Easy Run';

/** Returns the time from the start of the page's loading to the first frame that shows the session. */
async function shownAt(page: Page, title: string): Promise<number> {
  // The callback yields false until a card holds the title, then the page's clock, which is above
  // zero and so ends the wait. That clock starts at the navigation, so a visit needs no start time
  // of its own.
  const shown = await page.waitForFunction(
    (text) =>
      [...document.querySelectorAll('main .session')].some((card) => card.textContent.includes(text)) &&
      performance.now(),
    title,
  );
  return Number(await shown.jsonValue());
}

async function timeVisit({ origin }: Bench, page: Page): Promise<number> {
  await page.goto(origin, { waitUntil: 'commit' });
  const time = await shownAt(page, TODAY);
  await page.waitForLoadState('networkidle');
  return time;
}

async function switchDay(page: Page, forward: boolean): Promise<{ total: number; request: number }> {
  const clickedAt = await page
    .getByRole('button', { name: forward ? 'Next day' : 'Previous day' })
    .evaluate((button: HTMLElement) => {
      // Without this, the search below could find the dayDetails request of an earlier switch.
      performance.clearResourceTimings();
      const now = performance.now();
      button.click();
      return now;
    });
  const total = (await shownAt(page, forward ? TOMORROW : TODAY)) - clickedAt;
  // A switch without such a request counts as 0 ms of waiting, so its total falls wholly to the
  // page.
  const request = await page.evaluate(
    () => performance.getEntriesByType('resource').find(({ name }) => name.includes('dayDetails'))?.duration ?? 0,
  );
  return { total, request };
}

async function measureVisits(bench: Bench, width: number): Promise<[number, number]> {
  const first: number[] = [];
  const later: number[] = [];
  for (let run = 0; run < RUNS; run++) {
    const { page } = await slowVisitor(bench, width);
    first.push(await timeVisit(bench, page));
    // The same page is loaded again, so this visit can use what the browser kept from the first
    // one.
    later.push(await timeVisit(bench, page));
    await page.context().close();
  }
  return [median(first), median(later)];
}

async function measureSwitches(bench: Bench) {
  const { page, device } = await slowVisitor(bench, 1400);
  await timeVisit(bench, page);
  const timed = [];
  for (let count = 0; count < 10; count++) {
    await page.waitForTimeout(1000);
    timed.push(await switchDay(page, count % 2 === 0));
  }

  await fullSpeed(device);
  async function memoryAfter(switches: number) {
    for (let count = 0; count < switches; count++) await switchDay(page, count % 2 === 0);
    await page.waitForTimeout(1000);
    return memoryOf(device);
  }
  // The three memory readings are awaited in this order, so they follow 0, 200 and 400 switches at
  // full speed.
  return {
    total: median(timed.map(({ total }) => total)),
    beyondRequest: median(timed.map(({ total, request }) => total - request)),
    memory: [await memoryAfter(0), await memoryAfter(SWITCHES), await memoryAfter(SWITCHES)] as const,
  };
}

export default async function measure(bench: Bench): Promise<Figures> {
  const wide = await measureVisits(bench, 1400);
  const phone = await measureVisits(bench, 390);
  const { total, beyondRequest, memory } = await measureSwitches(bench);
  return {
    'First visit, wide': { measured: seconds(wide[0]), aim: '2.4 s' },
    'Later visit, wide': { measured: seconds(wide[1]), aim: '0.8 s' },
    'First visit, phone': { measured: seconds(phone[0]), aim: '2.4 s' },
    'Later visit, phone': { measured: seconds(phone[1]), aim: '0.8 s' },
    'Day switch': { measured: milliseconds(total), aim: '' },
    'Day switch, beyond the request': { measured: milliseconds(beyondRequest), aim: '60 ms' },
    'Memory at first': { measured: memory[0], aim: '' },
    [`Memory after ${SWITCHES} switches`]: { measured: memory[1], aim: 'no growth' },
    [`Memory after ${2 * SWITCHES} switches`]: { measured: memory[2], aim: 'no growth' },
  };
}
