/*
 * Tests what the day page shows of recorded files: chart, totals, splits, route, download and
 * upload. A test names its session by day and type; open finds it in the backend's store, and
 * press then works the buttons inside the panel of recorded data. The chart's accessible name
 * tells channels, averages and stretch, so most checks of the chart read that name instead of its
 * drawing. Other tests hold back, refuse or alter answers, to see what the panel shows meanwhile
 * and how it recovers.
 */
import type { Page } from '@playwright/test';
import { readFileSync } from 'node:fs';
import { DANIEL, MARTA, SAM } from '../backend/account/people.ts';
import type { Backend } from '../backend/server.ts';
import { sessionsBetween } from '../backend/schedule/sessions.ts';
import { button, chooseInMenu, dialog, openSession } from './day-page.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';
import { swipe } from './touch.ts';

/**
 * Sessions are named by day and type, and looked up in the store. The ride and the swim share a
 * day on purpose: one test steps from one to the other.
 */
const RIDE = ['2026-05-06', 'bike'] as const;
const SWIM = ['2026-05-06', 'swim'] as const;
const RUN = ['2026-05-12', 'run'] as const;
const RUN_IN_TWO_FILES = ['2026-04-23', 'run'] as const;
const RIDE_BY_HEART_RATE = ['2026-05-01', 'bike'] as const;
const RIDE_TO_COME = ['2026-05-13', 'bike'] as const;
/**
 * This matches the request for the recorded file, but not the one under schedule/sessionget, which
 * brings the older totals.
 */
const FILE = /ui\/sessionget/;
const COLUMNS = /member-splits-preferences/;

const panelOf = (page: Page) => page.locator('app-actuals-switch-wrapper');
/**
 * With one chart per channel, this is the topmost of them.
 */
const chartOf = (page: Page) => panelOf(page).locator('lib-curves').getByRole('img').first();
const viewsOf = (page: Page) => page.getByRole('group', { name: 'Recorded data' }).getByRole('button');
const headsOf = (page: Page) => panelOf(page).getByRole('columnheader');
const firstLapOf = (page: Page) => panelOf(page).locator('tbody tr').first();

/**
 * The names are pressed in the given order, and only inside the panel, so buttons of the same name
 * elsewhere on the page do not interfere.
 */
async function press(page: Page, ...names: string[]): Promise<void> {
  for (const name of names) await button(panelOf(page), name).click();
}

/**
 * The store must hold a session of this type on this day for the athlete, as the result of the
 * search is used without a check.
 */
function open(page: Page, { context }: Backend, [day, type]: readonly [string, string], athlete = MARTA) {
  return openSession(
    page,
    sessionsBetween(context.store, athlete.id, day, day).find((it) => it.type === type)!,
  );
}

/**
 * Each name is a switch: a channel that is already shown is taken away by naming it.
 */
async function chooseForChart(page: Page, ...names: string[]): Promise<void> {
  await press(page, 'Chart preferences');
  for (const name of names) await button(dialog(page, 'Chart preferences'), name).click();
  await page.keyboard.press('Escape');
}

async function upload(page: Page, name: string, buffer: Buffer): Promise<void> {
  await chooseInMenu(page, 'Upload Data File');
  await page.locator('input[type=file]').setInputFiles({ name, buffer, mimeType: 'application/octet-stream' });
  await button(page.getByRole('dialog'), 'Upload').click();
  await dialog(page, 'Upload Done').getByRole('button').last().click();
  // Hidden dialogs are counted too, so the upload is over only when every dialog has left the
  // page, not just when it is out of sight.
  await expect(page.getByRole('dialog', { includeHidden: true })).toHaveCount(0);
}

// Every test starts as Marta; those about Sam or Daniel sign in again.
test.beforeEach(({ signIn }) => signIn(MARTA));

test('a ride is zoomed into over distance, alone and stacked', async ({ page, backend }) => {
  await open(page, backend, RIDE);
  await expect(viewsOf(page)).toHaveText(['Graphs', 'Stats', 'Splits', 'Route']);
  await expect(chartOf(page)).toHaveAccessibleName('Power, Heart Rate from 0m to 1h20m');
  const lines = chartOf(page).locator('path.line:visible');
  await expect(lines).toHaveCount(2);
  // The widths are read from the computed style, and a line without a stroke counts as 0. So the
  // power must really be drawn, and the heart rate with a thicker line.
  const [power, heartRate] = await lines.evaluateAll((all) =>
    all.map((line) => {
      const { stroke, strokeWidth } = getComputedStyle(line);
      return stroke === 'none' ? 0 : parseFloat(strokeWidth);
    }),
  );
  expect(power).toBeGreaterThan(0);
  expect(heartRate).toBeGreaterThan(power!);
  await chooseForChart(page, 'Elevation', 'Distance');
  await press(page, 'Zoom in');
  await expect(chartOf(page)).toHaveAccessibleName(/^Elev:[\d.]+ m, Power:\d+ w, HR:\d+ bpm from 1\d\.\d\dkm to 3/);
  await press(page, 'Reset zoom', 'One chart per channel');
  const charts = panelOf(page).locator('section');
  // The names are compared from top to bottom, one section of the panel for each.
  const expectNames = async (...names: RegExp[]) => {
    for (const [index, name] of names.entries())
      await expect(charts.nth(index).getByRole('img')).toHaveAccessibleName(name);
  };
  await expectNames(/^Power from 0\.0\dkm to 4/, /^Heart Rate from/, /^Elevation from/);
  await expect(charts.nth(1)).toContainText(/AVG Heart Rate\s*1\d\d bpm/);

  await chartOf(page).hover({ position: { x: 300, y: 150 } });
  // The pointer is over the first chart only, yet all three must show their value. The list also
  // demands exactly three tooltips.
  await expect(panelOf(page).locator('.tooltip')).toHaveText([
    /km.*Power:\d+w/,
    /km.*Heart Rate:\d+bpm/,
    /km.*Elevation:/,
  ]);
  // The drag begins where the pointer hovers and ends beyond the left edge of the chart, so the
  // chosen stretch must start at 0.
  await page.mouse.down();
  await page.mouse.move(0, 0, { steps: 4 });
  await page.mouse.up();
  await expectNames(/^Power:\d+ w from 0/, /^HR:\d+ bpm from 0/, /^Elev:/);
  // This keeps what follows ' from ' in the name: 'Power:180 w from 0.00km to 9.50km' would give
  // '0.00km to 9.50km'.
  const stretch = (await chartOf(page).getAttribute('aria-label'))!.split(' from ')[1]!;
  expect(await accessibilityFindings(page)).toEqual([]);

  // Power and elevation are switched off here. The heart rate alone remains, and must keep the
  // stretch that was chosen in the stacked charts.
  await chooseForChart(page, 'Power', 'Elevation');
  await press(page, 'One chart for all channels');
  await expect(chartOf(page)).toHaveAccessibleName(new RegExp(`^HR:\\d+ bpm from ${stretch}$`));
  await expect(button(page, 'One chart per channel')).toBeDisabled();
});

test('the averages of all channels stay within a narrow chart', async ({ page, backend }) => {
  await page.setViewportSize({ width: 580, height: 900 });
  await open(page, backend, RUN);
  // A run starts with two channels, heart rate and GAP. These five make seven, and each gets a
  // label with its average once the chart is zoomed.
  await chooseForChart(page, 'Elevation', 'Pace', 'Speed', 'Cadence', 'Power');
  await press(page, 'Zoom in');
  const labels = panelOf(page).locator('.level-label');
  await expect(labels).toHaveCount(7);
  const edge = (await chartOf(page).boundingBox())!.x;
  const places = await labels.evaluateAll((all) => all.map((label) => label.getBoundingClientRect().x));
  // The leftmost label decides: if it lies to the right of the chart's edge, all of them do.
  expect(Math.min(...places)).toBeGreaterThan(edge);
});

test('Sam reads yards, miles and feet, and his pool swim has no route', async ({ page, backend, signIn }) => {
  await signIn(SAM);
  await open(page, backend, SWIM, SAM);
  await expect(viewsOf(page)).toHaveText(['Graphs', 'Stats', 'Splits']);
  await press(page, 'Zoom in');
  await expect(chartOf(page)).toHaveAccessibleName(/^Pace:01:\d\d \/100y/);
  await press(page, 'Splits');
  // The length of a lap must end in 0, as the laps of a pool swim are told in round yards.
  await expect(firstLapOf(page)).toContainText(/Freestyle.*\d+0 yds.*per 100yds/);

  await open(page, backend, RUN, SAM);
  await press(page, 'Stats');
  await expect(panelOf(page)).toContainText(/Distance\s*[\d.]+ mi.*\d:\d\d \/ mi.*\+\d+ ft \/ -\d+ ft/);
});

test('columns are dragged in, moved and removed, and outlast a failed save and a reload', async ({ page, backend }) => {
  await open(page, backend, RIDE);
  await press(page, 'Splits', 'Edit columns');
  const calories = panelOf(page).getByRole('listitem').filter({ hasText: 'Calories' });
  // The drop lands at the left edge of the first head, which would put the column before the
  // number of the lap. That place is not given away, so Time is still second.
  await calories.dragTo(headsOf(page).first(), { sourcePosition: { x: 20, y: 18 }, targetPosition: { x: 2, y: 40 } });
  await expect(headsOf(page).nth(1)).toHaveText('Time');
  // The same drop at the left edge of Time is accepted, and puts Calories before it.
  await calories.dragTo(headsOf(page).nth(1), { sourcePosition: { x: 20, y: 18 }, targetPosition: { x: 4, y: 40 } });
  await expect(headsOf(page).nth(1)).toHaveText(/Calories/);
  await press(page, 'Move Distance left', 'Remove Time');
  const chosen = [/#/, /Calories/, /Distance/, /Moving Time/, /Elev Gain/];
  const firstHeads = panelOf(page).locator('th:nth-child(-n + 5)');
  await expect(firstHeads).toHaveText(chosen);

  await refuseRequests(page, COLUMNS);
  await press(page, 'Save');
  await expect(page.getByRole('dialog')).toContainText('Not possible today.');
  await page.keyboard.press('Escape');
  await page.unroute(COLUMNS);
  // This Save goes through. The removal after it is cancelled, so Calories must come back.
  await press(page, 'Save', 'Edit columns', 'Remove Calories', 'Cancel');
  await expect(firstHeads).toHaveText(chosen);

  await page.reload();
  await press(page, 'Splits');
  await expect(firstHeads).toHaveText(chosen);
  await open(page, backend, RUN);
  await press(page, 'Splits');
  // The columns were chosen for a ride, and a run keeps its own.
  await expect(headsOf(page).nth(1)).toHaveText('Time');
});

test('the built-in columns stand in after a failed load, and cannot be saved', async ({ page, backend }) => {
  await refuseRequests(page, COLUMNS);
  await open(page, backend, RIDE);
  await press(page, 'Splits');
  await expect(headsOf(page).nth(1)).toHaveText('Time');
  // Without the button, the built-in columns cannot be saved over those the athlete once chose.
  await expect(button(page, 'Edit columns')).toBeHidden();
  await page.unroute(COLUMNS);
  // Coming back to the splits loads the columns again. The last press is itself the check, as it
  // waits for the button to appear.
  await press(page, 'Stats', 'Splits', 'Edit columns');
});

test('the second file changes chart, splits, route and download, and can be uploaded again', async ({
  page,
  backend,
}) => {
  // Goes through all views of one file, starting with its splits, and collects four texts that
  // depend on the file. The route and the chart are opened without choosing the file again, so
  // they must follow the choice made in the splits.
  async function shownOf(file: number) {
    await press(page, `Split ${file}`);
    await expect(button(page, `Split ${file}`)).toHaveAttribute('aria-pressed', 'true');
    await expect(headsOf(page).nth(1)).toHaveText('Time');
    const laps = await panelOf(page).locator('tbody').innerText();
    // The wait for the download has to begin before the press, or a quick download would be
    // missed.
    const [download] = await Promise.all([page.waitForEvent('download'), press(page, 'Download data file')]);
    await press(page, 'Route');
    const route = await panelOf(page).locator('path.casing').getAttribute('d');
    await press(page, 'Graphs');
    await expect(button(page, `Data File ${file}`)).toHaveAttribute('aria-pressed', 'true');
    const chart = await chartOf(page).getAttribute('aria-label');
    return { download, facts: [laps, route, chart, download.suggestedFilename()] };
  }
  await open(page, backend, RUN_IN_TWO_FILES);
  // The two calls run one after the other, since both work on the same page.
  const [first, second] = [await shownOf(1), await shownOf(2)];
  // This keeps each text of the second file that the first one has as well. An empty list means
  // that laps, route, chart and file name all differ.
  expect(second.facts.filter((fact) => first.facts.includes(fact))).toEqual([]);
  expect(second.download.suggestedFilename()).toMatch(/^activity-\d+\.fit$/);

  await press(page, 'Split 2');
  await refuseRequests(page, /session-original/);
  await press(page, 'Download data file');
  await expect(page.getByRole('dialog')).toContainText('Not possible today.');
  await page.keyboard.press('Escape');

  await open(page, backend, RUN);
  await chooseInMenu(page, 'Unlink Data File');
  await expect(panelOf(page)).toHaveCount(0);
  await upload(page, 'again.fit', readFileSync(await second.download.path()));
  // The downloaded file is now attached to another run, and must give the same chart as before:
  // entry 2 of the facts is the chart's name.
  await expect(chartOf(page)).toHaveAccessibleName(second.facts[2]!);
});

test('files with positions alone or heart rate alone show what they have', async ({ page, backend }) => {
  async function expectSoundViews(chart: RegExp) {
    await expect(chartOf(page)).toHaveAccessibleName(chart);
    for (const view of ['Stats', 'Splits', 'Route']) {
      await press(page, view);
      await expect(button(panelOf(page), view)).toHaveAttribute('aria-pressed', 'true');
      // The view must have finished loading before its markup is searched, or a value that cannot
      // be calculated would be overlooked.
      await expect(panelOf(page).locator('.spinner')).toHaveCount(0);
      expect(await panelOf(page).innerHTML()).not.toMatch(/NaN|undefined|Infinity/);
    }
  }
  await open(page, backend, RIDE_BY_HEART_RATE);
  await expectSoundViews(/^Heart Rate from/);
  // The route is the last view that was opened, and this file has no positions to draw.
  await expect(panelOf(page)).toContainText('No data available');

  // The track has 300 points, two seconds apart, so the last one comes after 299 × 2 = 598
  // seconds. Only the latitude grows, by 1/8000 of a degree each time, which makes an even ride
  // due north. The speed has to be worked out from places and times, as the file holds nothing
  // else.
  const points = Array.from({ length: 300 }, (_, index) => {
    const time = new Date(Date.UTC(2026, 4, 13, 5, 0, index * 2)).toISOString();
    return `<trkpt lat="${48 + index / 8000}" lon="7.84"><time>${time}</time></trkpt>`;
  });
  await open(page, backend, RIDE_TO_COME);
  const track = `<trk><type>cycling</type><trkseg>${points.join('')}</trkseg></trk>`;
  await upload(page, 'ride.gpx', Buffer.from(`<?xml version="1.0"?><gpx version="1.1">${track}</gpx>`));
  await expectSoundViews(/^Speed from/);
  await expect(panelOf(page)).toContainText('Finish');
});

test("a slow file moves nothing and never shows under another session; a day's files are read once", async ({
  page,
  backend,
}) => {
  const { promise: released, resolve: release } = Promise.withResolvers<void>();
  // Only the first request for a file is held back, until release is called. By then the page may
  // have given it up, and the error of continuing it is of no interest.
  await page.route(FILE, (route) => released.then(() => route.continue().catch(() => undefined)), { times: 1 });
  const step = (key: string) => button(page, 'Next day').press(`Shift+Arrow${key}`);
  await Promise.all([page.waitForRequest(FILE), open(page, backend, SWIM)]);
  const place = page.locator('app-recorded-data');
  // The height is measured while the swim's file is still on its way.
  const waiting = (await place.boundingBox())!.height;

  await step('Right');
  // The ride appears although the swim was asked for first and has no answer yet.
  await expect(chartOf(page)).toHaveAccessibleName(/^Power, Heart Rate/);
  release();
  // A precision of -0.5 allows a difference of 10^0.5 / 2, about 1.6 pixels, so rounding does not
  // matter but a jump of the page does.
  expect((await place.boundingBox())!.height).toBeCloseTo(waiting, -0.5);
  await press(page, 'Stats');
  await step('Left');
  await expect(chartOf(page)).toHaveAccessibleName(/^Pace from/);

  // From here on no file can be loaded, so the ride's chart can only come from what was read
  // before.
  await refuseRequests(page, FILE);
  await step('Right');
  await expect(chartOf(page)).toHaveAccessibleName(/^Power, Heart Rate/);
});

test('a file that cannot be read says so, and can be tried again', async ({ page, backend }) => {
  await refuseRequests(page, FILE);
  await open(page, backend, RUN);
  await expect(dialog(page, 'Error')).toContainText('Not possible today.');
  await button(page, 'DISMISS').click();
  // The refusal is lifted only after the dialog is closed, so the chart can come from nothing but
  // the second try.
  await page.unroute(FILE);
  await button(page, 'Try Again').click();
  await expect(chartOf(page)).toHaveAccessibleName(/^Heart Rate, GAP from/);
});

test("without the session's own totals the older ones stand in, or their failure is told", async ({
  page,
  backend,
}) => {
  await page.route(/dayDetails/, async (route) => {
    const body = await (await route.fetch()).text();
    // A value for which the reviver returns undefined is left out, at whatever depth it stands. So
    // the page gets the day as usual, but without these totals.
    await route.fulfill({ json: JSON.parse(body, (key, value) => (key === 'activityStats' ? undefined : value)) });
  });
  await open(page, backend, RIDE);
  await expect(viewsOf(page)).toHaveText(['Graphs', 'Splits', 'Route']);
  await press(page, 'Statistics');
  await expect(panelOf(page)).toContainText(/AVG Power\s*\d+ w/);

  await refuseRequests(page, /schedule\/sessionget/);
  await page.reload();
  await expect(dialog(page, 'Error')).toContainText('Failed to retrieve fallback stats');
  // The failure concerns the totals alone, and the chart stays.
  await expect(panelOf(page).locator('lib-curves')).toBeVisible();
});

test('the chart of a session needs no chart library', async ({ page, backend }) => {
  const scripts: Promise<string>[] = [];
  // The text of each script is collected as it arrives, from before the first page is opened.
  page.on('response', (answer) => answer.url().endsWith('.js') && scripts.push(answer.text()));
  const hasLibrary = async () => (await Promise.all(scripts)).some((code) => code.includes('axisPointer'));
  await open(page, backend, SWIM);
  await expect(chartOf(page)).toBeVisible();
  // Scripts that are loaded late have to be counted, too, before the library is ruled out.
  await page.waitForLoadState('networkidle');
  expect(await hasLibrary()).toBe(false);
  await page.goto('/my-metrics/weekly');
  await expect(page.locator('canvas')).toBeAttached();
  // The counter-check: on a page with a canvas chart the word is found, so its absence before was
  // not due to a wrong search.
  expect(await hasLibrary()).toBe(true);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('Daniel, acting as Marta, scrolls over the chart and toggles columns', async ({ page, backend, signIn }) => {
    await signIn(DANIEL, MARTA);
    await open(page, backend, RIDE);
    const chart = chartOf(page);
    // In the middle of the screen, the chart leaves room for the finger to move.
    await chart.evaluate((it) => it.scrollIntoView({ block: 'center' }));
    const before = await page.evaluate(() => scrollY);
    await swipe(chart, 'down');
    // A finger moving down brings the page back up. It must do so by more than 50 pixels even when
    // it starts on the chart, which may not keep the gesture to itself.
    await expect.poll(() => page.evaluate(() => scrollY)).toBeLessThan(before - 50);
    await chooseForChart(page, 'Elevation');
    await expect(chart).toHaveAccessibleName(/^Elevation, Power, Heart Rate/);

    // On a phone the columns are switched by tapping their names: Time goes, and Cumulative Time
    // takes its place.
    await press(page, 'Splits', 'Edit columns', 'Time', 'Cumulative Time', 'Save');
    await expect(headsOf(page).nth(1)).toHaveText('Cumulative Time');
    expect([await overflowsSideways(page), await accessibilityFindings(page)]).toEqual([false, []]);
  });

  test('no word of the tabs is broken, however many files there are', async ({ page, backend }) => {
    await open(page, backend, RUN_IN_TWO_FILES);
    await page.setViewportSize({ width: 320, height: 640 });
    // With two files, each gets a tab of its own for its splits, which makes five tabs in 320
    // pixels.
    await expect(viewsOf(page)).toHaveText(['Graphs', 'Stats', 'Split 1', 'Split 2', 'Route']);
    const heights = await viewsOf(page)
      .locator('span')
      .evaluateAll((names: HTMLElement[]) => names.map((it) => it.offsetHeight));
    // A name that was broken into two lines would be higher than 20 pixels.
    expect(Math.max(...heights)).toBeLessThan(20);
  });
});
