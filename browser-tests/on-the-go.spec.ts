/*
 * Checks the application on a phone: typing above the keyboard, lost connections, new versions and
 * turning the device. Missing code is simulated by answering script requests with 404, a stalled
 * save by a request that gets no answer, and the keyboard or a turn by a new viewport size. These
 * conditions are set only once the page is ready, and lifted before the step that should recover,
 * because reloading needs the same scripts.
 */
import { DANIEL, MARTA } from '../backend/account/people.ts';
import { DAY_PAGE, HOME } from './addresses.ts';
import { button, dialog, sessionHeading } from './day-page.ts';
import { expect, offerUpdate, PHONE, test } from './test.ts';
import { swipe } from './touch.ts';

test.use(PHONE);
// Runs before each test, so a test that signs in itself does so a second time, in place of this
// member.
test.beforeEach(({ signIn }) => signIn(MARTA));

test('above the phone’s keyboard, the line that is written and its button stay free', async ({ page }) => {
  await page.goto(DAY_PAGE);
  await button(page, 'Coach Communication').tap();
  const field = page.getByRole('main').getByRole('textbox').last();
  await field.tap();
  // Stands in for the open keyboard: the width stays, and the page loses height.
  await page.setViewportSize({ width: 390, height: 480 });
  // Nine new lines make the text tall enough to push the button out of sight, if the page allowed
  // it.
  for (let line = 0; line < 9; line++) await page.keyboard.press('Enter');
  await page.keyboard.type('Felt easy');
  // The footer menu is hidden while the member types. It must not reappear under the finger that taps "Add".
  const { x, y, width, height } = (await button(page, 'Add').boundingBox())!;
  expect(y + height).toBeLessThan(480);
  // Touches a bare point, the middle of the button. A tap through the locator would first scroll
  // to the button and wait until nothing covers it, and so could not show that it is free.
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await expect(page.getByRole('article').getByText('Felt easy')).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Main' })).toBeVisible();
});

test('without a network, a page says that it cannot be opened, and what was not read comes by itself', async ({
  page,
  context,
}) => {
  await page.goto(HOME);
  const session = page.locator('app-day-pager').getByRole('link').first();
  await expect(session).toBeVisible();
  await context.setOffline(true);
  await session.tap();
  const failed = dialog(page, 'This page could not be opened');
  // Without a network nothing can be loaded, and the present page stays.
  await button(failed, 'Load Anew').tap();
  // The dialog is still open after 'Load Anew', since that could not load anything.
  await button(failed, 'Cancel').tap();
  await swipe(page.getByRole('toolbar', { name: 'Week' }), 'left');
  await expect(button(page, 'Try Again')).toBeVisible();
  await context.setOffline(false);
  // Nobody taps 'Try Again': the week has to be read once the network is back.
  await expect(session).toBeVisible();

  // Simulates a new version of the application, which no longer has the page's file.
  await page.route('**/*.js', (route) => route.fulfill({ status: 404 }), { times: 1 });
  await session.tap();
  await button(failed, 'Load Anew').tap();
  // Loading anew leads to the page that was asked for, not back to the one where the tap was made.
  await expect(page).toHaveURL(new RegExp(DAY_PAGE));
  await expect(sessionHeading(page)).toBeVisible();
});

test('a menu whose code a new version has replaced offers to load the application anew', async ({ page, signIn }) => {
  await signIn(DANIEL, MARTA);
  await page.goto(HOME);
  const missing = dialog(page, 'This page could not be opened');
  for (const [name, opened] of [
    [/^You/, 'Settings'],
    ['Add Session', 'Add Session'],
  ] as const) {
    // The button must be there before scripts are refused, or the page itself might lack the code
    // to show it.
    await button(page, name).waitFor();
    await page.route('**/*.js', (route) => route.fulfill({ status: 404 }));
    await button(page, name).tap();
    await missing.waitFor();
    // Scripts must be available again before 'Load Anew', which otherwise would meet the same 404.
    await page.unrouteAll();
    await button(missing, 'Load Anew').tap();
    await expect(missing).toBeHidden();
    await button(page, name).tap();
    await expect(page.getByRole('dialog')).toContainText(opened);
    // Closes the dialog, so that the next round finds the page's buttons free.
    await page.keyboard.press('Escape');
  }
});

test('a new version waits for the text that is being written, and leaves the menu free', async ({ page }) => {
  await page.goto('/user/user-profile/athlete-profile-settings');
  const bio = page.getByRole('form', { name: 'Athlete Bio' });
  await button(bio, 'Edit').tap();
  const field = bio.getByRole('textbox').first();
  await field.fill('Six times up the hill');
  await offerUpdate(page);
  await button(page, 'Update App').tap();
  // The first answer keeps the page, and the text must survive it. Only 'Discard', further down,
  // may load the new version.
  await button(page, 'Keep Editing').tap();
  await expect(field).toHaveValue('Six times up the hill');

  // With the update on offer and the text unsaved, the menu must still open.
  await button(page, /^You/).tap();
  await page.getByRole('dialog').waitFor();
  await button(page, 'Update App').tap();
  await Promise.all([page.waitForEvent('load'), button(page, 'Discard').tap()]);
});

test('a save without an answer holds up a new version only until its author goes on', async ({ page }) => {
  await page.goto('/user/user-profile/athlete-profile-settings');
  const bio = page.getByRole('form', { name: 'Athlete Bio' });
  await button(bio, 'Edit').tap();
  await bio.getByRole('textbox').first().fill('Six times up the hill');
  // The save is neither answered nor refused, so the page cannot know whether the text has
  // arrived.
  await page.route('**/athletesvcs/**', () => undefined);
  await button(bio, 'Save').tap();
  await offerUpdate(page);
  const question = dialog(page, 'Confirm').filter({ hasText: 'may not have been saved yet' });
  for (const answer of ['Not Now', 'Load Anew']) {
    await button(page, 'Update App').tap();
    // For 'Not Now' this is false, and awaiting it returns at once. For 'Load Anew' the wait
    // begins before the tap, so a fast load is not missed.
    const load = answer === 'Load Anew' && page.waitForEvent('load');
    await button(question, answer).tap();
    await load;
  }
});

test('a turned phone keeps the day that was chosen, either way', async ({ page }) => {
  const [upright, lying] = [
    { width: 390, height: 844 },
    { width: 844, height: 390 },
  ];
  const heading = page.getByRole('heading', { level: 1 });
  await page.goto(HOME);
  await button(page, /^Sat/).tap();
  await expect(heading).toHaveText(/May 16/);
  await page.setViewportSize(lying);
  // Upper and lower case are ignored while the phone lies on its side. The upright heading is
  // matched exactly.
  await expect(heading).toHaveText(/May 16/i);
  await button(page, 'Next day').tap();
  await expect(heading).toHaveText(/May 17/i);
  // The slash of the day is encoded in the address, so 5/17 appears as 5%2F17.
  await expect(page).toHaveURL(/5%2F17/);
  await page.setViewportSize(upright);
  // The day was changed while lying, and must be kept on the way back as well.
  await expect(heading).toHaveText(/Sun May 17/);
});
