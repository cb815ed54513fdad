/*
 * Takes one new athlete from signing up to a better threshold, in a single test whose steps build
 * on what the earlier ones have stored and so cannot be reordered or run alone. `expectWeek` is
 * called before and after the recorded run, so that the difference can be attributed to it.
 * `openRun` enters through the week page each time, which makes the checks see freshly loaded
 * data. The clock is installed before each test, because the dates in the steps are fixed.
 */
import type { Page } from '@playwright/test';
import { sampleFile } from '../backend/recordings/sample-file.ts';
import { DAY_PAGE, HOME, WEEK_PAGE } from './addresses.ts';
import {
  addOlympicRace,
  card,
  fillInBody,
  fillInPersonalInfo,
  press,
  signUp,
  skipProgress,
  typeScore,
} from './checklist.ts';
import { button, chooseInMenu, dialog, sessionHeading } from './day-page.ts';
import { expect, installClock, PHONE, test } from './test.ts';
import { historyOn } from './threshold-history.ts';

const [TODAY, TOMORROW] = ['13 May', '14 May'];
/** The points and the stress that the athlete gets for the 45-minute recording, with her first threshold. */
const RUN = { points: 35, stress: 56 };

const recorded = (page: Page) => page.locator('app-actuals-switch-wrapper');
/**
 * `+ *` selects the element right after the term, which holds its value.
 */
const figure = (page: Page, name: string) => recorded(page).getByRole('term').filter({ hasText: name }).locator('+ *');
const zone = (page: Page, name: string) => page.getByRole('row', { name }).getByRole('cell');
/** Returns the first step in zone 2 or 3 that takes ten minutes or more. Its name contains the pace. */
const mainStep = (page: Page) =>
  page
    .getByRole('group', { name: 'Workout profile' })
    .getByRole('img', { name: /^Z[23] \d\dm/ })
    .first();

async function openRun(page: Page, day: string, title: string): Promise<void> {
  await page.goto(WEEK_PAGE);
  await page.getByRole('region', { name: day }).getByRole('link', { name: title }).click();
  // Waits for the title, so that the checks that follow do not read the page that was open before.
  await expect(sessionHeading(page)).toHaveText(title);
}

/**
 * Compares the same week in three places: the planned time on the week page, stress and volume in
 * the weekly chart, and the points on the phone's home page.
 */
async function expectWeek(page: Page, week: { planned: string; ran: string; stress: number; points: number }) {
  await page.goto(WEEK_PAGE);
  await expect(page.getByRole('button', { name: 'Planned time' })).toHaveText(week.planned);

  await page.goto('/my-metrics/weekly');
  const chart = page.locator('lib-chart').getByRole('img');
  const { choose } = historyOn(page);
  await choose('Activity', 'Run');
  // The chart names a week by its Sunday, 17 May for a run on the 13th. The full stop or comma
  // must follow the number directly, so that 56 is not found in 560.
  await expect(chart).toHaveAccessibleName(new RegExp(`May 17: Planned \\d+, Actual ${week.stress}[.,]`));
  await choose('Measure', 'Volume');
  await expect(chart).toHaveAccessibleName(new RegExp(`May 17: Planned [\\d:]+, Actual ${week.ran}[.,]`));

  // On a wide screen, the checklist still takes the place of the points.
  const wide = page.viewportSize()!;
  await page.setViewportSize(PHONE.viewport);
  await page.goto(HOME);
  await expect(page.locator('app-xp-progress-mobile .total b')).toHaveText(String(week.points));
  // Leaves the application before the wide size returns, so none of its pages is open during the
  // change.
  await page.goto('about:blank');
  await page.setViewportSize(wide);
}

test.beforeEach(installClock);

test('a visitor signs up, trains, sees it counted, and gets faster', async ({ page }) => {
  test.setTimeout(300_000);

  await test.step('she passes the checklist, connects a device and adds a race', async () => {
    await signUp(page, 'kim@example.com');
    await press(page, 'Personal Info');
    await fillInPersonalInfo(page, 'Freiburg');
    await button(page, 'I agree').click();
    await fillInBody(page, { 'Date of Birth': '04071990', Height: '170', Weight: '60' });
    await typeScore(page, 'SwimQor Score', '0150');
    await typeScore(page, 'BikeQor Score', '200');
    // The pace is typed as digits without a colon: 0500 means 5:00 per km, the value that the last
    // step finds in the history as her former threshold.
    await typeScore(page, 'RunQor Score', '0500');
    await skipProgress(page);
    await button(page, 'Got it!').click();
    await expect(page).toHaveURL(new RegExp(DAY_PAGE));

    await press(page, 'Connect a Device');
    await button(page, 'Polar').click();
    await button(page, /^Connect Device$/i).click();
    await button(page, 'Allow').click();
    await button(dialog(page, 'Success'), 'OK').click();
    await button(dialog(page, 'Connect device/app'), 'Close').click();
    await expect(card(page, 'Connected a Device')).toContainText('Polar Connected');

    await addOlympicRace(page);
    // The starting point, with nothing done yet. The later call must differ from it by exactly one
    // session.
    await expectWeek(page, { planned: '4h 20m', ran: '0:00', stress: 0, points: 0 });
  });

  await test.step('she moves next week’s tempo run to today, and uploads its recording', async () => {
    // The run is planned for Tuesday of the following week, so moving it to the 13th adds its 45
    // minutes to the current week.
    await page.goto(`${DAY_PAGE}?day=2026-05-19`);
    await expect(page.locator('app-session-title')).toContainText(/Tempo Run.*45m/);
    await chooseInMenu(page, 'Move Session');
    const move = dialog(page, 'Select the date');
    await button(move, 'May 13, 2026').click();
    await button(move, 'Move Session').click();
    await expect(page.getByText('Move Complete')).toBeVisible();

    await openRun(page, TODAY, 'Tempo Run');
    await chooseInMenu(page, 'Upload Data File');
    await page.getByLabel('Data file', { exact: true }).setInputFiles(sampleFile('run', { minutes: 45, hour: 7 }));
    await button(page, 'Upload').click();
    await expect(dialog(page, 'Upload Done')).toBeVisible();
  });

  await test.step('she reads its chart, splits and route', async () => {
    await openRun(page, TODAY, 'Tempo Run');
    await expect(page.locator('app-session-title')).toContainText(`${RUN.points} / 45`);
    await expect(recorded(page).locator('lib-curves').getByRole('img')).toHaveAccessibleName(
      'Heart Rate, GAP from 0m to 45m',
    );
    await expect(recorded(page).locator('lib-curves path').first()).toBeVisible();
    await button(page, 'Stats').click();
    await expect(figure(page, 'Distance')).toHaveText('7.9 km');
    await expect(figure(page, 'ULV')).toHaveText(String(RUN.stress));
    await button(page, 'Splits').click();
    const laps = recorded(page).locator('tbody tr');
    await expect(laps).toHaveCount(16);
    // `nth` counts from zero, so this is the third lap.
    await expect(laps.nth(2)).toHaveAccessibleName(/^3 5:25 5:25 1\.0 km/);
    await button(page, 'Route').click();
    // Asks for at least 200 characters after the first command, which an empty or merely begun
    // path would not have.
    await expect(recorded(page).locator('path.casing')).toHaveAttribute('d', /^M.{200}/);
  });

  // The planned time has grown by the moved run, 4h 20m + 45m = 5h 5m. `RUN` supplies the stress
  // and the points.
  await test.step('hours, stress and points have risen by that session', () =>
    expectWeek(page, { planned: '5h 5m', ran: '0:45', ...RUN }));

  await test.step('a better threshold changes tomorrow’s targets, and not those of the run that is done', async () => {
    // Called once before and once after the new threshold with the same expected values. That
    // proves that a finished session keeps the points, zone times and target pace of the threshold
    // it was run with.
    async function expectTodayAsRun(): Promise<void> {
      await openRun(page, TODAY, 'Tempo Run');
      await expect(page.locator('app-session-title')).toContainText(`${RUN.points} / 45`);
      await expect(zone(page, 'Z3').last()).toHaveText('21:43');
      await button(page, 'Open Workout Details').click();
      await expect(mainStep(page)).toHaveAccessibleName(/@ 5:23$/);
    }
    await expectTodayAsRun();
    await openRun(page, TOMORROW, 'Easy Run');
    // Notes tomorrow's target under the old threshold, for comparison with the one at the end.
    await expect(mainStep(page)).toHaveAccessibleName('Z2 29m @ 6:15');

    const { open, begin, fill, rows } = historyOn(page);
    await open('Run');
    await begin('I Know', 'Freiburg', { date: 13, time: '1130' });
    // Waits until the page has filled in a temperature by itself. If that came later, it could
    // overwrite the 15 entered next.
    await expect(page.getByRole('textbox', { name: 'Temperature' })).toHaveValue(/\d/);
    await fill({ Temperature: '15', Humidity: '50' });
    await button(page, 'Confirm and Continue').click();
    await fill({ FTP: '04:30' });
    await button(page, 'Confirm & Add Assessment').click();
    // The rows must contain both values in this order, the new threshold above the old one.
    await expect(rows).toContainText(['4:30 / km', '5:00 / km']);

    // The threshold pace is a tenth faster, and so is every target.
    await openRun(page, TOMORROW, 'Easy Run');
    // 4:30 is 270 seconds and 5:00 is 300, a ratio of 0.9. The former target of 6:15, or 375
    // seconds, becomes 337.5, shown as 5:37.
    await expect(mainStep(page)).toHaveAccessibleName('Z2 29m @ 5:37');
    await expectTodayAsRun();
  });
});
