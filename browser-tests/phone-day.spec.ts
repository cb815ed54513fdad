/*
 * Drives the one-day phone view by touch, mouse and keyboard, and compares what it shows with what
 * the back end holds. The tests run signed in as MARTA unless they sign in again, and they read or
 * change the store directly through the `backend` fixture. `expectDay` is the shared yardstick: it
 * ties heading, week strip and session rows to one day. Failures are staged by routing requests,
 * which has to happen before the step that sends them. The day actions are a table of cases that
 * run through one test body, first refused and then carried out.
 */
import type { Page } from '@playwright/test';
import { DANIEL, MARTA } from '../backend/account/people.ts';
import { change } from '../backend/schedule/originals.ts';
import { sessionsBetween } from '../backend/schedule/sessions.ts';
import { addRace } from '../backend/schedule/season/race-calendar.ts';
import { races } from '../backend/schedule/season/races.ts';
import type { Backend } from '../backend/server.ts';
import { addDays, type Day } from '#core/time/days';
import { HOME } from './addresses.ts';
import { addBlankRun } from './coach-wizard.ts';
import { button } from './day-page.ts';
import { moveDate } from './moved-date.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';
import { swipe } from './touch.ts';

test.use(PHONE);
test.beforeEach(({ signIn }) => signIn(MARTA));

/**
 * Requests for a week match this. Tests wait for one, hold one back or abort one.
 */
const WEEK = '**/multi-week-schedule?*';

const heading = (page: Page) => page.getByRole('heading', { level: 1 });
const pager = (page: Page) => page.locator('app-day-pager');
const strip = (page: Page) => page.getByRole('toolbar', { name: 'Week' });
const sheet = (page: Page) => page.getByRole('dialog', { name: 'Day actions' });
/**
 * The same day is both start and end of the range. The store is read at the moment of the call, so
 * a result taken before a change doesn't follow it.
 */
const held = ({ context }: Backend, day: Day) => sessionsBetween(context.store, MARTA.id, day, day);
const titles = (backend: Backend, day: Day) => held(backend, day).map(({ title }) => title);

/** Checks that the heading, the strip and the rows all show this day, as it is in the back end. */
async function expectDay(page: Page, backend: Backend, day: Day): Promise<void> {
  // A plain date is parsed as UTC and printed as UTC, so the time zone of the test run has no say.
  // '2026-05-13' gives "Wed, 13 May 2026 …", which splits into Wed, 13 and May: the heading reads
  // "Wed May 13" and the strip "Wed 13". Days below ten keep their zero, as in "Mon Jun 01".
  const [weekday, date, month] = new Date(day).toUTCString().split(/,? /);
  await expect(heading(page)).toHaveText(`${weekday} ${month} ${date}`);
  await expect(strip(page).getByRole('button', { pressed: true })).toHaveText(`${weekday} ${date}`);
  // This has to come before the rows are compared. On a day without sessions the expected list is
  // empty, and a page that is still loading would match it.
  await expect(page.getByRole('progressbar', { name: 'Loading the week' })).toBeHidden();
  // A list demands the same number of rows in the same order. The expected titles are read once,
  // while the page is retried, so the back end must have finished its change before `expectDay` is
  // called.
  await expect(pager(page).getByRole('link')).toHaveText(titles(backend, day));
}

// In these rows the local day differs from the day in UTC: 00:10+01:00 on March 28 is 23:10 on the
// 27th, and 23:40-08:00 on March 7 is 07:40 on the 8th. A day taken from UTC would be off by one.
// Kiritimati has no change of clocks here, but its Sunday begins a new month.
for (const [timezoneId, saturdayNight] of [
  ['Europe/Berlin', '2026-03-28T00:10:00+01:00'],
  ['America/Los_Angeles', '2026-03-07T23:40:00-08:00'],
  // The clocks change at midnight, so that Sunday begins at one o'clock.
  ['America/Santiago', '2026-09-05T23:40:00-04:00'],
  ['Pacific/Kiritimati', '2026-01-31T00:10:00+14:00'],
] as const) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });
    test('swipes go day by day and week by week over a change of clocks', async ({ page, backend }) => {
      // Cuts the local date out of the text. Going through a `Date` and its ISO form would give
      // the UTC day instead.
      const saturday = saturdayNight.slice(0, 10);
      await moveDate(page, saturdayNight);
      await page.goto('/');
      await expectDay(page, backend, saturday);

      // Offsets count from Saturday, not from the row before. Three days on is Tuesday, a week
      // back from there is 3 - 7 = -4, and a week on is 3 again. The Sunday of the change is thus
      // reached from both sides.
      for (const [target, direction, offset] of [
        [pager, 'left', 1],
        [pager, 'left', 2],
        [pager, 'left', 3],
        [strip, 'right', -4],
        [strip, 'left', 3],
        [pager, 'right', 2],
        [pager, 'right', 1],
      ] as const) {
        await swipe(target(page), direction);
        await expectDay(page, backend, addDays(saturday, offset));
      }
    });
  });
}

// Both directions matter. Midnight of June 1 in Denver is 08:00 on the same day in Berlin, but
// midnight in Berlin is 16:00 on May 31 in Denver, so a day kept as a local midnight would slip
// only on the way west.
for (const [from, to] of [
  ['America/Denver', 'Europe/Berlin'],
  ['Europe/Berlin', 'America/Denver'],
] as const) {
  test(`days keep their weekday and their month after a flight from ${from}`, async ({ page, context }) => {
    const devtools = await context.newCDPSession(page);
    const chosen = page.getByRole('grid').getByRole('button', { pressed: true });
    const setTimeZone = (timezoneId: string) => devtools.send('Emulation.setTimezoneOverride', { timezoneId });
    await setTimeZone(from);
    await page.goto(`${HOME}?day=2026-06-01`);
    await button(page, 'Show the month').click();
    await expect(chosen).toHaveText('1');
    // The browser can't replace a time zone override, so the first one is removed.
    await setTimeZone('');
    await setTimeZone(to);
    // The wait is set up together with the event, because a response that came before the wait
    // began would be missed. Regaining focus is what makes the page ask for the week again, now in
    // the new time zone.
    await Promise.all([page.waitForResponse(WEEK), page.evaluate(() => window.dispatchEvent(new Event('focus')))]);
    await page.getByRole('grid').getByText('15', { exact: true }).click();
    // June 1 is a Monday, and so is June 15. A calendar that had slipped by a day would put
    // another weekday above the 15.
    await expect(heading(page)).toHaveText('Mon Jun 15');
    await expect(chosen).toHaveText('15');
  });
}

test('two fingers enlarge the page, and one then moves it instead of turning the day', async ({ page, context }) => {
  await page.goto('/');
  await expect(heading(page)).toHaveText('Wed May 13');
  const devtools = await context.newCDPSession(page);
  // Each distance is half the gap between the fingers, measured from x = 100: 20 puts them at 80
  // and 120, 90 at 10 and 190. The first step puts the fingers down and the later ones move them.
  // The ids tell the browser which finger is which from step to step.
  const pinch = async (...distances: number[]) => {
    for (const [step, distance] of distances.entries()) {
      const touchPoints = [100 - distance, 100 + distance].map((x, id) => ({ x, y: 300, id }));
      await devtools.send('Input.dispatchTouchEvent', { type: step ? 'touchMove' : 'touchStart', touchPoints });
    }
    // The protocol wants an empty list when the touch ends, which lifts both fingers at once.
    await devtools.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  };
  // The zoom of a pinch shows in the visual viewport, not in the layout, so scale and sideways
  // shift are read there.
  const view = (side: 'scale' | 'offsetLeft') => page.evaluate((name) => visualViewport![name], side);

  await pinch(20, 40, 60, 90);
  await expect.poll(() => view('scale')).toBeGreaterThan(1.2);
  // On the enlarged page a swipe to the right pans back to the left edge, offset 0, and one to the
  // left pans away from it. The right swipe goes first, so that the left one has room to move
  // whatever offset the pinch left.
  for (const target of [pager, strip]) {
    await swipe(target(page), 'right');
    await expect.poll(() => view('offsetLeft')).toBe(0);
    await swipe(target(page), 'left');
    await expect.poll(() => view('offsetLeft')).toBeGreaterThan(20);
    // The page keeps its scale.
    await page.reload();
  }
  await expect(heading(page)).toHaveText('Wed May 13');

  // Back at scale 1, the same swipe turns the day again.
  await pinch(90, 60, 40, 10);
  await expect.poll(() => view('scale')).toBe(1);
  await swipe(pager(page), 'left');
  await expect(heading(page)).toHaveText('Thu May 14');
});

test('hasty swipes count one day each, and a late week never replaces the one on show', async ({ page, backend }) => {
  // The configuration asks for reduced motion. This test lifts that, so that the swipes also meet
  // any animation of the pager.
  await page.emulateMedia({ reducedMotion: 'no-preference' });
  await page.goto(HOME);
  await expectDay(page, backend, '2026-05-13');
  // The first request for a week from here on waits until `late` is resolved. Because of `times:
  // 1`, later ones go straight through and can overtake it.
  const late = Promise.withResolvers<void>();
  await page.route(WEEK, (route) => late.promise.then(() => route.continue()), { times: 1 });

  // This short swipe turns no day: the 13 swipes of the loop alone lead from May 13 to May 26.
  await swipe(pager(page), 'left', 20);
  for (let count = 0; count < 13; count++) await swipe(pager(page), 'left');
  await expectDay(page, backend, '2026-05-26');
  // The held answer is let go when the page has long moved on. The next swipe must still count
  // from the 26th.
  late.resolve();
  await swipe(pager(page), 'left');
  await expectDay(page, backend, '2026-05-27');

  await page.reload();
  await expectDay(page, backend, '2026-05-27');
  // Nothing is awaited between the swipe and the tap, so the button has to work even if the day is
  // still turning.
  await swipe(pager(page), 'left');
  await button(page, 'Day actions').tap();
  await expect(button(page, 'Move Sessions')).toBeVisible();
});

test('mouse and keyboard turn the days and open a session, and the way back finds the day', async ({
  page,
  backend,
}) => {
  await page.goto(`${HOME}?minDate=05/15/2026`);
  await expectDay(page, backend, '2026-05-15');
  expect([await accessibilityFindings(page), await overflowsSideways(page)]).toEqual([[], false]);

  // `boundingBox` gives null for an element that isn't visible; `expectDay` has already waited for
  // the page. The drag goes 150 pixels to the left, in steps, so that the page sees movement
  // between press and release.
  const { y } = (await pager(page).boundingBox())!;
  await page.mouse.move(250, y + 30);
  await page.mouse.down();
  await page.mouse.move(100, y + 30, { steps: 3 });
  await page.mouse.up();
  await expectDay(page, backend, '2026-05-16');

  await button(page, 'Sun 17, May 2026').click();
  // Three days on and one back lead from the 17th to the 19th, across the end of a week. The focus
  // must move along with the day, or the next key would go astray.
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowRight', 'ArrowLeft']) await page.keyboard.press(key);
  await expectDay(page, backend, '2026-05-19');
  await expect(button(page, 'Tue 19, May 2026')).toBeFocused();

  await pager(page).getByRole('link').first().press('Enter');
  // The session's id comes from the store, so the address is checked by a function. Other
  // parameters are left open. The first link and the first session held stand for the same
  // session, as `expectDay` has compared their order.
  await expect(page).toHaveURL(
    ({ pathname, searchParams }) =>
      pathname.endsWith('/daily-workout') &&
      searchParams.get('sessionId') === String(held(backend, '2026-05-19')[0]!.id),
  );
  await page.goBack();
  await expectDay(page, backend, '2026-05-19');
});

test('a week that fails shows no sessions, and can be asked for again', async ({ page, backend }) => {
  await page.goto(HOME);
  await expectDay(page, backend, '2026-05-13');
  // Just one request fails, so that "Try Again" gets through without the route being removed.
  await page.route(WEEK, (route) => route.abort(), { times: 1 });
  await swipe(strip(page), 'left');
  await expect(page.getByRole('alert')).toHaveText('This could not be loaded.');
  // The rows of the week before must not stay under the new date, and without known sessions there
  // is nothing for the day actions to work on.
  await expect(pager(page).getByRole('link')).toHaveCount(0);
  await expect(button(page, 'Day actions')).toBeDisabled();

  await button(page, 'Try Again').tap();
  // The retry loads the week that was asked for, a week after the 13th, and doesn't fall back to
  // the old one.
  await expectDay(page, backend, '2026-05-20');
});

test('the month opens from the strip, leads to other days and explains the phase', async ({ page, backend }) => {
  await page.goto(HOME);
  await expectDay(page, backend, '2026-05-13');
  await swipe(strip(page), 'down');
  await button(page, 'May 22, 2026').tap();
  await expect(heading(page)).toHaveText('Fri May 22');
  expect(await accessibilityFindings(page)).toEqual([]);

  // Opened by key, so that the focus can be followed: it goes to "Back", and returns to this
  // button when the panel closes.
  await button(page, 'About the phases').press('Enter');
  const info = page.locator('app-week-calendar-info');
  await expect(info.getByRole('heading')).toHaveText('12 Week Race Prep phase');
  await expect(info).toContainText('You’re racing Freiburg Park 10K on May 31, 2026');
  // Both ends belong to the phase: April 6 to June 28 is 25 + 31 + 28 = 84 days, the 12 weeks of
  // its name.
  await expect(info.getByRole('definition')).toHaveText(['April 6, 2026', 'June 28, 2026']);
  await expect(button(page, 'Back')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(button(page, 'About the phases')).toBeFocused();

  // Turning the month also chooses a day, the first of the new month.
  await swipe(page.getByRole('group', { name: 'May 2026' }), 'left');
  await expect(heading(page)).toHaveText('Mon Jun 01');
  // June 30 lies in the gap between the phase that ends on June 28 and the one that begins on July
  // 6.
  await button(page, 'June 30, 2026').tap();
  await button(page, 'About the phases').tap();
  await expect(info).toContainText(/No Phase Active.*Next Phase Begins\s*July 6, 2026/);
  // The browser's way back closes the panel and leaves the month open, with the focus where it
  // was.
  await page.goBack();
  await expect(button(page, 'About the phases')).toBeFocused();

  await swipe(heading(page), 'up');
  await expectDay(page, backend, '2026-06-30');
});

test('phases that could not be read are read at the next pick, and nothing is claimed until then', async ({
  page,
  backend,
}) => {
  const phases = /phases-for-date-range/;
  const phase = page.locator('app-week-calendar-info').getByRole('heading');
  await refuseRequests(page, phases);
  // A refused request still gets a response, so it can be awaited here. That makes sure the first
  // reading has failed before the test goes on.
  await Promise.all([page.waitForResponse(phases), page.goto(HOME)]);
  await expectDay(page, backend, '2026-05-13');
  await swipe(strip(page), 'down');
  await button(page, 'About the phases').tap();
  // The general text must be seen first. The count of zero after it would also hold while the
  // panel is still closed.
  await expect(page.getByText('Development phase')).toBeVisible();
  await expect(phase).toHaveCount(0);

  await page.unroute(phases);
  await button(page, 'Back').tap();
  // Picking a day is what triggers the new reading, so the route has to be gone by now.
  await button(page, 'May 22, 2026').tap();
  await button(page, 'About the phases').tap();
  await expect(phase).toHaveText('12 Week Race Prep phase');
});

test('phases that could not be read at the start are shown once the network is back', async ({ page, context }) => {
  const phases = /phases-for-date-range/;
  const bar = page.getByRole('img', { name: /^Phases/ });
  await page.route(phases, (route) => route.abort());
  // An aborted request has no response; it shows up as `requestfailed` instead.
  await Promise.all([page.waitForEvent('requestfailed', (request) => phases.test(request.url())), page.goto(HOME)]);
  await expect(bar).toHaveAccessibleName('Phases of the month');
  await page.unroute(phases);
  // Going offline and back makes the browser fire its `online` event. The route is removed before
  // that, or the new reading would fail as well.
  await context.setOffline(true);
  await context.setOffline(false);
  await expect(bar).toHaveAccessibleName(/Race Prep/);
});

test('the video, the files to review and a C race come and go with their day', async ({ page, backend }) => {
  // An existing race serves as the pattern, so that just the name, the day and the priority need
  // to be given. It is added before the page loads.
  const race = backend.context.store.ownedBy(races, MARTA.id)[0]!;
  addRace(backend.context, { ...race, name: 'Harbour Run', day: '2026-05-14', priority: 'C' });
  // One locator covers all three extras, so its count also shows which of them have gone: two on
  // Monday the 11th, and the race alone on Thursday.
  const extras = page.getByRole('main').getByRole('button', { name: /Monday Motivation|to review|Harbour Run/ });
  await page.goto(`${HOME}?minDate=05/11/2026`);
  await expect(extras).toHaveCount(2);
  await expect(button(page, 'Watch Thalor’s Monday Motivation Video')).toBeVisible();

  await button(page, 'Thu 14, May 2026').tap();
  await expect(extras).toHaveText([/Harbour Run.*View Race Details\s*C/]);
  await expect(pager(page).getByText('Harbour Run')).toHaveCount(0);
});

/**
 * Presses the button of that name. The caller decides how, so that the same form can be filled in
 * by tap, click or key.
 */
type Press = (name: string) => Promise<void>;

const toFriday = (confirm: string) => async (press: Press) => {
  await press('May 22, 2026');
  await press(confirm);
};

async function addARun(press: Press, page: Page): Promise<void> {
  await page.getByRole('combobox', { name: 'Type' }).selectOption('Run');
  await page.getByRole('combobox', { name: 'Location' }).selectOption('Home');
  await page.getByRole('textbox', { name: 'Time Of Day' }).fill('11:05');
  await page.getByRole('textbox', { name: 'Planned Time' }).fill('00:45');
  await page.getByRole('textbox', { name: 'Main Set' }).fill('Easy, with friends');
  await press('Confirm');
}

/**
 * One day action, with the way to carry it out and the trace it leaves in the store. `entry` is
 * the label in the sheet, and `request` the end of the address that is refused at first.
 */
interface ActionCase {
  entry: string;
  request: string;
  day: Day;
  by: 'tap' | 'click' | 'keyboard';
  fillIn: (press: Press, page: Page) => Promise<void>;
  /** Returns what the action changes: `from` before it, `to` after it. */
  state: (backend: Backend) => unknown;
  from: unknown;
  to: unknown;
}

/**
 * Gives one count for each day, in the order of the arguments. Moving both sessions of May 14 to
 * May 22 turns [2, 2] into [0, 4], and copying them gives [2, 4].
 */
const counts =
  (...days: Day[]) =>
  (backend: Backend) =>
    days.map((day) => held(backend, day).length);

// prettier-ignore
const ACTIONS: ActionCase[] = [
  { entry: 'Move Sessions', request: 'move', day: '2026-05-14', by: 'tap', fillIn: toFriday('Move Session'),
    state: counts('2026-05-14', '2026-05-22'), from: [2, 2], to: [0, 4] },
  { entry: 'Copy Sessions', request: 'copy', day: '2026-05-14', by: 'keyboard', fillIn: toFriday('Copy Session'),
    state: counts('2026-05-14', '2026-05-22'), from: [2, 2], to: [2, 4] },
  { entry: 'Add Sessions', request: 'add', day: '2026-05-18', by: 'click', fillIn: addARun,
    state: counts('2026-05-18'), from: [0], to: [1] },
  { entry: 'Restore', request: 'restore', day: '2026-05-16', by: 'keyboard', fillIn: (press) => press('Confirm'),
    state: counts('2026-05-16', '2026-05-23'), from: [0, 4], to: [2, 2] },
  { entry: 'Review Unlinked Files', request: 'createsessionfromfile', day: '2026-05-11', by: 'tap',
    fillIn: async (press, page) => {
      await page.getByRole('dialog').getByText('0:35').tap();
      await press('Create Session');
    },
    state: counts('2026-05-11'), from: [0], to: [1] },
  { entry: 'Unlink Data File', request: 'unlinkFiles', day: '2026-05-12', by: 'click',
    fillIn: async (press, page) => {
      await page.getByRole('checkbox', { name: 'Tempo Run' }).check();
      await press('Confirm');
    },
    // Unlinking keeps the session and takes away its completion, so a count of sessions would show
    // no difference.
    state: (backend) => !!held(backend, '2026-05-12')[0]!.completion, from: true, to: false },
];

for (const { entry, request, day, by, fillIn, state, from, to } of ACTIONS) {
  test(`"${entry}" by ${by}: refused, then done`, async ({ page, backend }) => {
    const { store } = backend.context;
    // Gives "Restore" something to undo: the two sessions of May 16 join the two of May 23, hence
    // [0, 4] before and [2, 2] after. The other cases don't look at these days.
    for (const session of held(backend, '2026-05-16')) change(store, session, { ...session, day: '2026-05-23' });
    async function press(name: string | RegExp): Promise<void> {
      // Playwright's `press` doesn't wait for a button to be enabled, as `click` and `tap` do.
      // Without this line a key could go to a disabled button and be lost.
      await expect(button(page, name)).toBeEnabled();
      await (by === 'keyboard' ? button(page, name).press('Enter') : button(page, name)[by]());
    }
    // Starts from a fresh page, so that the second round owes nothing to what the refused one left
    // open.
    async function attempt(): Promise<void> {
      await page.goto(`${HOME}?minDate=${day}`);
      await expectDay(page, backend, day);
      await press(/^Day actions/);
      await press(entry);
      await fillIn(press, page);
    }

    await refuseRequests(page, `**/schedule/${request}`);
    await attempt();
    await expect(page.getByRole('dialog', { name: 'Error' })).toContainText('Not possible today.');
    await press('Try Again');
    // After "Try Again" the sheet is still there, except for the review of files, where it must be
    // hidden.
    await expect(page.locator('app-day-actions-sheet')).toBeVisible({ visible: entry !== 'Review Unlinked Files' });
    expect(state(backend)).toEqual(from);

    await page.unrouteAll();
    await attempt();
    // The store changes some time after the last press, so it is polled. `expectDay` may follow
    // only then, as it reads the titles once.
    await expect.poll(() => state(backend)).toEqual(to);
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expectDay(page, backend, day);
    await expect(button(page, /^Day actions/)).toBeFocused();
  });
}

test('the calendar of a move opens in the month of the day on show', async ({ page }) => {
  await page.goto(`${HOME}?minDate=06/16/2026`);
  await button(page, 'Day actions').tap();
  await button(page, 'Move Sessions').tap();
  // The tests' today is in May, so June can only come from the day on show.
  await expect(page.getByRole('dialog').getByRole('group', { name: 'June 2026' })).toBeVisible();
});

test('only a coach adds from the header, and an empty day has nothing to move', async ({ page, backend, signIn }) => {
  await page.goto(`${HOME}?minDate=05/18/2026`);
  await button(page, 'Day actions').tap();
  await expect(sheet(page).getByRole('button')).toHaveText(['Add Sessions', 'Restore']);
  // Without `exact`, a label such as "Add Sessions" would match as well.
  await expect(page.getByLabel('Add Session', { exact: true })).toHaveCount(0);

  await signIn(DANIEL, MARTA);
  await page.goto(`${HOME}?minDate=05/18/2026`);
  await button(page, 'Add Session').tap();
  await addBlankRun(page, 'Around the lake');
  await button(page, 'DISMISS').tap();
  // The new row proves that the back end has the session, so `expectDay` can read it. The coach
  // works on MARTA's calendar, which is the one that `held` looks into.
  await expect(pager(page).getByRole('link')).toHaveCount(1);
  await expectDay(page, backend, '2026-05-18');
});

test('a phone that is turned meanwhile shows what was added', async ({ page, backend }) => {
  await page.goto(`${HOME}?minDate=05/18/2026`);
  await button(page, 'Day actions').tap();
  await button(sheet(page), 'Add Sessions').tap();
  // Turned sideways, the page gives up the pager, but the open form has to survive, as it is
  // filled in after this.
  await page.setViewportSize({ width: 844, height: 390 });
  await expect(pager(page)).toHaveCount(0);
  await addARun((name) => button(page, name).click(), page);
  await expect.poll(() => titles(backend, '2026-05-18')).toHaveLength(1);
  await expect(heading(page)).toContainText('May 18');
  await expect(page.getByRole('main')).toContainText(titles(backend, '2026-05-18')[0]!);
});

test('a day to which something is added after midnight stays on show, also through a reload', async ({ page }) => {
  // The clock is set before the page loads. The text has no offset and is read in UTC, the time
  // zone that the configuration sets.
  await page.clock.install({ time: '2026-05-13T23:59:00' });
  await page.goto(HOME);
  await button(page, 'Day actions').tap();
  await button(sheet(page), 'Add Sessions').tap();
  const form = page.getByRole('dialog', { name: 'Add Session' });
  await form.getByLabel('Type').selectOption('Run');
  await form.getByLabel('Location').selectOption('Home');
  await form.getByLabel('Time Of Day').fill('11:05');
  await form.getByLabel('Planned Time').fill('00:45');
  await form.getByLabel('Main Set').fill('Easy');
  // Two minutes take the clock from 23:59 past midnight into May 14, while the form is still open.
  await page.clock.runFor(120_000);
  await button(form, 'Confirm').tap();
  // The address now names the 13th, its slashes encoded. Without it, the reload would open the new
  // today.
  await expect(page).toHaveURL(/minDate=05%2F13/);
  await page.reload();
  await expect(heading(page)).toHaveText('Wed May 13');
});
