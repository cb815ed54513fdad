/*
 * Drives the week page and the week list in a real browser, against a back end that each test gets
 * for itself with a freshly seeded store. A member is signed in before the first page is opened,
 * and the small locator helpers then find days, sessions and weeks by what is shown. Gestures go
 * through mouse or touch helpers, and their outcome is read from the result dialog and the days
 * concerned. Failures are staged by routing requests to a refusal, and a route has to be removed
 * again before a later step can reach the back end. The expected dates count from `TEST_TIME`,
 * which falls on May 13, 2026, in the week that begins on May 11.
 */
import type { Locator, Page } from '@playwright/test';
import { DANIEL, MARTA } from '../backend/account/people.ts';
import { sampleFile } from '../backend/recordings/sample-file.ts';
import { sessions } from '../backend/schedule/sessions.ts';
import { TEST_TIME } from '../backend/test-store.ts';
import { HOME, WEEK_LIST, WEEK_PAGE } from './addresses.ts';
import { sessionsOn } from './day-page.ts';
import { moveDate } from './moved-date.ts';
import { accessibilityFindings, expect, PHONE, refuseRequests, test } from './test.ts';
import { carry, middleOf, swipe } from './touch.ts';

/**
 * Without a `g` flag, `test` keeps no position between calls, so one expression can serve for
 * counting, waiting, routing and unrouting.
 */
const SCHEDULE = /multi-week-schedule/;

const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
/**
 * The name matches as a part of the region's name, so give both digits of the date: "May 1" would
 * also find May 11 to 19.
 */
const day = (page: Page, name: string) => page.getByRole('region', { name });
const session = (page: Page, date: string, title: string) => day(page, date).locator('.session', { hasText: title });
/**
 * The first day of each week shown. `toHaveText` with a list also checks the length and the order,
 * so one expectation settles exactly which weeks are on the page.
 */
const mondays = (page: Page) => page.locator('.week > .day:first-child > header > a');
/**
 * There is one such button for each week, so their count tells how many weeks have been loaded.
 */
const plannedTimes = (page: Page) => page.getByRole('button', { name: 'Planned time' });

/**
 * Waits for the dialog with this title, closes it, and returns only when no dialog is left to
 * cover the page for the next gesture.
 */
async function expectResult(page: Page, title: string): Promise<void> {
  await button(page.getByRole('dialog', { name: title }), 'View Session(s)').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/**
 * Takes the pointer to the target's middle in six steps, so that the page sees a movement with
 * positions on the way and not a single jump.
 */
async function drag(page: Page, source: Locator, target: Locator): Promise<void> {
  const { x, y } = await middleOf(target);
  await source.hover();
  await page.mouse.down();
  await page.mouse.move(x, y, { steps: 6 });
  await page.mouse.up();
}

test.describe('the week page', () => {
  // The sign-in must be in the browser's storage before a test opens its page. The fixture loads
  // an image of the same origin to write it there.
  test.beforeEach(({ signIn }) => signIn(MARTA));

  test('grows to four weeks, and a dragged session takes its hours along', async ({ page }) => {
    await page.goto(WEEK_PAGE);
    // Waits for the new week before it returns, so that the next press can't fall into a load that
    // is still running.
    const loadUpTo = async (count: number) => {
      await button(page, 'Load More').click();
      await expect(plannedTimes(page)).toHaveCount(count);
    };
    for (const count of [2, 3]) await loadUpTo(count);
    expect(await accessibilityFindings(page)).toEqual([]);
    // A position other than the top, so that the check after the move can notice a page that
    // jumped.
    await page.evaluate(() => window.scrollTo(0, 60));
    const before = await plannedTimes(page).allInnerTexts();
    const move = () => drag(page, session(page, 'May 14', 'Leg Strength'), day(page, 'May 18'));

    // Refuses only the move itself. The schedule can still be read, and the session must return to
    // its old day.
    await refuseRequests(page, /schedule\/move/);
    await move();
    await button(page, 'Try Again').click();
    await expect(session(page, 'May 14', 'Leg Strength')).toBeVisible();
    await expect(session(page, 'May 18', 'Leg Strength')).toBeHidden();

    // Playwright compares regular expressions by source and flags, so this new literal removes the
    // route that was set with an equal one.
    await page.unroute(/schedule\/move/);
    // Holds on to the very element of a day that the move doesn't concern. If the page rebuilt
    // that day, `isConnected` would be false below.
    const untouched = await day(page, 'May 11').elementHandle();
    let readings = 0;
    // `Number` turns a match into 1 and anything else into 0. The listener starts after the
    // refused attempt, so `readings` covers just the successful move, which may read the schedule
    // once.
    page.on('request', (request) => (readings += Number(SCHEDULE.test(request.url()))));
    await move();
    await expectResult(page, 'Move Complete');
    await expect(session(page, 'May 18', 'Leg Strength')).toBeVisible();
    // Week 0 loses the session's hours and week 1 gains them, so both texts must differ from those
    // read before the move.
    for (const week of [0, 1]) await expect(plannedTimes(page).nth(week)).not.toHaveText(before[week]!);
    expect(await untouched!.evaluate((card) => [card.isConnected, window.scrollY])).toEqual([true, 60]);
    expect(readings).toBe(1);

    // May 31 is the last day of the third week, so this loop needs the three weeks loaded above.
    for (const [date, title, reason] of [
      ['May 12', 'Tempo Run', 'A completed session cannot be moved.'],
      ['May 31', 'Freiburg Park 10K', 'A race keeps its day.'],
    ] as const) {
      await drag(page, session(page, date, title), day(page, 'May 15'));
      await expect(page.getByRole('dialog', { name: 'Error' })).toContainText(reason);
      await button(page, 'Try Again').click();
      await expect(session(page, date, title)).toBeVisible();
    }
    // Four weeks are the most the page offers, so the button goes away with the fourth.
    await loadUpTo(4);
    await expect(button(page, 'Load More')).toBeHidden();
  });

  test('a session dropped just beside the outlined day goes there, and one dropped far away goes back', async ({
    page,
  }) => {
    await page.goto(WEEK_PAGE);
    const target = day(page, 'May 15');
    const { x, y, width } = (await target.boundingBox())!;
    // The far drop comes first, because the session then returns to May 14 and can be picked up
    // there again. The second drop is 4 pixels past the day's right edge, where the outline must
    // still be on.
    for (const [left, outline] of [
      [0, 'none'],
      [x + width + 4, /inset/],
    ] as const) {
      await session(page, 'May 14', 'Leg Strength').hover();
      await page.mouse.down();
      // Enters the day first, so that the next move tests leaving it: the outline either goes out
      // or stays.
      await page.mouse.move(x + width / 2, y + 50, { steps: 6 });
      await page.mouse.move(left, y + 50);
      await expect(target).toHaveCSS('box-shadow', outline);
      await page.mouse.up();
    }
    await expectResult(page, 'Move Complete');
    await expect(session(page, 'May 15', 'Leg Strength')).toBeVisible();
  });

  test('a session stays under the hand when the coach adds one in front of it', async ({
    page,
    backend: { context },
  }) => {
    await page.goto(WEEK_PAGE);
    // Skips the first session of May 14 and takes the second, the one that gets dragged below.
    const [, pressed] = sessionsOn(context.store, 14);
    const target = await middleOf(day(page, 'May 15'));
    let added = 0;
    const addInFront = async () => {
      const title = `Yoga ${++added}`;
      // A new id makes this a further session and not a replacement. The first addition gets the
      // pressed id plus 1,000,001, the next one plus 1,000,002. Minute 600 is ten o'clock.
      context.store.put(sessions, { ...pressed!, id: pressed!.id + 1e6 + added, startMinute: 600, title });
      // A focus event makes the page read the schedule again. Nothing is awaited before
      // `waitForResponse` is called, so the answer can't arrive unnoticed.
      const comeBack = page.evaluate(() => window.dispatchEvent(new Event('focus')));
      await Promise.all([page.waitForResponse(SCHEDULE), comeBack]);
    };
    await session(page, 'May 14', 'Leg Strength').hover();
    await page.mouse.down();
    // One session is added between the press and the first movement, the other while the session
    // is already being carried. Either could put a different element under the pointer.
    await addInFront();
    await page.mouse.move(target.x, target.y, { steps: 6 });
    await addInFront();
    await page.mouse.up();
    await expectResult(page, 'Move Complete');
    await expect(session(page, 'May 14', 'Yoga')).toHaveCount(2);

    await session(page, 'May 15', 'Leg Strength').hover();
    await page.mouse.down();
    // Keeps the id, so the session itself changes its time while it is pressed. The day is given
    // anew because `pressed` was read before the move. Releasing without a movement must still
    // count as a click on this session.
    context.store.put(sessions, { ...pressed!, day: '2026-05-15', startMinute: 1 });
    await addInFront();
    await page.mouse.up();
    await expect(page.getByRole('heading', { name: 'Leg Strength' })).toBeVisible();
  });

  test.describe('on a phone', () => {
    test.use(PHONE);

    test('a message about the next week can be closed, and the week comes once it can be read', async ({ page }) => {
      // Has to come before the page loads, so that the application's timers run on the clock that
      // `runFor` advances.
      await page.clock.install({ time: TEST_TIME });
      await page.goto(WEEK_PAGE);
      await expect(mondays(page)).toHaveText([/May 11/]);
      const scrollTo = async (y: number) => {
        await page.evaluate((top) => window.scrollTo(0, top), y);
        await page.clock.runFor(1000);
      };
      await refuseRequests(page, SCHEDULE);
      // Far beyond the end of the page, so the browser stops at the bottom, where the next week is
      // asked for.
      await scrollTo(1e5);
      await button(page, 'DISMISS').click();
      // Gives the page two more seconds of its own time, in which the closed message must not come
      // back.
      await page.clock.runFor(2000);
      await expect(page.getByRole('dialog')).toHaveCount(0);

      await page.unroute(SCHEDULE);
      // The page is already at the bottom, and scrolling there again would be no movement. Going
      // to the top first makes the second scroll count.
      for (const y of [0, 1e5]) await scrollTo(y);
      await expect(mondays(page)).toHaveText([/May 11/, /May 18/]);
    });
  });

  test('comes back from a session to the same weeks and position', async ({ page }) => {
    await page.goto(`${WEEK_PAGE}?minDate=05/06/2026&weeks=4`);
    await expect(plannedTimes(page)).toHaveCount(4);
    await page.evaluate(() => window.scrollTo(0, 300));
    // The address must hold the position before the session is opened, since the way back depends
    // on it.
    await expect(page).toHaveURL(/scrollYPosition=300/);

    for (const goBack of [
      () => page.goBack(),
      () => page.getByRole('main').getByRole('button', { name: /^back/i }).click(),
    ]) {
      await session(page, 'May 14', 'Easy Run').getByRole('link').click();
      await expect(page.getByRole('heading', { name: 'Easy Run' })).toBeVisible();
      await goBack();
      await expect(mondays(page)).toHaveText([/May 04/, /May 11/, /May 18/, /May 25/]);
      // Polls, because the position can be restored a little after the weeks are shown.
      await expect.poll(() => page.evaluate(() => window.scrollY)).toBe(300);
    }
  });

  test('adds one week at a time, and keeps its address true when that fails', async ({ page }) => {
    // A date that can't be read brings a message and then the present week, while the number of
    // weeks from the address still applies.
    await page.goto(`${WEEK_PAGE}?minDate=nonsense&weeks=2`);
    await button(page, 'DISMISS').click();
    await expect(mondays(page)).toHaveText([/May 11/, /May 18/]);

    await refuseRequests(page, SCHEDULE);
    await button(page, 'Load More').click();
    await button(page, 'DISMISS').click();
    await expect(page).toHaveURL(/weeks=2/);

    await page.unroute(SCHEDULE);
    // Keeps the answer back until both clicks of the double click have happened, so that the
    // second one meets a load in progress.
    const held = Promise.withResolvers<void>();
    const asked: string[] = [];
    await page.route(SCHEDULE, async (route) => {
      asked.push(new URL(route.request().url()).search);
      await held.promise;
      await route.continue();
    });
    await button(page, 'Load More').dblclick();
    held.resolve();
    await expect(mondays(page)).toHaveText([/May 11/, /May 18/, /May 25/]);
    await button(page, 'One week less').click();
    await expect(mondays(page)).toHaveCount(2);
    // Two clicks led to one request, for the added week alone, and taking the week away again
    // asked for nothing.
    expect(asked).toEqual(['?fromDate=2026-05-25&toDate=2026-05-31']);

    // Moves on by as many weeks as are shown: from May 11 and 18 to May 25 and June 1.
    await button(page, 'Later weeks').click();
    await expect(mondays(page)).toHaveText([/May 25/, /Jun 01/]);
    await expect(page.getByRole('status').first()).toHaveText('May 25 – June 7');
    await button(page, 'May 2026').click();
    await button(page, 'May 5, 2026').click();
    await expect(mondays(page)).toHaveText([/May 04/, /May 11/]);
  });

  test('leads to the login page when the sign-in has expired before another week is read', async ({ page }) => {
    await page.goto(WEEK_PAGE);
    await expect(mondays(page)).toHaveText([/May 11/]);
    // Written out here because `refuseRequests` sends a fixed code and status 400, and this case
    // needs another code with status 500.
    const json = { header: { status: 'error' }, body: { response: { code: '18002', msg: 'Session expired' } } };
    await page.route(SCHEDULE, (route) => route.fulfill({ status: 500, json }));
    await button(page, 'Later weeks').click();
    await expect(page.locator('app-login').getByRole('alert')).toHaveText('Session Expired. Please Login Again.');
  });

  test.describe('on a tablet', () => {
    test.use({ hasTouch: true });

    test('a finger carries a session after holding it', async ({ page }) => {
      await page.goto(`${WEEK_PAGE}?minDate=05/13/2026&weeks=2`);
      await expect(plannedTimes(page)).toHaveCount(2);
      await carry(session(page, 'May 14', 'Leg Strength'), day(page, 'May 18'), 300);
      await expectResult(page, 'Move Complete');
      await expect(session(page, 'May 18', 'Leg Strength')).toBeVisible();
    });
  });
});

test('what showed the present day shows it again when loaded on a later one, and a link keeps its own', async ({
  page,
  signIn,
}) => {
  await signIn(MARTA);
  // The plain address follows the present day, so it shows May 18 after the date has moved. The
  // one with `minDate` stays at May 11. The refused step in between must not change either
  // outcome.
  for (const [address, onMonday] of [
    [WEEK_PAGE, /May 18/],
    [`${WEEK_PAGE}?minDate=05/13/2026&weeks=1`, /May 11/],
  ] as const) {
    // The previous turn left the date at May 18, so each turn sets it back.
    await moveDate(page, TEST_TIME);
    await page.goto(address);
    await expect(mondays(page)).toHaveText([/May 11/]);
    await refuseRequests(page, SCHEDULE);
    await button(page, 'Later weeks').click();
    await button(page, 'DISMISS').click();
    await page.unroute(SCHEDULE);
    await moveDate(page, '2026-05-18T09:00:00');
    await page.reload();
    await expect(mondays(page)).toHaveText([onMonday]);
  }

  await moveDate(page, TEST_TIME);
  await page.goto('/');
  await expect(page).toHaveURL(/day=5%2F13/);
  await moveDate(page, '2026-05-14T09:00:00');
  await page.reload();
  await expect(page).toHaveURL(/day=5%2F14/);
});

test('a coach gets his number of weeks, and three stay the same three', async ({ page, signIn }) => {
  await signIn(DANIEL, MARTA);
  await page.goto(WEEK_PAGE);
  await expect(mondays(page)).toHaveText([/May 11/, /May 18/]);
  await button(page, 'Load More').click();
  await expect(mondays(page)).toHaveText([/May 11/, /May 18/, /May 25/]);
  await page.reload();
  await expect(mondays(page)).toHaveText([/May 11/, /May 18/, /May 25/]);
});

test.describe('the week list', () => {
  test.use(PHONE);
  test.beforeEach(({ signIn }) => signIn(MARTA));

  const title = (page: Page) => page.getByRole('heading', { level: 1 });
  const card = (page: Page, date: string) => day(page, date).locator('.summary');
  const confirm = (page: Page) => button(page.getByRole('dialog'), 'Confirm').tap();

  async function choose(row: Locator, entry: string, direction: 'left' | 'right' = 'left'): Promise<void> {
    // `swipe` touches at coordinates of the window and doesn't scroll, so the row must be in view
    // beforehand.
    await row.evaluate((element) => element.scrollIntoView({ block: 'center' }));
    await swipe(row, direction);
    await button(row.page().locator('.slide-menu'), entry).tap();
  }

  async function pick(page: Page, date: string): Promise<void> {
    await button(page.getByRole('dialog'), date).click();
    // The confirming button's name begins with the action, so this serves both moving and copying.
    await page
      .getByRole('dialog')
      .getByRole('button', { name: /^(move|copy)/i })
      .click();
  }

  test('turns by swipes, but not by those on a day, and leads to the week’s scores', async ({ page }) => {
    await page.goto(HOME);
    await page.getByRole('link', { name: 'Week list' }).tap();
    await expect(title(page)).toHaveText('Week of May 11 thru 17');
    // Neither this swipe nor the one on the session may turn the week. If one did, it would go
    // back to May 4, and the swipe to the left further down would end at May 11 and not at May 18.
    await swipe(card(page, 'May 12'), 'right');
    await card(page, 'May 12').tap();
    await swipe(session(page, 'May 12', 'Tempo Run'), 'right');
    await swipe(page.locator('app-xp-progress-mobile'), 'left');
    await expect(title(page)).toHaveText('Week of May 18 thru 24');
    await expect(page.locator('.score-row > b')).toHaveText('–');
    await swipe(page.getByRole('toolbar', { name: 'Week' }), 'right');
    await expect(title(page)).toHaveText('Week of May 11 thru 17');

    const score = await page.locator('.score-row > b').innerText();
    expect(await accessibilityFindings(page)).toEqual([]);
    await page.locator('.score-row').click();
    await expect(page.locator('.figure')).toHaveText(score);
    await expect(page.getByRole('listitem').filter({ hasText: 'Tempo Run' })).toContainText('5/12');
  });

  test('comes back from a reload and a session as it was left', async ({ page }) => {
    await page.goto(WEEK_LIST);
    await swipe(page.locator('app-xp-progress-mobile'), 'left');
    await expect(title(page)).toHaveText('Week of May 18 thru 24');
    await card(page, 'May 23').tap();
    const link = day(page, 'May 23').locator('.sessions').getByRole('link').first();
    await link.evaluate((element) => element.scrollIntoView({ block: 'center' }));
    const position = await page.evaluate(() => window.scrollY);
    // Waits until the history entry has the position, because the reload and the return both rely
    // on it.
    await expect.poll(() => page.evaluate(() => history.state.weekList?.scrollY)).toBe(position);
    await page.reload();
    await expect(link).toBeInViewport();
    await link.tap();
    await expect(page).not.toHaveURL(new RegExp(WEEK_LIST));
    // Records the animations from here on. The list lives in `window`, so it also needs the way
    // back to happen without loading a new document.
    await page.evaluate(`window.started = [];
      addEventListener('animationstart', ({ animationName }) => started.push(animationName));`);
    await page.goBack();
    await expect(title(page)).toHaveText('Week of May 18 thru 24');
    await expect(link).toBeInViewport();
    expect(await page.evaluate(() => window.scrollY)).toBe(position);
    // Only a press unfolds a day. Otherwise, the days below would move after the return.
    expect(await page.evaluate('started')).not.toContain('expand-height');
    // Shows that the recording works: without this press, the expectation above would also pass if
    // nothing were ever recorded.
    await card(page, 'May 22').tap();
    await expect.poll(() => page.evaluate('started')).toContain('expand-height');
  });

  test('moves and restores a day', async ({ page }) => {
    await page.goto(WEEK_LIST);
    await choose(card(page, 'May 14'), 'Move');
    await pick(page, 'May 15, 2026');
    await expectResult(page, 'Move Complete');
    await expect(card(page, 'May 14')).toHaveText('No Scheduled Sessions');
    await choose(card(page, 'May 14'), 'Restore');
    await confirm(page);
    await expectResult(page, 'Session(s) Restored');
    await expect(card(page, 'May 14')).toContainText('1h 20m');
  });

  test('offers every action on a session', async ({ page }) => {
    await page.goto(WEEK_LIST);
    await button(page, 'Show all sessions').tap();
    const ride = session(page, 'May 13', 'Threshold Intervals');
    await choose(ride, 'Upload');
    await page.getByLabel('Data file', { exact: true }).setInputFiles(sampleFile('bike'));
    await button(page, 'Upload').tap();
    await expectResult(page, 'Upload Done');
    await expect(ride).toHaveClass(/is-done/);
    // Needs the upload just before it, which gave the session a file to unlink.
    await choose(ride, 'Unlink');
    await expectResult(page, 'File Unlinked');

    await choose(session(page, 'May 14', 'Leg Strength'), 'Copy');
    await pick(page, 'May 15, 2026');
    await expectResult(page, 'Copy Complete');
    // Deletes only the copy on May 15. The original on May 14 is still needed for the move below.
    await choose(session(page, 'May 15', 'Leg Strength'), 'Delete', 'right');
    await confirm(page);
    await expectResult(page, 'Delete Complete');
    await expect(session(page, 'May 15', 'Leg Strength')).toBeHidden();

    await choose(session(page, 'May 14', 'Leg Strength'), 'Move');
    await pick(page, 'May 18, 2026');
    await expectResult(page, 'Move Complete');
    await page.goto(`${WEEK_LIST}?minDate=05/18/2026&weeks=1`);
    await card(page, 'May 18').tap();
    await choose(session(page, 'May 18', 'Leg Strength'), 'Restore');
    await confirm(page);
    await expectResult(page, 'Session(s) Restored');
    // Restoring takes the session away from the day it had been moved to.
    await expect(session(page, 'May 18', 'Leg Strength')).toBeHidden();
  });

  test('deletes a race, whose mark leaves the calendar with it', async ({ page }) => {
    await page.goto(`${WEEK_LIST}?minDate=05/31/2026&weeks=1`);
    const calendar = page.locator('app-week-calendar-mobile > div').first();
    await expect(calendar).toHaveClass(/\brace\b/);
    await card(page, 'May 31').tap();
    await choose(session(page, 'May 31', 'Freiburg Park 10K'), 'Delete', 'right');
    await expect(page.getByRole('dialog')).toContainText('delete Freiburg Park 10K?');
    await confirm(page);
    await expectResult(page, 'Delete Complete');
    // Only the race goes. The other session of the same day has to stay.
    await expect(session(page, 'May 31', 'Long Run')).toBeVisible();
    await expect(calendar).not.toHaveClass(/\brace\b/);
  });
});
