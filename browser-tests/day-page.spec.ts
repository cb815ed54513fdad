/*
 * Exercises the day page as its users meet it: moving between days and sessions by button, key,
 * swipe and address, recovering from failed or late answers, exporting and sending workouts, and
 * reading a coach's comment and the side column. Each test begins signed in as Marta, and two of
 * them change the user on the way. Sessions to open are taken from the back end's store by their
 * date in May and their position, so the tests depend on the order of the sample schedule.
 * Refused, delayed or invented answers are set up as routes in the browser.
 */
import { Decoder, Stream } from '@garmin/fitsdk';
import type { Page } from '@playwright/test';
import { XMLValidator } from 'fast-xml-parser';
import { readFileSync } from 'node:fs';
import { DANIEL, MARTA, TOM } from '../backend/account/people.ts';
import { pushedFileName } from '../backend/workouts/platforms.ts';
import { DAY_PAGE } from './addresses.ts';
import { button, chooseInMenu, dateHeading, dialog, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { returnNextDay } from './moved-date.ts';
import { provideShell } from './phone-shell.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';
import { swipe } from './touch.ts';

const OOPS = 'Oops! Something Went Wrong';

async function expectOnShow(page: Page, date: string, title: string): Promise<void> {
  await expect(dateHeading(page)).toHaveText(date);
  await expect(sessionHeading(page)).toHaveText(title);
}

async function dismissFailure(page: Page, text: string): Promise<void> {
  await expect(dialog(page, OOPS)).toContainText(text);
  await page.keyboard.press('Escape');
  await expect(dialog(page, OOPS)).toBeHidden();
}

/** Keeps the matching requests waiting until the returned function is called. */
async function holdBack(page: Page, url: RegExp): Promise<() => Promise<void>> {
  const { promise, resolve } = Promise.withResolvers<void>();
  await page.route(url, (route) => promise.then(() => route.continue()));
  return () => {
    // Has to come first: unrouteAll with 'wait' lasts until the running handlers are done, and
    // those are waiting for this promise. It removes the page's other routes as well.
    resolve();
    return page.unrouteAll({ behavior: 'wait' });
  };
}

test.beforeEach(({ signIn }) => signIn(MARTA));

test('high contrast leaves the workout its colours, and draws what only a ground has shown', async ({ page }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await page.goto('/');
  // Forced colours replace backgrounds with a system colour unless an element opts out. White
  // would mean that the workout's bars had lost theirs. The segmented control may lose its
  // background, and has to show a border instead.
  await expect(page.locator('.zone-bar > i').first()).not.toHaveCSS('background-color', 'rgb(255, 255, 255)');
  await expect(page.locator('.segmented').first()).toHaveCSS('border-top-style', 'solid');
});

test('"/" opens today; buttons, keys and the address lead through days and sessions', async ({ page }) => {
  const asked: string[] = [];
  // Keeps the query of each request for a day. The list is compared below to show that turning
  // between sessions of a loaded day asks nothing new.
  page.on('request', (request) => request.url().includes('dayDetails') && asked.push(new URL(request.url()).search));
  await page.goto('/');
  await expectOnShow(page, 'May 13', 'Threshold Swim');
  await expect(page).toHaveURL(`${DAY_PAGE}?day=5%2F13%2F2026`);

  await button(page, /^Next session/).click();
  await expectOnShow(page, 'May 13', 'Threshold Intervals');
  await button(page, 'Next day').click();
  await expectOnShow(page, 'May 14', 'Easy Run');
  // From the first of two sessions this leads to the second and stays on May 14, so it turns
  // sessions, whereas the arrow alone turns days.
  await page.keyboard.press('Shift+ArrowLeft');
  await expectOnShow(page, 'May 14', 'Leg Strength');
  expect(asked).toEqual(['13', '14'].map((date) => `?date=2026-05-${date}&latitude=null&longitude=null`));

  // Waits for the address to name the session; a reload before that could come back to the day's
  // first one.
  await expect(page).toHaveURL(/sessionId/);
  await page.reload();
  await expectOnShow(page, 'May 14', 'Leg Strength');
  await page.keyboard.press('ArrowRight');
  await expectOnShow(page, 'May 15', 'Endurance Swim');
  await button(page, 'May 15').click();
  await button(page, /May 17, 2026/).click();
  await expectOnShow(page, 'May 17', 'Long Run');

  await expect(page).toHaveURL(/5%2F17/);
  // Going back visits one entry per day and none per session. May 13 returns with Threshold
  // Intervals, the session last seen there, so turning sessions updated the day's entry in place.
  // One step further leaves the application, which shows that '/' left no entry of its own.
  for (const date of ['May 15', 'May 14', 'May 13']) {
    await page.goBack();
    await expect(dateHeading(page)).toHaveText(date);
  }
  await expect(sessionHeading(page)).toHaveText('Threshold Intervals');
  await page.goBack();
  await expect(page).toHaveURL(/mark\.svg/);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('swipes turn sessions and days, and the way back finds the day', async ({ page }) => {
    // The animate parameter has to be gone from the address once the page is open.
    await page.goto(`${DAY_PAGE}?day=5/13/2026&animate=next`);
    await expect(page).toHaveURL(`${DAY_PAGE}?day=5%2F13%2F2026`);
    await swipe(sessionHeading(page), 'left', 100);
    await expectOnShow(page, 'May 13', 'Threshold Intervals');
    await swipe(dateHeading(page), 'right');
    await expectOnShow(page, 'May 12', 'Tempo Run');

    await button(page, 'Session menu').tap();
    await button(dialog(page, 'Tempo Run'), 'Edit Session Details').waitFor();
    expect(await accessibilityFindings(page)).toEqual([]);
    expect(await overflowsSideways(page)).toBe(false);
    await button(page, 'Close').tap();
    await button(page, 'Back').tap();
    await expect(page).toHaveURL(/single-day\?minDate=.*12/);
  });
});

test('quick steps add up, and late answers change nothing', async ({ page, backend: { context } }) => {
  const intervals = sessionsOn(context.store, 13)[1]!;
  // Holds back two answers: the whole of May 14 and the workouts of the session first opened. Both
  // arrive when the page has long moved on.
  const release = await holdBack(page, new RegExp(`date=2026-05-14|${intervals.id}/workouts`));
  await openSession(page, intervals);
  await button(page, /^Next session/).click();

  await button(page, 'Next day').click();
  await expectOnShow(page, 'May 13', 'Core Strength');
  // May 14 is still on its way and the page shows May 13, yet this click counts from the day asked
  // for: two steps from 13 lead to 15, not to 14 again.
  await button(page, 'Next day').click();
  await expectOnShow(page, 'May 15', 'Endurance Swim');

  await release();
  await button(page, 'Session menu').click();
  await expect(button(dialog(page, 'Endurance Swim'), 'Garmin')).toBeVisible();
  // Zwift is offered for Threshold Intervals but not for this swim, so seeing it would mean that
  // the late answer had been taken for the current session's.
  await expect(button(page, 'Zwift')).toBeHidden();
  await expect(page).toHaveURL(/5%2F15/);
});

test('every failure says so and leaves the page usable', async ({ page, context }) => {
  await refuseRequests(page, /dayDetails/, 'Not <b>now</b>.');
  await page.goto('/');
  await dismissFailure(page, 'Not <b>now</b>.');
  await page.unrouteAll();
  await button(page, 'Try Again').click();
  await expectOnShow(page, 'May 13', 'Threshold Swim');
  // Wait for the swim's recording, which loads after the day. Offline, it would fail too.
  await page.locator('lib-curves').first().waitFor();

  await context.setOffline(true);
  await button(page, 'Next day').click();
  await dismissFailure(page, 'Something went wrong while getting day');
  await expectOnShow(page, 'May 13', 'Threshold Swim');
  await context.setOffline(false);
  await button(page, 'Next day').click();
  await expectOnShow(page, 'May 14', 'Easy Run');

  await page.goto(`${DAY_PAGE}?sessionId=1`);
  await dismissFailure(page, 'Data Unavailable Due To Removal Of Session');
  await expectOnShow(page, 'May 13', 'Threshold Swim');

  await page.goto(`${DAY_PAGE}?day=1/5/2020`);
  await expect(page.getByRole('article')).toContainText('No sessions scheduled for today');
  await expect(dateHeading(page)).toHaveText('Jan 05');
});

test('a day that could not be read comes by itself, and the message about it closes', async ({ page }) => {
  await refuseRequests(page, /dayDetails/);
  await page.goto('/');
  const failure = dialog(page, OOPS);
  await failure.waitFor();
  const comeOnline = () => page.evaluate(() => dispatchEvent(new Event('online')));
  // The event is dispatched by hand to make the page try again while the refusal still stands. The
  // repeated failure must not stack a second dialog on the first.
  await Promise.all([page.waitForResponse(/dayDetails/), comeOnline()]);
  await expect(failure).toHaveCount(1);
  await page.unrouteAll();
  await comeOnline();
  await expect(page.locator('app-daily-workout-mobile')).toContainText('Threshold Swim');
  await expect(failure).toHaveCount(0);
});

test('a page that was left open shows the new day as soon as that can be read', async ({ page }) => {
  await page.goto('/');
  await expectOnShow(page, 'May 13', 'Threshold Swim');
  await refuseRequests(page, /dayDetails/);
  // The page asks for May 14 by itself when it is returned to, and is refused. The 'online' event
  // below makes it try again, without anyone pressing a button.
  await Promise.all([page.waitForResponse(/dayDetails.*05-14/), returnNextDay(page)]);
  await page.unrouteAll();
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expectOnShow(page, 'May 14', 'Easy Run');
  await expect(dialog(page, OOPS)).toHaveCount(0);
});

test('a planned workout is downloaded as each type of file', async ({ page, backend: { context } }) => {
  // Takes the first number of the last line before the end mark, the minute at which the course
  // ends. Without such a line the result is NaN, which fails against the expected 96.
  const lastMinuteOf = (course: Buffer) => Number(/([\d.]+)\s+[\d.]+\s+\[END COURSE DATA]/.exec(String(course))?.[1]);
  const checks: Record<string, (file: Buffer) => void> = {
    '.erg': (file) => expect([String(file).includes('MINUTES WATTS'), lastMinuteOf(file)]).toEqual([true, 96]),
    '.mrc': (file) => expect([String(file).includes('MINUTES PERCENT'), lastMinuteOf(file)]).toEqual([true, 96]),
    '.zwo': (file) =>
      expect([XMLValidator.validate(String(file)), file.includes('<workout_file')]).toEqual([true, true]),
    '.fit': (file) => {
      const { messages, errors } = new Decoder(Stream.fromBuffer(file)).read();
      expect([errors, messages.workoutMesgs?.[0]?.sport]).toEqual([[], 'cycling']);
    },
  };
  await openSession(page, sessionsOn(context.store, 13)[1]!);
  await chooseInMenu(page, 'Download Session');
  await button(page, 'One minute more: Prepend (before WU)').click();
  await page.getByRole('textbox', { name: 'Append (after MS)' }).fill('5');
  expect(await accessibilityFindings(page)).toEqual([]);

  await refuseRequests(page, /workout\/export/);
  await button(page, 'Export Session').click();
  await dismissFailure(page, 'Not possible today.');
  await page.unrouteAll();

  for (const [ending, check] of Object.entries(checks)) {
    await button(page, ending).click();
    // The download is awaited from before the click, as it could start at once. The dialog stays
    // open, so the next round just picks another ending.
    const [download] = await Promise.all([page.waitForEvent('download'), button(page, 'Export Session').click()]);
    expect(download.suggestedFilename().slice(-4)).toBe(ending);
    check(readFileSync(await download.path()));
  }
});

test.describe('in the phone application', () => {
  test.use({ application: 'mobile' });

  test('any file can be chosen for an upload, and the browser is offered to save one', async ({
    page,
    baseURL,
    backend: { context },
  }) => {
    await provideShell(page);
    await openSession(page, sessionsOn(context.store, 13)[1]!);
    await chooseInMenu(page, 'Upload Data File');
    await expect(page.getByLabel('Data file', { exact: true })).not.toHaveAttribute('accept');
    await button(page, 'Cancel').click();

    const { pathname, search } = new URL(page.url());
    await button(page, 'Download Session').click();
    await button(page, 'Export Session').click();
    await button(dialog(page, "The app can't save files"), 'Open Browser').click();
    // '_system' is the in-app browser plugin's name for the device's own browser. The expression
    // is a string because inApp exists in the page and not in this code's types.
    expect(await page.evaluate('[inApp.target, inApp.url]')).toEqual(['_system', baseURL + pathname + search]);

    // In the in-app browser, no other browser can be opened.
    await provideShell(page, false);
    await page.evaluate(() => localStorage.setItem('isFromAppShell', 'true'));
    await page.reload();
    await chooseInMenu(page, 'Download Session');
    await button(page, 'Export Session').click();
    await expect(dialog(page, "The app can't save files").getByRole('button')).toHaveText(['Dismiss']);
  });
});

test('a workout is sent to a connected platform, and to no other', async ({ page, backend: { context }, signIn }) => {
  const intervals = sessionsOn(context.store, 13)[1]!;
  await openSession(page, intervals);
  // route.fulfill answers with HTTP status 200 unless told otherwise, so the page has to find the
  // failure in the body's code.
  await page.route(/pushworkout/, (route) => route.fulfill({ json: { code: 500 } }));
  await chooseInMenu(page, 'Garmin');
  await dismissFailure(page, 'Unable to push session to GARMIN');
  await page.unrouteAll();

  for (const [name, vendor] of [
    ['Garmin', 'GARMIN'],
    ['Zwift', 'ZWIFT'],
  ] as const) {
    // The menu is still open from the failed attempt and stays open after a success, so it isn't
    // opened again.
    await button(page, name).click();
    await button(dialog(page, 'SUCCESS'), 'DISMISS').click();
    expect(context.store.getFile(pushedFileName(vendor, intervals.id))?.length).toBeGreaterThan(0);
  }

  await signIn(TOM);
  await openSession(page, sessionsOn(context.store, 13, TOM)[1]!);
  await chooseInMenu(page, 'Garmin');
  await button(dialog(page, 'Information'), 'Connect').click();
  await expect(page).toHaveURL('/user/devices');
});

test("a coach's unread comment is announced with its session, until it is read", async ({ page, backend, signIn }) => {
  const run = sessionsOn(backend.context.store, 12)[0]!;
  const notice = button(page, /^Coach added a comment/);
  const message = page.getByText('Then keep the next one easy');
  await signIn(DANIEL, MARTA);
  await openSession(page, run);
  // Waiting for the comment itself first gives the check below its meaning: on a page still
  // loading, the notice would be hidden anyway.
  await message.waitFor();
  await expect(notice).toBeHidden();

  await signIn(MARTA);
  await page.goto(`${DAY_PAGE}?sessionId=${run.id}`);
  await expect(notice).toContainText(/May \d+ @ \d/);
  await button(page, 'Next day').click();
  await expect(notice).toBeHidden();
  await button(page, 'Previous day').click();
  // Clicking marks the comment as read. The response is awaited so that the reload further down
  // finds that stored.
  await Promise.all([page.waitForResponse(/messageState=ARCHIVED/), notice.click()]);
  await expect(message).toBeInViewport();

  await page.reload();
  await message.waitFor();
  await expect(notice).toBeHidden();
});

test('the side column stays in view beside a long session', async ({ page, backend: { context } }) => {
  await openSession(page, sessionsOn(context.store, 12)[0]!);
  const level = page.getByRole('complementary').getByText('Total XP');
  await level.waitFor();
  await page.getByText('Then keep the next one easy').scrollIntoViewIfNeeded();
  // Proves that the page really scrolled; otherwise the level could be in view without the column
  // having stayed in place.
  await expect(sessionHeading(page)).not.toBeInViewport();
  await expect(level).toBeInViewport();
});

test('the side column averages weeks and takes metrics; the preferred view is kept', async ({ page }) => {
  await page.goto(`${DAY_PAGE}?day=5/14/2026`);
  const side = page.getByRole('complementary');
  await button(side, '4 Week').click();
  await expect(side.getByRole('img', { name: /~/ })).toHaveCount(4);
  await button(side, 'One week later').click();
  await expect(button(side, 'One week later')).toBeDisabled();
  // Four weeks from Monday, April 20 to Sunday, May 17, the week of May 14 being the last that can
  // be shown. Choosing May 1 ends the range with its own week, on May 3, and eight weeks back from
  // there begin on March 9.
  await button(side, '04/20/2026~05/17/2026').click();
  await button(page, /^May 1, 2026/).click();
  await button(side, '8 Week').click();
  await expect(button(side, '03/09/2026~05/03/2026')).toBeVisible();

  await button(side, 'Show all metrics').click();
  await expect(button(side, 'Add Soreness')).toBeVisible();
  await button(side, 'Add Fatigue').click();
  await page.getByRole('combobox', { name: 'Fatigue' }).selectOption('Moderate');
  await button(page.getByRole('dialog'), /submit/i).click();
  await expect(side).toContainText('Moderate');
  await button(page, 'Next day').click();
  await expect(button(side, 'Add Fatigue')).toBeVisible();

  await button(page, 'Daily Workout Preferences').click();
  await button(page, 'SESSION').click();
  await expect(button(page, 'SESSION')).toHaveAttribute('aria-pressed', 'true');
  // After the reload the view is not chosen again; what follows has to come from the kept
  // preference.
  await page.reload();
  await button(page, 'Cool Down').click();
  await expect(page.getByRole('article')).toContainText('very easy, any stroke');
  await button(page, /Stress$/).click();
  await expect(dialog(page, 'Ulvaric')).toContainText(/for this workout is \d+ or \w+ Stress \(/);
});
