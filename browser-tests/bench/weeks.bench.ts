/*
 * Times how long a slow visitor waits when turning the week page by four weeks. The page is opened
 * once and turned back and forth, and the clock runs inside the page, so driving the browser from
 * outside adds nothing. Each turn yields its whole duration and the duration of its request, from
 * which two medians are made.
 */
import type { Page } from '@playwright/test';
import { WEEK_PAGE } from '../addresses.ts';
import { type Bench, type Figures, median, milliseconds, slowVisitor } from './tools.ts';

const TURNS = 6;

/** Returns the time from the press of an arrow to the frame with the next four weeks, and the request's share of it. */
async function turnPage(page: Page, name: string): Promise<{ total: number; request: number }> {
  return page.getByRole('button', { name }).evaluate(async (arrow: HTMLElement) => {
    const firstDay = () => document.querySelector('.week .day')?.getAttribute('aria-label');
    const before = firstDay();
    // Without this, the search below would find the request of an earlier turn.
    performance.clearResourceTimings();
    const start = performance.now();
    arrow.click();
    // Looks once per frame until the label of the first day differs from the one before the click.
    while (firstDay() === before) await new Promise(requestAnimationFrame);
    // The frame is painted before the next task runs.
    await new Promise((resolve) => setTimeout(resolve));
    const request = performance.getEntriesByType('resource').find((entry) => entry.name.includes('multi-week'));
    return { total: performance.now() - start, request: request?.duration ?? 0 };
  });
}

export default async function measure(bench: Bench): Promise<Figures> {
  const { page } = await slowVisitor(bench, 1400);
  await page.goto(`${bench.origin}${WEEK_PAGE}?minDate=05/13/2026&weeks=4`);
  const turns = [];
  for (let count = 0; count < TURNS; count++) {
    await page.getByRole('button', { name: 'Planned time' }).nth(3).waitFor();
    await page.waitForTimeout(1000);
    // Even counts go forward and odd ones back, so six turns swing between the same two periods.
    turns.push(await turnPage(page, count % 2 ? 'Earlier weeks' : 'Later weeks'));
  }
  // The request is subtracted turn by turn, before the median is taken. With six turns, `median`
  // picks the fourth smallest.
  return {
    'Four weeks': { measured: milliseconds(median(turns.map(({ total }) => total))), aim: '' },
    'Four weeks, beyond the request': {
      measured: milliseconds(median(turns.map(({ total, request }) => total - request))),
      aim: '300 ms',
    },
  };
}
