/*
 * Opens each listed page by a click in the menu, with a new visitor for each, and reports the time
 * to the page's last change together with the requests and kilobytes it took. The way to the link
 * is walked at full speed; the visitor is slowed down just before the click, so the slowness bears
 * on the opening alone.
 */
import type { Page } from '@playwright/test';
import { DANIEL, MARTA, type Person } from '../../backend/account/people.ts';
import { WEEK_PAGE } from '../addresses.ts';
import { type Bench, comeToRest, type Figures, fullSpeed, seconds, slowDown, slowVisitor } from './tools.ts';

const SETTINGS = [
  'athlete-profile-settings',
  'account-settings',
  'preferences',
  'permissions/health-related-data',
  'my-bikes',
];
const MENU_PAGES: [Person, string[]][] = [
  [MARTA, [WEEK_PAGE, '/training-intensities', '/threshold-history', '/coaches/coach-profile']],
  [MARTA, ['/my-metrics/fsr', '/my-metrics/weekly', '/my-metrics/qvx', '/genetics', '/swimform']],
  [MARTA, [...SETTINGS.map((page) => `/user/user-profile/${page}`), '/user/devices']],
  [DANIEL, ['/coach/coachAthletes', '/coach/coachProfile', '/coach/coachCompensation']],
];

/** Opens one menu of the side bar after the other, until the link to the page exists. */
async function findLink(page: Page, path: string) {
  const link = page.locator(`a[href="${path}"]:not(main a)`).first();
  const openers = page.locator('.sidebar [aria-expanded]');
  await openers.first().waitFor();
  await comeToRest(page, 500);
  // These locators are resolved by position when used. Going from the last to the first keeps the
  // positions of those still to come, even if an opened menu adds openers after its own.
  for (const opener of (await openers.all()).toReversed()) {
    if (await link.count()) break;
    await page.keyboard.press('Escape');
    // The event is dispatched directly, without Playwright's checks that the element is visible
    // and uncovered.
    await opener.dispatchEvent('click');
    await comeToRest(page, 500);
  }
  return link;
}

/** Measures the time from a menu click to the frame that shows the last of the page's texts, or its chart. */
async function timeClick(bench: Bench, member: Person, path: string): Promise<Figures[string]> {
  const { page, device } = await slowVisitor(bench, 1400, member);
  await fullSpeed(device);
  await page.goto(bench.origin);
  const link = await findLink(page, path);
  await slowDown(device);

  // The handle keeps the object itself, so the observer can go on updating it after this call has
  // returned; its values are read once the page is at rest.
  const watch = await link.evaluateHandle((entry: HTMLElement) => {
    const main = document.querySelector('main')!;
    const contents = () => `${main.textContent} ${main.querySelectorAll('canvas').length}`;
    const times = { clicked: performance.now(), shown: 0 };
    let before = contents();
    new MutationObserver(() => {
      // The old value is read before the assignment inside the brackets replaces it. A text change
      // or a new canvas, such as from 0 to 1, moves shown to the next frame, so the last change
      // wins.
      if (before !== (before = contents())) requestAnimationFrame(() => (times.shown = performance.now()));
    }).observe(main, { subtree: true, childList: true, characterData: true });
    performance.clearResourceTimings();
    entry.click();
    return times;
  });
  await page.waitForURL(({ pathname }) => pathname === path);
  await comeToRest(page, 1000);

  const { clicked, shown } = await watch.jsonValue();
  const sizes = await page.evaluate(() =>
    (performance.getEntriesByType('resource') as PerformanceResourceTiming[]).map((entry) => entry.encodedBodySize),
  );
  const hasChart = (await page.locator('main lib-chart').count()) > 0;
  await page.context().close();
  // The sizes are those of the bodies as sent, still compressed and without headers.
  const kilobytes = Math.round(sizes.reduce((sum, size) => sum + size, 0) / 1000);
  return {
    measured: `${seconds(shown - clicked)} (${sizes.length} requests, ${kilobytes} kB)`,
    aim: hasChart ? '2 s' : '1 s',
  };
}

/** Measures how long each page takes to open, in a new browser that has loaded only the start page. */
export default async function measure(bench: Bench): Promise<Figures> {
  const figures: Figures = {};
  for (const [member, paths] of MENU_PAGES) {
    for (const path of paths) figures[`Menu click to ${path.split('/').at(-1)}`] = await timeClick(bench, member, path);
  }
  return figures;
}
