/*
 * Changes an athlete's weekly training preferences and checks three things: what the page shows,
 * which requests it sends, and which sessions the back end then holds for the week from May 18 to
 * May 24. The same settings are reached from the preferences page, from the schedule editor at its
 * own address, from the week page and on a phone. Dialogs hand their values back to the card or
 * dialog that opened them, and in most tests a later Save or Confirm sends them. `recordWrites`
 * collects the names of those requests, so it has to start before the edits it is meant to
 * witness.
 */
import type { Locator, Page } from '@playwright/test';
import { DANIEL, MARTA, SAM } from '../backend/account/people.ts';
import { sessionsBetween } from '../backend/schedule/sessions.ts';
import type { Backend } from '../backend/server.ts';
import { HOME } from './addresses.ts';
import { button, dialog, sessionsOn } from './day-page.ts';
import { card, edit, pick, PREFERENCES, recordWrites, weekday } from './preferences.ts';
import { accessibilityFindings, expect, installClock, PHONE, refuseRequests, test } from './test.ts';
import { swipe } from './touch.ts';

const EDITOR = '/season-planner/advance-schedule';

/**
 * Reads the store afresh at each call, so a count from before a save has to be kept by the caller.
 */
const nextWeek = ({ context }: Backend, sport: string) =>
  sessionsBetween(context.store, MARTA.id, '2026-05-18', '2026-05-24').filter(({ type }) => type === sport);
/**
 * The name of a slot begins with its sport and goes on with details. The `^` also keeps out the
 * handle beside it, "Move Swim, priority 1". The name goes into the pattern as it is, so it must
 * be free of special characters.
 */
const slot = (page: Page, day: string, name: string) =>
  weekday(page, day).getByRole('button', { name: new RegExp(`^${name}`) });
/**
 * The training card has two buttons of this name: the first leads to the number of sessions, the
 * last to the schedule. Callers pick one with `first` or `last`.
 */
const advanced = (within: Locator) => button(within, 'Advanced Settings');

/**
 * Gives the point in the coordinates of the viewport, as mouse and touch events need it. It holds
 * until something scrolls, and the target must be visible.
 */
async function middleOf(target: Locator) {
  const { x, y, width, height } = (await target.boundingBox())!;
  return { x: x + width / 2, y: y + height / 2 };
}

test('a coach moves the long ride and the day off, and the athlete has them next week', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(DANIEL, MARTA);
  await page.goto(PREFERENCES);
  const writes = recordWrites(page);
  const training = await edit(page, 'Training');
  await pick(training, 'Long Bike Session', 'Friday');
  await pick(training, /take off/, 'Friday');
  await button(training, 'Save').click();
  await expect(training.getByRole('alert')).toHaveText('Day Off and Long Bike cannot be on the same day.');
  await advanced(training).last().click();
  await button(dialog(page, 'Advanced Feature'), 'I Understand').click();
  // Neither the refused save nor the dialog has sent anything so far.
  expect(writes).toEqual([]);

  await pick(training, /take off/, 'Tuesday');
  await button(training, 'Save').click();
  await expect(button(training, 'Edit')).toBeVisible();
  // The two requests may go out in either order, so their names are sorted before the comparison.
  expect(writes.sort()).toEqual(['member-training-preferences', 'saveprofile']);
  // May 19 is the Tuesday of the next week, the new day off.
  expect(sessionsOn(backend.context.store, 19)).toEqual([]);

  await signIn(MARTA);
  await page.goto(PREFERENCES);
  // `training` was made while the coach was signed in. A locator looks its element up at each use,
  // so it also finds the athlete's card.
  await expect(training).toContainText('Long Bike Session: Friday');
  await advanced(await edit(page, 'Training'))
    .last()
    .click();
  await expect(slot(page, 'FRI', 'Bike')).toContainText('Long Session');
});

test('what the two dialogs hand back is dropped by Cancel and sent by Save', async ({ page, signIn, backend }) => {
  await signIn(MARTA);
  await page.goto(PREFERENCES);
  const writes = recordWrites(page);
  const training = card(page, 'Training');

  // Goes through both dialogs and confirms them, but leaves the card unsaved. It runs twice with
  // the same input, so that Cancel and Save can be compared.
  async function confirmBoth() {
    await advanced(await edit(page, 'Training'))
      .first()
      .click();
    await page.getByRole('slider', { name: 'Swim' }).fill('3');
    await button(page, 'I need fixed weekly sessions').click();
    const fixed = dialog(page, 'Fixed weekly sessions');
    await button(fixed.getByRole('group', { name: 'Run' }), 'Less').click();
    // One step down reaches the lowest number that is allowed. After the save the store holds two
    // runs for the week.
    await expect(button(fixed.getByRole('group', { name: 'Run' }), 'Less')).toBeDisabled();
    await button(fixed, 'I Understand').click();
    await expect(page.locator('.overall')).toContainText('8-10');
    await button(page, 'I Understand').click();

    await advanced(training).last().click();
    await slot(page, 'WED', 'Bike').click();
    await button(page, 'Indoor').click();
    await button(weekday(page, 'WED'), 'Confirm').click();
    await expect(dialog(page, /Advanced/).getByRole('status')).toHaveText(/^WEDNESDAY Priority 2 Bike updated\./);
    await button(page, 'Confirm').click();
  }

  await confirmBoth();
  await button(training, 'Cancel').click();
  await expect(training).toContainText('Swim: Standard');
  expect(writes).toEqual([]);
  // A save straight after Cancel sends just the two basic requests. Had the card kept the dialogs'
  // values, two more would follow.
  await button(await edit(page, 'Training'), 'Save').click();
  await expect(button(training, 'Edit')).toBeVisible();
  // `splice(0)` returns the names and empties the list, which goes on recording for the second
  // round.
  expect(writes.splice(0).sort()).toEqual(['member-training-preferences', 'saveprofile']);

  const swimsBefore = nextWeek(backend, 'swim').length;
  await confirmBoth();
  await button(training, 'Save').click();
  await expect(page.getByRole('dialog')).toContainText('being re-optimized');
  await expect(page.locator('app-training-preferences')).toContainText('Run: Fixed');
  // The first two names are the basic requests again. The rest isn't sorted, so the volume has to
  // be sent before the schedule.
  expect(writes.slice(2)).toEqual(['member-volume-preference', 'member-schedule-preference']);
  expect(nextWeek(backend, 'swim').length).toBeGreaterThan(swimsBefore);
  expect(nextWeek(backend, 'run')).toHaveLength(2);
  // A list with one entry also demands that no other bike session of that week is indoors. May 20
  // is the Wednesday that was edited.
  expect(nextWeek(backend, 'bike').filter(({ indoor }) => indoor)).toMatchObject([{ day: '2026-05-20' }]);
});

test('what could not be read is not saved, and a failed save keeps the edits', async ({ page, signIn }) => {
  await signIn(MARTA);
  // Covers the reading of two preferences as well as the saving of the profile, so the card opens
  // with gaps and its save fails too.
  await refuseRequests(page, /member-(volume|training)-preference|saveprofile/);
  await page.goto(PREFERENCES);
  await button(page.getByRole('dialog'), 'Close').first().click();
  const writes = recordWrites(page);
  const training = await edit(page, 'Training');
  await expect(button(training, 'Try Again')).toHaveCount(2);
  await pick(training, /take off/, 'Thursday');
  await button(training, 'Save').click();
  await expect(page.getByRole('dialog')).toContainText('Not possible today.');
  await page.keyboard.press('Escape');
  await expect(training.getByRole('combobox', { name: /take off/ })).toHaveText('Thursday');
  await expect(button(training, 'Save')).toBeEnabled();
  // The save didn't try to send the preferences that couldn't be read, as that could overwrite
  // them with values nobody chose.
  expect(writes).toEqual(['saveprofile']);
});

test('a locked strength row leads to the perks', async ({ page, signIn }) => {
  await signIn(SAM);
  await page.goto(PREFERENCES);
  await button(page, 'Unlock Strength Sessions Perk').click();
  await expect(page).toHaveURL('/perks');
});

test('a slot moves by mouse and by keys, but not to a day that refuses it', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto(EDITOR);
  const message = page.getByRole('main').getByRole('status');
  // Passes over the given days in turn and lets go on the last. The steps in between give the page
  // pointer moves over the days on the way.
  async function drag(from: Locator, ...days: string[]) {
    await from.hover();
    await page.mouse.down();
    for (const day of days) {
      const { x, y } = await middleOf(weekday(page, day));
      await page.mouse.move(x, y, { steps: 4 });
    }
    await page.mouse.up();
  }

  // Thursday refuses the swim, as the week's other swim is on Friday. Tuesday, on the pointer's way, would accept it.
  await drag(slot(page, 'WED', 'Swim'), 'TUE', 'THU');
  await expect(slot(page, 'WED', 'Swim')).toBeVisible();
  await drag(slot(page, 'WED', 'Swim'), 'TUE', 'MON');
  await expect(page.getByRole('alert')).toHaveText(/^Monday is your day off/);
  await expect(slot(page, 'WED', 'Swim')).toBeVisible();
  // The status reports successful moves, so it must have stayed empty through both refusals.
  await expect(message).toBeEmpty();

  await button(page, 'Move Swim, priority 1').focus();
  // Enter picks the swim up and Enter puts it down. The second ArrowUp points at Monday, the day
  // off, and the swim still lands on Tuesday.
  for (const key of ['Enter', 'ArrowUp', 'ArrowUp', 'Enter']) await page.keyboard.press(key);
  await expect(message).toHaveText(/^TUESDAY Priority 1 Swim updated/);
  // The slot is now listed under another day. The focus must follow it there, or a keyboard user
  // would lose the place.
  await expect(button(weekday(page, 'TUE'), 'Move Swim, priority 1')).toBeFocused();
  expect(await accessibilityFindings(page)).toEqual([]);

  await button(page, 'Discard Changes').click();
  await expect(slot(page, 'WED', 'Swim')).toBeVisible();
  await expect(button(page, 'Save All Changes')).toBeHidden();
  await button(page.getByRole('main'), 'Close').click();
  await expect(page).toHaveURL(/weekly-summary/);
});

test('the week page opens the dialogs, and shows what they have saved', async ({ page, signIn }) => {
  // Has to come before the page loads, so that its timers run on the clock that is moved forward
  // below.
  await installClock({ page });
  await signIn(MARTA);
  await page.goto('/season-planner/training-phase/weekly-summary?minDate=05/18/2026&weeks=1');
  const strength = page.locator('main .session.strength');
  await expect(strength.first()).toBeVisible();
  await button(page, 'Weekly Preferences').click();
  await button(page.getByRole('dialog'), 'Schedule').click();
  await page.getByRole('switch', { name: 'STRENGTH SESSIONS' }).uncheck();

  // Escape cancels the move, and leaves the editor open.
  await button(page, 'Advanced Schedule Customization').click();
  await button(page, 'Move Swim, priority 1').focus();
  for (const key of ['Enter', 'ArrowUp', 'Escape']) await page.keyboard.press(key);
  await expect(slot(page, 'WED', 'Swim')).toBeVisible();
  await button(dialog(page, /Advanced/), 'Close').click();

  await button(page, 'Confirm').click();
  await expect(page.getByText('following calendar week')).toBeVisible();
  // The week behind the dialog changes without a reload.
  await expect(strength).toHaveCount(0);
  // The message closes by itself within this time. Moving the clock saves the test the real wait.
  await page.clock.fastForward(15_000);
  await expect(page.getByRole('dialog')).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(PHONE);
  test.beforeEach(({ signIn }) => signIn(MARTA));

  test('a swim is held, dragged to another day and given a time, and shows there next week', async ({
    page,
    backend,
  }) => {
    await page.goto(HOME);
    await button(page, 'Weekly Preferences').tap();
    await button(page, 'Schedule').tap();
    await button(page, 'Advanced Schedule Customization').tap();

    // A quick swipe that begins on a slot must scroll the list and not pick the slot up. The
    // hidden save button confirms that nothing has moved.
    await swipe(slot(page, 'THU', 'Run'), 'up', 60);
    await expect.poll(() => page.locator('.weekdays').evaluate((list) => list.scrollTop)).toBeGreaterThan(0);
    await expect(button(page, 'Save All Changes')).toBeHidden();
    await page.reload();

    const finger = await page.context().newCDPSession(page);
    // Both points are measured after the reload and before the touch, since the scrolling above
    // would have made them wrong.
    const [from, to] = [await middleOf(slot(page, 'WED', 'Swim')), await middleOf(weekday(page, 'TUE'))];
    await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [from] });
    // The length of the press is what this tests.
    await page.waitForTimeout(400);
    // A small move of 20 pixels comes first and then the jump to Tuesday, so the drag is under way
    // before it reaches its target.
    for (const point of [{ ...from, y: from.y - 20 }, to])
      await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: [point] });
    // The mark shows that Tuesday accepts the swim. Lifting the finger sooner could end the drag
    // before the page has caught up.
    await expect(weekday(page, 'TUE').locator('.landing')).toBeVisible();
    await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });

    await slot(page, 'TUE', 'Swim').tap();
    const picker = dialog(page, 'Edit Start Time');
    await button(page, /^Edit Start Time/).tap();
    await button(picker, /^AM/).tap();
    // There is no minute 75, so the picker closes and the time stays at 06:30 AM. The tap on "AM",
    // which switches to PM, is dropped along with it. The second round, with 06:45 and the same
    // tap, ends at 06:45 PM.
    await picker.getByRole('textbox').fill('06:75');
    await button(picker, 'Save').tap();
    await expect(picker).toBeHidden();
    await expect(button(page, /^Edit Start Time/)).toContainText('06:30 AM');
    await button(page, /^Edit Start Time/).tap();
    await picker.getByRole('textbox').fill('06:45');
    await button(picker, /^AM/).tap();
    await button(picker, 'Save').tap();
    await button(page, 'Confirm').tap();
    await expect(slot(page, 'TUE', 'Swim')).toContainText(/Indoor\s+06:45 PM/);
    await button(page, 'Save All Changes').tap();

    await expect(page).toHaveURL(/single-day/);
    await expect(page.getByRole('dialog')).toContainText('following calendar week');
    expect(nextWeek(backend, 'swim')[0]).toMatchObject({ day: '2026-05-19', indoor: true });
    await page.goto(`${HOME}?minDate=05/19/2026`);
    // The pager also holds days that are not on show, marked `inert`. They are left out, so that a
    // session of a neighbouring day can't satisfy the check.
    await expect(page.locator('app-day-pager .track > :not([inert])')).toContainText('6:45 pm');
  });

  test('the week on show follows a save, and a failed one is not announced', async ({ page }) => {
    await page.goto(`${HOME}?minDate=05/19/2026`);
    const sessions = page.locator('app-day-pager .track > :not([inert]) .session');
    await expect(sessions).toHaveCount(1);
    await button(page, 'Weekly Preferences').tap();
    await button(page, 'Sessions').tap();
    await page.getByRole('slider', { name: 'Swim' }).fill('3');
    await refuseRequests(page, /member-volume-preference/);
    await button(page, 'Save').tap();
    await expect(page.getByText('Not possible today.')).toBeVisible();
    // Something that hasn't appeared yet counts as hidden too, so this check makes sense only
    // after the error is on show.
    await expect(page.getByText('being re-optimized')).toBeHidden();
    await page.keyboard.press('Escape');
    await page.unrouteAll();
    // The slider isn't touched again: the dialog has kept the 3 through the failed save.
    await button(page, 'Save').tap();
    await expect(page.getByText('being re-optimized')).toBeVisible();
    await page.keyboard.press('Escape');

    await button(page, 'Schedule').tap();
    // The third swim brings a second session to Tuesday, May 19, and the rows show it without a
    // reload. Making Tuesday the day off then empties the same day.
    await expect(sessions).toHaveCount(2);
    await pick(dialog(page, 'Schedule'), /WHICH DAY/, 'Tuesday');
    await button(page, 'Confirm').tap();
    await expect(page.getByText('following calendar week')).toBeVisible();
    await expect(sessions).toHaveCount(0);
  });
});
