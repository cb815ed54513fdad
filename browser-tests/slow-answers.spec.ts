/*
 * Holds chosen requests back in the browser while the test keeps clicking, and checks that page
 * and store still end up with what was entered. The usual course is to sign in, open a page, call
 * `hold` just before a save, act again while the answer is outstanding, and then call the returned
 * function. Where the waiting state itself is the subject, that function is dropped and the
 * requests wait until the test ends. Results are read from the page, or straight from the back
 * end's store.
 */
import type { Page } from '@playwright/test';
import { athleteOf } from '../backend/account/members.ts';
import { DANIEL, MARTA, TOM } from '../backend/account/people.ts';
import { wizard } from './coach-wizard.ts';
import { button, chooseInMenu, dialog, openSession, sessionsOn } from './day-page.ts';
import { edit, pick, PREFERENCES } from './preferences.ts';
import { expect, PHONE, test } from './test.ts';

// Tests of saves that run at the same time, and of a page that shows its former state until it has been read again.

/** Makes matching requests wait until the returned function is called. */
async function hold(page: Page, url: RegExp, method?: string): Promise<() => void> {
  // All matching requests wait for this one promise. A single call therefore releases those that
  // are waiting, and later ones pass at once, because the route stays in place but its promise is
  // already resolved.
  const { promise: held, resolve: letGo } = Promise.withResolvers<void>();
  await page.route(url, async (route) => {
    // Without a method, each request whose address matches waits. With 'POST', a GET to the same
    // address goes straight on, so pages can still read what they are about to save.
    if (!method || route.request().method() === method) await held;
    await route.continue();
  });
  return letGo;
}

test('a phone shows a page’s title while it loads, and the logo only if that takes long', async ({ page, signIn }) => {
  await page.setViewportSize(PHONE.viewport);
  await signIn(MARTA);
  // The returned function is not kept, so these requests stay open for the rest of the test.
  await hold(page, /weather/i);
  const browser = await page.context().newCDPSession(page);
  await browser.send('Animation.enable');
  // At rate 0 the animations stand still at their beginning, so the opacity of 0 can be checked
  // without racing against time. Setting the rate to 1 further down lets the logo fade in. The
  // command goes through a CDP session, which only Chromium offers.
  await browser.send('Animation.setPlaybackRate', { playbackRate: 0 });
  await page.goto('/training-intensities');
  const logo = page.locator('app-loading-overlay');
  await expect(logo).toHaveCSS('opacity', '0');
  await expect(page.getByRole('heading', { name: 'Training Intensities' })).toBeVisible();
  await expect(page.locator('app-footer')).toBeHidden();
  // A trial click makes all the checks of a real one, including whether something covers the
  // button, but does not press it. The page therefore stays open for the check of the logo.
  await button(page, 'Back').click({ trial: true });
  await browser.send('Animation.setPlaybackRate', { playbackRate: 1 });
  await expect(logo).toHaveCSS('opacity', '1');
});

test('new units and the training days saved right after both reach the athlete for whom they were chosen', async ({
  page,
  backend,
  signIn,
}) => {
  // Looks the athlete up in the store at each call, so the poll below can notice a save that
  // arrives later.
  const profileOf = ({ id }: typeof MARTA) => athleteOf(backend.context.store, id).profile;
  const toms = profileOf(TOM);
  await signIn(DANIEL, MARTA);
  await page.goto(PREFERENCES);
  // Both cards are opened, one after the other, before either is saved, so that the second save
  // can follow the first without waiting for it.
  const [user, training] = [await edit(page, 'User'), await edit(page, 'Training')];
  await button(user, 'Standard').click();
  await pick(training, /take off/, 'Friday');
  const answer = await hold(page, /member-preferences/, 'POST');
  await button(user, 'Save').click();
  await button(training, 'Save').click();
  // The coach leaves one athlete and enters another's account while both saves are still held.
  // Their answers then arrive under a different athlete, yet must change only the one for whom
  // they were entered.
  await button(page, 'Return to Coach Dashboard').click();
  await button(page.getByRole('row', { name: /Tom Whitaker/ }), 'Login as Athlete').click();
  await expect(page.getByRole('region', { name: 'May 14' })).toBeVisible();
  answer();
  // The day off belongs to the save that was clicked last. Once it is stored, the units of the
  // first save are expected to be there too, so the next check does not poll.
  await expect.poll(() => profileOf(MARTA).dayOff).toBe('fri');
  expect(profileOf(MARTA)).toMatchObject({ measurementSystem: 'standard', weight: 136.7 });
  expect(profileOf(TOM)).toEqual(toms);
});

test('a weight that is saved while new units are on their way closes its card', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto(PREFERENCES);
  const user = await edit(page, 'User');
  await button(user, 'Standard').click();
  const answer = await hold(page, /member-preferences/, 'POST');
  await button(user, 'Save').click();
  // Follows a link inside the application, because loading a new page would discard the one that
  // is waiting for its save.
  await page.getByRole('link', { name: 'Profile', exact: true }).click();
  const body = page.getByRole('form', { name: 'Athlete Profile' });
  await button(body, 'Edit').click();
  // This is typed before the change of units has been answered, so it counts as kilograms: 64 ×
  // 2.2046 is 141.1, which the card shows below as 141 lbs.
  await body.getByLabel('Weight', { exact: true }).fill('64');
  await button(body, 'Save').click();
  answer();
  await expect(button(body, 'Edit')).toBeVisible();
  await expect(body).toContainText('141 lbs');
});

test('a start time and the indoor switch right after it are both stored', async ({ page, backend, signIn }) => {
  // Reads the session anew at each call, as the poll below needs. The `!` relies on the seeded
  // store having a session on that day.
  const run = () => sessionsOn(backend.context.store, 14)[0]!;
  await signIn(MARTA);
  await openSession(page, run());
  // No method is given, so whatever either change sends to this address waits until `answer` is
  // called.
  const answer = await hold(page, /partialUpdate/);
  await chooseInMenu(page, /^Edit Start Time/);
  await page.getByRole('textbox', { name: 'Time', exact: true }).fill('07:15');
  await button(page, 'Save').click();
  await button(dialog(page, run().title), 'Close').click();
  await button(page, 'Indoor').click();
  answer();
  // The start is stored in minutes since midnight: 7 × 60 + 15 = 435.
  await expect.poll(() => run()).toMatchObject({ startMinute: 435, indoor: true });
  await expect(page.locator('app-session-title')).toContainText('7:15 am');
  await expect(button(page, 'Indoor')).toHaveAttribute('aria-pressed', 'true');
});

test('a completion begins with the start time that is being saved', async ({ page, backend, signIn }) => {
  const ride = sessionsOn(backend.context.store, 13).find(({ type }) => type === 'bike')!;
  await signIn(MARTA);
  await openSession(page, ride);
  // The save is never let through, so the form can only know 07:15 from the change that is still
  // pending.
  await hold(page, /partialUpdate/);
  await chooseInMenu(page, /^Edit Start Time/);
  await page.getByRole('textbox', { name: 'Time', exact: true }).fill('07:15');
  await button(page, 'Save').click();
  await button(dialog(page, ride.title), 'Manually Complete').click();
  await expect(dialog(page, 'Manually Complete').getByLabel(/Time/).first()).toHaveValue('07:15');
});

test('what was saved of a session stays on show while its day cannot be read', async ({ page, backend, signIn }) => {
  const ride = sessionsOn(backend.context.store, 13).find(({ type }) => type === 'bike')!;
  const title = page.locator('app-session-title');
  const planned = page.getByRole('group', { name: 'PLANNED' });
  const more = () => button(planned, 'More').click();
  const save = () => button(page.locator('app-coach-create-session'), 'Save').click();
  await signIn(DANIEL, MARTA);
  await openSession(page, ride);

  // Only the reading of the day fails. The save itself gets through, so the title and the planned
  // time must come from what was saved.
  await page.route(/dayDetails\?date/, (route) => route.abort());
  await more();
  await save();
  await expect(page.getByText('the schedule could not be loaded again')).toBeVisible();
  await expect(title).toContainText('1h 35m');
  await expect(planned).toContainText('1:35');

  // The member can continue even if an answer never comes.
  await page.unroute(/dayDetails\?date/);
  // These readings are never released. Completing the session, removing the completion and saving
  // in the wizard must all work without a fresh day.
  await hold(page, /dayDetails\?date/);
  await more();
  await save();
  // The second press adds five minutes to the 1h 35m of the first. A page that had fallen back to
  // its former state would show 1h 35m again.
  await expect(title).toContainText('1h 40m');
  await chooseInMenu(page, 'Manually Complete');
  const form = dialog(page, 'Manually Complete');
  await form.getByLabel('Warm Up').selectOption('Completed as Written');
  await form.getByLabel('Main Set').selectOption('100% of Intensity');
  await button(form, 'Manually Complete').click();
  await expect(form).toBeHidden();
  await expect(page.locator('app-daily-actuals')).toBeVisible();
  await chooseInMenu(page, 'Edit Session Details');
  await button(page, 'Remove Completion Data').click();
  await expect(page.locator('app-daily-planned')).toBeVisible();
  await chooseInMenu(page, 'Edit Session');
  await button(wizard(page), 'Next').click();
  await button(wizard(page), 'Save').click();
  await expect(page.getByText('Session updated successfully')).toBeVisible();
});

const PROFILE = '/user/user-profile/athlete-profile-settings';

// Each row gives the page, the name of the card, its field, the value that is sent first and the
// one typed while that save is held. Where `newer` equals the formerly stored value, a card that
// compares the field with its state before the save would wrongly find nothing left to save.
for (const [address, name, label, sent, newer] of [
  // In the first two, `newer` is the value that was stored before.
  [PREFERENCES, 'User Preferences', 'Humidity', '50', '45'],
  [PROFILE, 'Athlete Bio', 'My Racing Goals', 'Finish', 'Under 5 hours over the half distance'],
  [PROFILE, 'Athlete Profile', 'Weight', '64', '65'],
  [PROFILE, 'Training Information', 'Swim Age', '01/01/2000', '01/01/2001'],
  ['/user/user-profile/account-settings', 'User Information', 'Phone', '+49 761 42', '+49 761 43'],
  ['/coach/coachProfile', 'Contact', 'Phone', '+49 761 42', '+49 761 43'],
] as const)
  test(`the card "${name}" keeps what was typed in it during the save`, async ({ page, signIn }) => {
    await signIn(name === 'Contact' ? DANIEL : MARTA);
    await page.goto(address);
    const card = page.getByRole('form', { name });
    const field = card.getByRole('textbox', { name: label, exact: true });
    await button(card, 'Edit').click();
    await field.fill(sent);
    // Set up only after the card has loaded, and wide enough to match the save address of each
    // card in the table.
    const answer = await hold(page, /saveprofile|updatecontactinfo|member-preferences/);
    await button(card, 'Save').click();
    await field.fill(newer);
    answer();
    // An enabled Save button means that the first save is over and that the card has stayed open
    // for the newer value.
    await expect(button(card, 'Save')).toBeEnabled();
    await expect(field).toHaveValue(newer);
    // The route is still active but already released, so this save passes at once. The reload then
    // shows that the newer value was stored and not merely left in the field.
    await button(card, 'Save').click();
    await expect(button(card, 'Edit')).toBeVisible();
    await page.reload();
    await button(card, 'Edit').click();
    await expect(field).toHaveValue(newer);
  });
