/*
 * Drives the preferences page in a real browser and checks the outcome on the page, in the
 * requests it sends and, for exports, in the downloaded file. A test signs in, opens the page,
 * puts a card into edit mode and works through the returned locator. Failures come from
 * refuseRequests with a URL pattern and last until that pattern is unrouted, so the order of
 * refusing, loading and unrouting decides whether reading or saving fails. Reloads separate what
 * was stored from what the page merely still holds.
 */
import type { Locator, Page } from '@playwright/test';
import { readFile } from 'node:fs/promises';
import { MARTA, TOM } from '../backend/account/people.ts';
import { button, chooseInMenu, dialog, openSession, sessionsOn } from './day-page.ts';
import { card, edit, pick, PREFERENCES, recordWrites } from './preferences.ts';
import { accessibilityFindings, expect, PHONE, refuseRequests, test } from './test.ts';

const sport = (page: Page, name: string) => page.getByRole('group', { name: `${name} Data Preferences` });

test('added minutes are warned of, and lengthen the exported file', async ({ page, signIn, backend }) => {
  const ride = sessionsOn(backend.context.store, 13).find(({ type }) => type === 'bike')!;
  // Exports the session from the open dialog and adds up the Duration attributes of the file. With
  // Duration="600" and Duration="300" the result is 900. A file without such attributes gives 0.
  async function exportedSeconds() {
    // The wait is started before the click and awaited after it, because a download that began
    // earlier would be missed.
    const download = page.waitForEvent('download');
    await button(page.getByRole('dialog'), 'Export Session').click();
    const file = await readFile(await (await download).path(), 'utf8');
    return [...file.matchAll(/ Duration="(\d+)"/g)].reduce((sum, [, seconds]) => sum + Number(seconds), 0);
  }
  await signIn(MARTA);
  await openSession(page, ride);
  await chooseInMenu(page, /Download/);
  await button(page, /zwo/i).click();
  // Measured before the preferences change, as the baseline for the comparison at the end of the
  // test.
  const before = await exportedSeconds();

  await page.goto(PREFERENCES);
  // Recording starts after the page has opened, so the list holds what the steps below send.
  const writes = recordWrites(page);
  const [data, bike] = [await edit(page, 'Data'), sport(page, 'Bike')];
  await button(bike, 'Heart Rate').click();
  await button(bike, '.zwo').click();
  await button(bike, 'Variable').click();
  await expect(button(bike, 'Power')).toHaveAttribute('aria-pressed', 'true');
  await button(bike.getByRole('group', { name: 'Before Warm Up' }), '0').click();
  // A fraction of a minute is refused: 1.5 disables Save, and the whole number 5 enables it again.
  await bike.getByRole('spinbutton').fill('1.5');
  await expect(button(data, 'Save')).toBeDisabled();
  await bike.getByRole('spinbutton').fill('5');
  await button(data, 'Save').click();
  // Cancelling the warning must leave the card in edit mode with nothing sent, which is why Save
  // can be pressed a second time below.
  await button(dialog(page, 'Advanced Feature'), 'Cancel').click();
  expect(writes).toEqual([]);
  await button(data, 'Save').click();
  await button(page, 'I understand').click();
  await expect(bike.locator('.chip')).toHaveText(['Export .zwo', 'Export Power', 'Prepend 5 mins']);
  // The chips are awaited first, so the save has gone through when the list is read. The filter
  // ignores writes with other names.
  expect(writes.filter((what) => what === 'workout-preferences')).toHaveLength(3);

  await openSession(page, ride);
  await chooseInMenu(page, /Download/);
  await expect(button(page, /zwo/i)).toHaveAttribute('aria-pressed', 'true');
  // Five prepended minutes are 5 × 60 = 300 seconds on top of the baseline.
  expect(await exportedSeconds()).toBe(before + 300);
});

test('one discipline that fails costs the others nothing', async ({ page, signIn }) => {
  await signIn(MARTA);
  // Refused before the page opens, so the bike preferences already fail to load. This pattern
  // stays in force to the end of the test.
  await refuseRequests(page, /workout-preferences\/\d+\/bike/);
  await page.goto(PREFERENCES);
  const writes = recordWrites(page);
  const data = await edit(page, 'Data');
  await expect(button(sport(page, 'Bike'), 'Try Again')).toBeVisible();
  await pick(data, 'Pool Size', '50 Meters');
  await pick(sport(page, 'Run'), 'Primary Data Source', 'Zwift');
  await button(page.getByRole('group', { name: 'Run Intensity Metric' }), 'Power').click();
  await sport(page, 'Run').getByRole('switch', { name: 'Auto-send to Wahoo' }).check();
  // Added after the run preferences have loaded, so it is their save that fails and not their
  // reading.
  await refuseRequests(page, /workout-preferences\/\d+\/run/);
  await button(data, 'Save').click();
  await expect(page.getByRole('dialog')).toContainText('Unable to save workout export preferences.');
  await page.keyboard.press('Escape');
  await expect(button(data, 'Save')).toBeEnabled();

  // Lifts the refusal for running alone; the one for cycling remains, and the save must succeed
  // all the same.
  await page.unroute(/workout-preferences\/\d+\/run/);
  // Empties the array in place, because the request listener keeps pushing to this same object.
  // What the failed attempt sent is thereby left out of the check.
  writes.length = 0;
  await button(data, 'Save').click();
  await expect(button(data, 'Edit')).toBeVisible();
  const [record, source] = ['workout-preferences', 'member-device-preferences'];
  // The first three writes must come in exactly this order. The two after them are sorted before
  // comparing, and "member-device-preferences" sorts before "workout-preferences".
  expect(writes.slice(0, 3)).toEqual([record, 'member-preferences', source]);
  // The two requests about swimming are sent together, in any order.
  expect(writes.slice(3).toSorted()).toEqual([source, record]);
  // The reload drops the page's own state, so the values below have to come from what was stored.
  await page.reload();
  await expect(sport(page, 'Swim')).toContainText('50 Meters');
  await expect(sport(page, 'Run')).toContainText(/Run Intensity Metric\s*Power.*Primary Data Source\s*Zwift/s);
  await expect(sport(page, 'Run').getByRole('switch', { name: 'Auto-send to Wahoo' })).toBeChecked();
  expect(await accessibilityFindings(page)).toEqual([]);
});

test('metric values come back as they were typed, and one card does not undo another', async ({ page, signIn }) => {
  await signIn(TOM);
  await page.goto(PREFERENCES);
  // Both cards are open at the same time. User is saved first and Notification second, so the
  // later save would show if it wrote back old user values.
  const [mail, user] = [await edit(page, 'Notification'), await edit(page, 'User')];
  await mail.getByRole('switch').check();
  await mail.getByRole('textbox').fill('12:00');
  await button(user, 'Metric').click();
  await button(user, 'International').click();
  await user.getByLabel('Temperature').fill('50');
  await expect(user.getByText('temperature must be in between -18 and 49')).toBeVisible();
  await expect(button(user, 'Save')).toBeDisabled();
  // A decimal comma is accepted, and the saved card shows the value with a point: 21,5 becomes
  // 21.5.
  await user.getByLabel('Temperature').fill('21,5');
  await user.getByLabel('Bike').fill('80,5');
  await button(user, 'Save').click();
  await expect(button(user, 'Edit')).toBeVisible();
  await expect(user).toContainText('Temperature 21.5 C');
  await button(mail, 'Save').click();
  await expect(page.getByText('Successfully Saved Notification Preferences')).toBeVisible();

  await page.reload();
  // The s flag lets the dots run across line breaks, so one pattern can check the values and their
  // order in the card.
  await expect(user).toContainText(/International.*Metric.*Temperature 21.5 C.*Bike 80.5/s);
  await expect(mail).toContainText('12:00 AM');
  await button(await edit(page, 'User'), 'Standard').click();
  // Switching the units converts the open value: 21.5 × 9 / 5 + 32 = 70.7. The Cancel that follows
  // must bring back 21.5 C, not a value converted twice.
  await expect(user.getByLabel('Temperature')).toHaveValue('70.7');
  await button(user, 'Cancel').click();
  await expect(user).toContainText('Temperature 21.5 C');
});

test('a card goes back to a former value after a failure, and stays open for what was typed during the save', async ({
  page,
  signIn,
}) => {
  await signIn(MARTA);
  await page.goto(PREFERENCES);
  const user = await edit(page, 'User');
  const humidity = user.getByLabel('Humidity');
  await expect(humidity).toHaveValue('45');
  await humidity.fill('33');
  await refuseRequests(page, /member-preferences/);
  await button(user, 'Save').click();
  await button(page, 'DISMISS').click();
  await page.unroute(/member-preferences/);

  // Back to the value from before the failed save. If the card took the refused 33 for stored, or
  // 45 for unchanged after 33 had been stored, the final check could go wrong.
  await humidity.fill('45');
  const { promise: held, resolve: answer } = Promise.withResolvers<void>();
  // Holds the request until answer is called, which keeps the save unfinished for as long as the
  // test needs.
  await page.route(/tavrin-score-preferences/, (route) => held.then(() => route.continue()));
  const scores = page.waitForRequest(/tavrin-score-preferences/);
  await button(user, 'Save').click();
  // Typing may start only once the request is under way; otherwise 77 could still become part of
  // this save.
  await scores;
  await humidity.fill('77');
  answer();
  // Save is enabled again because 77 was typed after the values were sent. The card must neither
  // close nor overwrite it.
  await expect(button(user, 'Save')).toBeEnabled();
  await expect(humidity).toHaveValue('77');
  // Cancel falls back to the 45 that was just saved, neither to the refused 33 nor to the unsaved
  // 77.
  await button(user, 'Cancel').click();
  await expect(user).toContainText('Humidity 45 %');
  await page.reload();
  await expect(user).toContainText('Humidity 45 %');
});

test('user preferences that could not be read cannot be edited', async ({ page, signIn }) => {
  await signIn(TOM);
  // Set before the page opens, so that the first read fails. Edit has to stay disabled then, since
  // there are no values to start from.
  await refuseRequests(page, /member-preferences\/\d+/);
  await page.goto(PREFERENCES);
  const user = card(page, 'User');
  await expect(button(user, 'Try Again')).toBeVisible();
  await expect(button(user, 'Edit')).toBeDisabled();
  await page.unrouteAll();
  await button(user, 'Try Again').click();
  await expect(button(user, 'Edit')).toBeEnabled();
});

test('the copied calendar link serves the plan without a sign-in', async ({ page, context, signIn, request }) => {
  // Reading the clipboard from the page needs a permission of its own, besides the one for
  // writing.
  await context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await signIn(MARTA);
  await page.goto(PREFERENCES);
  await expect(button(card(page, 'Training'), 'Edit')).toBeEnabled();
  await button(page, /Google Calendar/).click();
  // Playwright's request fixture does not share cookies with the page, so the feed has to answer
  // without the member's session.
  const feed = await request.get(await page.evaluate(() => navigator.clipboard.readText()));
  expect(await feed.text()).toContain('Threshold Intervals');
});

test.describe('at a zoom of 400 %', () => {
  // A window of 1280 × 1024 at 400 % leaves 1280 / 4 = 320 by 1024 / 4 = 256 CSS pixels.
  test.use({ viewport: { width: 320, height: 256 } });

  test('no bar covers the control that has the focus', async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto(PREFERENCES);
    const training = await edit(page, 'Training');
    // Top and bottom are measured from the edge of the viewport, so they can be compared between
    // elements however far the page has scrolled. An element that is not visible has no box.
    const edgesOf = async (element: Locator) => {
      const { y, height } = (await element.boundingBox())!;
      return { top: y, bottom: y + height };
    };
    await button(training, 'Save').focus();
    // Both directions are walked, because a control scrolled into view from below can end under
    // the footer menu and one from above under the card's header. The focus has to stay inside the
    // card, where the locator looks for it.
    for (const key of [...Array<string>(18).fill('Tab'), ...Array<string>(16).fill('Shift+Tab')]) {
      await page.keyboard.press(key);
      const control = await edgesOf(training.locator(':focus'));
      expect(control.top).toBeGreaterThanOrEqual((await edgesOf(training.locator('header'))).bottom);
      expect(control.bottom).toBeLessThanOrEqual((await edgesOf(page.locator('.footer-menu'))).top);
    }
  });
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('the menu of metrics stays at Power for a trainer file', async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto(PREFERENCES);
    await edit(page, 'Data');
    await pick(sport(page, 'Run'), 'Default Export File Format', '.erg');
    await pick(sport(page, 'Run'), 'Intensity Metric for .erg Files', 'Pace');
    // Pace was picked for .erg a step earlier, yet the menu must still read Power.
    await expect(sport(page, 'Run').getByRole('combobox', { name: /^Intensity/ })).toHaveText('Power');
  });
});
