/*
 * Checks the metrics pages in a browser: the weekly and readiness charts, the perk locks, a
 * coach's ratings, and a chart on a phone. Charts are read in two ways: the accessible name tells
 * which series and values a chart reports, while drawnIn compares the pixels of its canvas with
 * the colours of the legend. The two can differ, as a series may be named and yet not drawn. Tests
 * sign in before they open a page, and set up a refused or unanswered request before the step that
 * sends it.
 */
import type { Page } from '@playwright/test';
import { accountOf, accounts } from '../backend/account/members.ts';
import { DANIEL, MARTA, PRIYA, TOM } from '../backend/account/people.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';

/**
 * The exact match matters: 'Forward' would otherwise also match 'Fast forward', and a click on two
 * matches fails.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const legendOf = (page: Page) => page.locator('lib-chart-legend li');
const chartOf = (page: Page) => page.locator('lib-chart').getByRole('img');

/** Returns the names in the legend whose colours are in the drawing. A canvas has no elements to look for. */
const drawnIn = (page: Page): Promise<string[]> =>
  page.locator('lib-chart canvas').evaluate((drawing: HTMLCanvasElement) => {
    // Four bytes per pixel: red, green, blue, opacity. The second pixel's opacity is at index 7,
    // and its colour starts at 7 - 3 = 4.
    const { data } = drawing.getContext('2d')!.getImageData(0, 0, drawing.width, drawing.height);
    const isDrawn = (entry: Element) => {
      // Painting a single pixel turns the legend's colour, however CSS writes it, into the same
      // kind of bytes that the chart's canvas returns.
      const sample = new OffscreenCanvas(1, 1).getContext('2d')!;
      sample.fillStyle = getComputedStyle(entry).getPropertyValue('--c');
      sample.fillRect(0, 0, 1, 1);
      const color = sample.getImageData(0, 0, 1, 1).data.slice(0, 3);
      // The ground is transparent, so pale areas and the edges of lines differ from their colour only in opacity.
      const isColor = (at: number) => color.every((part, index) => Math.abs(data[at + index]! - part) < 4);
      // Only opacity bytes are candidates. Nearly transparent pixels are passed over, because
      // their colour is stored too coarsely to compare. The others may differ by up to 3 in each
      // part, so 200 matches 197 to 203.
      return data.some((opacity, at) => at % 4 === 3 && opacity > 50 && isColor(at - 3));
    };
    // The names come back in the order of the legend, and the tests compare that order, too.
    const entries = [...document.querySelectorAll('lib-chart-legend li')];
    return entries.filter(isDrawn).map(({ textContent }) => textContent);
  });

/**
 * Takes the text that a menu shows now, not a label of the menu. Each call therefore relies on the
 * choices before it: once 'Bike' has become 'Composite', no menu can be found by 'Bike' through
 * its old choice.
 */
async function choose(page: Page, shown: string, option: string) {
  await page.locator('lib-dropdown-menu').getByText(shown, { exact: true }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

test('the weekly chart pages through disciplines, measures and details, and only the latest load counts', async ({
  page,
  signIn,
}) => {
  await signIn(MARTA);
  await page.goto('/my-metrics/weekly');
  const chart = chartOf(page);
  await expect(chart).toHaveAccessibleName(
    /^Training Stress\. Apr 13 - Apr 19: Planned \d+, Actual \d+, Tavrin Score \d+\./,
  );
  // Polled, because the accessible name can be right before the canvas has been painted.
  await expect.poll(() => drawnIn(page)).toEqual(['Planned', 'Actual', 'Tavrin Score']);
  await choose(page, 'Bike', 'Composite');
  await expect.poll(() => drawnIn(page)).toEqual(['Swim', 'Bike', 'Run', 'Tavrin Score']);
  await choose(page, 'None', 'Long Sessions');
  await expect(legendOf(page)).toHaveText(['Long Session', 'Other Sessions', 'Tavrin Score']);
  await choose(page, 'Stress', 'Volume');
  await expect(chart).toHaveAccessibleName(/Apr 19: Planned \d+:\d\d/);

  // A handler that neither answers nor continues leaves the request pending, so the page keeps
  // loading for as long as the test needs.
  await page.route(/startDate=20042026/, () => undefined);
  await button(page, 'Forward').click();
  await expect(page.getByText('Loading...')).toBeVisible();
  // Leaves while the first load is still pending. The first week on show ends up five weeks after
  // the original one: one from 'Forward' and four from 'Fast forward'.
  await button(page, 'Fast forward').click();
  await expect(chart).toHaveAccessibleName(/^Training Stress\. May 18 - May 24/);
  // The pending request never ends, so this holds only if the page has stopped waiting for it.
  await expect(page.getByText('Loading...')).toBeHidden();
  expect(await accessibilityFindings(page)).toEqual([]);

  await signIn(TOM);
  await page.goto('/my-metrics/weekly');
  await expect(page.getByRole('link', { name: 'Connect my Device' })).toHaveAttribute('href', '/user/devices');
});

test('the readiness chart keeps series hidden, has four views, and does without the weekly scores', async ({
  page,
  signIn,
}) => {
  await signIn(MARTA);
  // Must come before the page is opened, or the scores could be loaded before the refusal applies.
  await refuseRequests(page, /tavrin-weekly/);
  await page.goto('/my-metrics/fsr');
  const chart = chartOf(page);
  await expect(chart).toHaveAccessibleName(
    /^RTS, RTS7, DRV, Readiness, Tavrin Score: Apr 29, 2026 - May 28, 2026\. .* Apr 27 - May 3: RTS \d+, RTS7 \d+/,
  );
  await expect(chart).toHaveAccessibleName(/May 18 - May 24: Planned RTS \d+, .*, Planned Readiness \d\.\d\. May 25/);
  await expect(page.locator('.readout').last()).toHaveText(/Readiness\s*\|\s*\d+\.\d/);
  // Tavrin Score is in the accessible name above but not among the drawn series, as its request
  // was refused.
  await expect.poll(() => drawnIn(page)).toEqual(['RTS', 'RTS7', 'DRV', 'Readiness']);

  // Hides the series. The names expected after paging and zooming leave out DRV, which shows that
  // the choice is kept.
  await button(page, 'DRV').click();
  await button(page, 'Fast reverse').click();
  await expect(chart).toHaveAccessibleName(/^RTS, RTS7, Readiness, Tavrin Score: Apr 27, 2026 - May 26, 2026\./);
  // Three steps out pass from the first of the four views to the last, whose name has fewer
  // series. Two steps in then stop one view short of the first.
  for (let count = 0; count < 3; count++) await button(page, 'Zoom out').click();
  await expect(chart).toHaveAccessibleName(/^RTS7, Tavrin Score: .* - Nov 7, 2026/);
  for (let count = 0; count < 2; count++) await button(page, 'Zoom in').click();
  await expect(chart).toHaveAccessibleName(/^RTS, RTS7, Readiness, Tavrin Score: .* - Jun 25, 2026/);

  await page.getByRole('checkbox', { name: 'Run' }).click();
  // DRV is still hidden, yet has its entry here: the legend alone does not tell what the chart
  // shows.
  await expect(legendOf(page)).toHaveText(['RTS', 'RTS7', 'DRV', 'Readiness']);
  await choose(page, 'Actual', 'Planned/Actual');
  await expect(legendOf(page)).toHaveText(['Actual RTS', 'Planned RTS']);
  await choose(page, 'Aggregated', 'By Discipline');
  await expect(chart).toHaveAccessibleName(/^Swim, Run:/);
  expect(await accessibilityFindings(page)).toEqual([]);
});

test('locked perks lead to the perks page; unknown ones lock the genetics, and not the chart', async ({
  page,
  backend,
  signIn,
}) => {
  const { store } = backend.context;
  // Spreads the stored account, so that only the consent changes. It is written before the
  // sign-in, so the first page already finds it.
  store.put(accounts, { ...accountOf(store, PRIYA.id), euConsentAgreed: 1 });
  await signIn(PRIYA);
  for (const path of ['/my-metrics/fsr', '/genetics', '/swimform']) {
    await page.goto(path);
    await button(page, 'Unlock This Perk').click();
    await expect(page).toHaveURL(/\/perks/);
  }
  await refuseRequests(page, /member-feature-perk/);
  await page.goto('/genetics/connect');
  await expect(button(page, 'Unlock This Perk')).toBeVisible();
  // This page was locked in the loop above. With the perks unknown it has to work, which hiding a
  // series proves.
  await page.goto('/my-metrics/fsr');
  await button(page, 'DRV').click();
  await expect(chartOf(page)).toHaveAccessibleName(/^RTS, RTS7, Readiness/);
  await page.goto('/swimform');
  const retry = page.locator('lib-load-error').getByRole('button');
  await expect(retry).toBeVisible();
  // The refusal has to go first, or the retry would fail like the first load.
  await page.unrouteAll();
  await retry.click();
  await expect(button(page, 'Unlock This Perk')).toBeVisible();
});

test("a coach's ratings outlast a refusal, a later cancel and a reload; the athlete only sees them", async ({
  page,
  signIn,
}) => {
  await signIn(DANIEL, MARTA);
  await page.goto('/my-metrics/qvx');
  const meter = page.getByRole('meter', { name: 'Bike ASpW' });
  // The rating before any change. Later expectations are relative to it, so the test does not
  // depend on the value in the sample data: from 7, the meter must show 6.
  const own = Number(await meter.getAttribute('aria-valuenow'));
  const expectLowered = () => expect(meter).toHaveAttribute('aria-valuenow', `${own - 1}`);

  await button(page, 'Edit').click();
  await button(page, 'Lower Bike ASpW').click();
  await button(page, 'Lower Run ASpM').click();
  await refuseRequests(page, /updateqvx/);
  await button(page, 'Apply Changes').click();
  await expect(page.getByText('Not possible today.')).toBeVisible();
  // Closes the message only. The lowered ratings must still be in the form, since the next click
  // sends them without lowering them again.
  await page.keyboard.press('Escape');
  await page.unrouteAll();
  // Starts listening before the click. Awaited here, it would block, and started after the click,
  // it could miss the request.
  const sent = page.waitForRequest(/updateqvx/);
  await button(page, 'Apply Changes').click();
  // Ratings are sent as text. Fields that are not listed here are ignored by the comparison.
  expect((await sent).postDataJSON()).toMatchObject({
    body: { coachId: DANIEL.id, athleteId: MARTA.id, bikeQvx: { aspwCoach: `${own - 1}`, aspmCoach: '-1' } },
  });

  await button(page, 'Edit').click();
  // Lowers the saved rating once more. Cancelling must return to the saved value, not to the
  // original: 7, saved as 6, edited to 5, is 6 again.
  await button(page, 'Lower Bike ASpW').click();
  await button(page, 'Cancel').click();
  await expectLowered();
  // After a reload nothing is left of the page's own state, so the marks show what was saved.
  await page.reload();
  const marks = page.getByRole('button', { name: /Korvid Default/ });
  await expect(marks).toHaveCount(2);
  await marks.first().hover();
  await expect(page.getByText(`Korvid Default: ${own}`)).toBeVisible();
  expect(await accessibilityFindings(page)).toEqual([]);

  await signIn(MARTA);
  await page.goto('/my-metrics/qvx');
  await expectLowered();
  // A list as the expected text also fixes the number of matches, so a button for editing would
  // fail here.
  await expect(page.locator('app-quellspan').getByRole('button')).toHaveText(['Learn more about Quellspan']);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a chart asks for the phone to be turned, and then fits', async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto('/my-metrics/fsr');
    await expect(page.getByText('Please rotate your device')).toBeVisible();
    await expect(page.locator('lib-chart')).toBeHidden();
    await page.setViewportSize({ width: 844, height: 390 });
    const chart = page.locator('lib-chart canvas').first();
    // A hidden canvas has no box, and the width is then undefined. The poll tries again until the
    // turned page has laid out the chart.
    await expect.poll(async () => (await chart.boundingBox())?.width).toBeGreaterThan(600);
    expect(await overflowsSideways(page)).toBe(false);
    // The days are written below the curves, and must be visible on a small phone, too.
    await page.setViewportSize({ width: 667, height: 375 });
    // The lower edge must not pass the top of the footer menu: a chart at 50 with a height of 250
    // ends at 300, and fits above a menu that starts there.
    const bottomOfChart = () => chart.boundingBox().then((box) => box!.y + box!.height);
    const { y } = (await page.locator('.footer-menu').boundingBox())!;
    await expect.poll(bottomOfChart).toBeLessThanOrEqual(y);
  });
});
