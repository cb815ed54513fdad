/*
 * Plays through connecting and disconnecting training platforms in a real browser, with a mouse,
 * by touch, by keyboard and inside the phone application. Most tests sign a sample person in, open
 * the devices page, press a row's button, answer on the platform's page and then check the dialog
 * and the row. Some also read the backend's store, because a page can show a connection that was
 * not saved. Anything that prepares the store, localStorage or request handling has to come before
 * the page load or click that depends on it.
 */
import type { Page } from '@playwright/test';
import { athleteOf, updateProfile } from '../backend/account/members.ts';
import { JONAS, MARTA, NORA, type Person, TOM } from '../backend/account/people.ts';
import type { Backend } from '../backend/server.ts';
import { TEST_TIME } from '../backend/test-store.ts';
import { DAY_PAGE } from './addresses.ts';
import { button, chooseInMenu, dialog } from './day-page.ts';
import { connect, DEVICES, row } from './devices.ts';
import { moveDate } from './moved-date.ts';
import { provideShell } from './phone-shell.ts';
import { accessibilityFindings, expect, PHONE, refuseRequests, test } from './test.ts';

/**
 * Reads the store at once and does not retry, so a test first waits until the page shows the
 * outcome.
 */
const connected = ({ context }: Backend, { id }: Person) =>
  athleteOf(context.store, id).connections.map(({ vendor }) => vendor.name);
const grantedChips = (page: Page) => page.locator('app-garmin-chips .dot.is-good');

/**
 * Leaves the devices page, so a caller that goes on there has to open it again. The \s* allows for
 * line breaks between label and value, which a regular expression sees as they are.
 */
async function expectRunSource(page: Page, name: string): Promise<void> {
  await page.goto('/user/user-profile/preferences');
  const card = page.getByRole('group', { name: 'Run Data Preferences' });
  await expect(card).toContainText(new RegExp(`Primary Data Source\\s*${name}`));
}

test('Tom follows the reminder, connects Garmin, and sends a workout to it', async ({ page, signIn }) => {
  await signIn(TOM);
  // Without a stored counter the first reminder appears; with '1', as in the phone test below, the
  // second wording does. It is removed before the next page load, which brings up the reminder.
  await page.evaluate(() => localStorage.removeItem('deviceConnectReminderCounter'));
  await page.goto('/');
  await dialog(page, 'How are things going?').getByRole('link', { name: 'Connect your device' }).click();
  await expect(page.getByText('Please connect your training device or account.')).toBeVisible();
  await connect(page, 'Garmin');

  await button(dialog(page, 'Success'), 'OK').click();
  await expect(page).toHaveURL(DEVICES);
  await expect(row(page, 'Garmin')).toContainText(/Last Sync: 05\.13\.2026 \d\d:\d\d\s*Connected/);
  await expect(grantedChips(page)).toHaveCount(3);
  await expect(page.getByText('Please connect your training device or account.')).toHaveCount(0);

  await page.getByRole('link', { name: 'Korvid' }).first().click();
  await expect(page).toHaveURL(new RegExp(DAY_PAGE));
  await expect(page.getByRole('article')).toBeVisible();
  await expect(page.locator('app-connect-devices')).toHaveCount(0);
  await chooseInMenu(page, /Garmin/);
  await expect(dialog(page, 'SUCCESS')).toBeVisible();
});

test('a platform that is denied is not connected; every other is', async ({ page, signIn, backend }) => {
  // Triples the time limit, since nine trips to a platform's page run one after the other.
  test.slow();
  await signIn(TOM);
  await page.goto(DEVICES);
  await connect(page, 'Strava', 'Deny');
  await expect(dialog(page, 'Error')).toContainText('nothing was connected');
  await expect(page).toHaveURL(DEVICES);
  await button(page, 'Dismiss').click();
  expect(connected(backend, TOM)).toEqual([]);

  for (const name of ['Strava', 'COROS', 'Zwift', 'Polar', 'Wahoo', 'MapMyRide', 'Suunto', 'Fitbit']) {
    await connect(page, name);
    await dialog(page, 'Success').getByRole('button').click();
    await expect(row(page, name)).toContainText('Last Sync');
  }
  // Strava was tried twice but counts once, because the denied attempt left nothing behind. The
  // last row has already been seen as connected, so the store can be read without waiting.
  expect(connected(backend, TOM)).toHaveLength(8);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('Tom is reminded a second time, in other words', async ({ page, signIn, backend }) => {
    updateProfile(backend.context.store, TOM.id, { educationalTourCompleted: true });
    await signIn(TOM);
    await page.evaluate(() => localStorage.setItem('deviceConnectReminderCounter', '1'));
    await page.goto('/');
    await button(dialog(page, 'Friendly reminder...'), 'Remind me later').tap();
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });

  test('Marta makes Polar her run source, and disconnects it by two taps', async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto(DEVICES);
    await connect(page, 'Polar');
    // The label's text also proves the starting point: Garmin is the run source until this box is
    // checked.
    await page.getByLabel('Set as Run primary data source Garmin is currently your Run').check();
    expect(await accessibilityFindings(page)).toEqual([]);
    await button(page, 'Confirm').tap();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expectRunSource(page, 'Polar');

    await page.goto(DEVICES);
    // By touch there is no hovering, so the first tap brings up the Disconnect button and the
    // second presses it.
    await button(row(page, 'Polar'), 'Connected').tap();
    await button(row(page, 'Polar'), 'Disconnect').tap();
    await expect(page.getByRole('dialog')).toContainText('Are you sure you want to disconnect Polar?');
    await button(page, 'Confirm').tap();
    // Waiting for Connect to return makes sure that the disconnection is done before the next step
    // leaves the page. The run source then falls back from Polar to Garmin.
    await expect(button(row(page, 'Polar'), 'Connect')).toBeVisible();
    await expectRunSource(page, 'Garmin');
  });
});

test('a return that nobody began here is asked about, and a made-up code connects nothing', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(TOM);
  const link = `${DEVICES}?code=made-up&state=stravaAdd`;
  // Without a valid token, the hand-over page doesn't store `deviceExchange`, so the question appears here, too.
  const deviceExchange = JSON.stringify({ key: 'strava', state: 'stravaAdd', at: Date.now() });
  // URLSearchParams encodes the nested address, so its own ? and & stay part of targetUrl instead
  // of splitting the outer query.
  await page.goto(`/auth-redirect?${new URLSearchParams({ targetUrl: link, deviceExchange })}`);
  await button(dialog(page, 'Connect this account?'), 'Cancel').click();
  await expect(page).toHaveURL(DEVICES);

  // The same return, opened directly and this time agreed to. The code goes as far as the backend,
  // which refuses it, so the store still has no connection for Tom.
  await page.goto(link);
  await button(dialog(page, 'Connect this account?'), 'Confirm').click();
  await expect(dialog(page, 'Error')).toContainText('Strava could not be connected.');
  expect(connected(backend, TOM)).toEqual([]);
});

test('Jonas gets the missing permission by connecting again, with the keyboard', async ({ page, signIn }) => {
  await signIn(JONAS);
  await page.goto(DEVICES);
  await expect(grantedChips(page)).toHaveCount(2);
  // Focusing the group brings up its details, and Tab then moves to the control that Enter
  // presses. The order matters, as Tab starts from whatever has the focus.
  await page.getByRole('group', { name: 'Training' }).focus();
  await expect(page.getByText('Garmin-Dashboard')).toBeVisible();
  await page.keyboard.press('Tab');
  await page.keyboard.press('Enter');
  // Jonas sees the pages in German, which is why the connect helper also accepts Verbinden as the
  // button's name. It needs that button back in the Garmin row, so this confirmation comes first.
  await button(page, 'Bestätigen').click();
  await connect(page, 'Garmin');
  await expect(grantedChips(page)).toHaveCount(3);
});

test('a connection stays on show when it cannot be ended', async ({ page, signIn }) => {
  await signIn(MARTA);
  // Set up before the disconnection is requested, so that the request fails while the rest of the
  // page works.
  await refuseRequests(page, /device\/disconnect/);
  await page.goto(DEVICES);
  await button(row(page, 'Zwift'), 'Connected').hover();
  await button(row(page, 'Zwift'), 'Disconnect').click();
  await button(page, 'Confirm').click();
  await expect(page.getByRole('dialog')).toContainText('Not possible today.');
  // The dialog is still open here. A locator by class finds the row even if the page behind the
  // dialog is hidden from the accessibility tree, where one by role would find nothing.
  await expect(page.locator('.list-item', { hasText: 'Zwift' })).toContainText('Last Sync');
});

test('ROUVY is connected on its own page, and shows without a reload', async ({ page, signIn, backend }) => {
  await signIn(MARTA);
  await page.goto(DEVICES);
  await button(row(page, 'ROUVY'), 'Connect').click();
  // The wait starts before the click and is awaited after it; started later, it could miss the new
  // window.
  const opening = page.context().waitForEvent('page');
  await button(dialog(page, 'Connect to ROUVY'), 'Connect').click();
  const partner = await opening;
  await partner.getByLabel('Email').fill(MARTA.email);
  await partner.getByRole('textbox', { name: 'Password' }).fill(backend.context.demoPassword);
  await button(partner, 'Connect').click();
  await expect(partner.getByRole('heading')).toHaveText('ROUVY is connected');

  // Windows never lose the focus in a test, so the return to this one is simulated.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await button(page, 'Cancel').click();
  await expect(row(page, 'ROUVY')).toContainText('Connected');
});

// The number goes into the request and the return address, the name into the expected message.
// With as const, each pair keeps its own types instead of becoming an array of number or string.
for (const [id, name] of [
  [5, 'Garmin Health'],
  [8, 'Garmin Training'],
] as const) {
  test(`the result of connecting ${name} outlives the change of address`, async ({ page, signIn, backend }) => {
    await signIn(MARTA);
    // This function runs in the browser, with the page's own localStorage and origin. It can't see
    // the test's variables, so the id is handed over as an argument.
    const consentPage = await page.evaluate(async (vendorId) => {
      const headers = { authorization: `Bearer ${localStorage.getItem('accessToken')}` };
      const start = await (await fetch(`/athletesvcs/athlete/device/requestToken/${vendorId}`, { headers })).json();
      localStorage.setItem('unauthorizedTokenSecret', start.unauthorizedTokenSecret);
      const query = {
        oauth_callback: `${location.origin}/user/devices/${vendorId}`,
        oauth_token: start.unauthorizedToken,
      };
      // The address is returned rather than opened here, because leaving the page would end the
      // running evaluation.
      return `/athletesvcs/athlete/device/oauthConfirm?${new URLSearchParams(query)}`;
    }, id);
    await page.goto(consentPage);
    await button(page, 'Allow').click();
    await button(dialog(page, 'Connect this account?'), 'Confirm').click();
    // The return arrives at an address such as /user/devices/5, which changes to /user/devices.
    // The success dialog has to survive that change.
    await expect(page).toHaveURL(DEVICES);
    await expect(dialog(page, 'Success')).toContainText(`${name} is connected.`);
    expect(connected(backend, MARTA)).toHaveLength(3);
  });
}

test("a return of onboarding's goes there with its code", async ({ page, signIn }) => {
  await signIn(NORA);
  const arrival = page.waitForRequest(/\/onboard\/getting-started\?code=abc&state=polarAddOnboard$/);
  // The devices page passes this return on at once, so the test waits only for the navigation to
  // commit; waiting for the full load could be cut short by the next navigation. The request is
  // awaited from before that, and its pattern ends in $, so code and state must arrive unchanged.
  await page.goto(`${DEVICES}?code=abc&state=polarAddOnboard`, { waitUntil: 'commit' });
  await arrival;
  await expect(page.locator('lib-connect-a-device')).toBeVisible();
});

test('Tom says that he has no device', async ({ page, signIn }) => {
  await signIn(TOM);
  await page.goto(DEVICES);
  await button(page, 'I do not have a device').click();
  await expect(page).toHaveURL(new RegExp(DAY_PAGE));
  // Going back shows that the answer was kept: the rows are there, but the question is not asked
  // again.
  await page.goBack();
  await expect(row(page, 'Garmin')).toBeVisible();
  await expect(button(page, 'I do not have a device')).toHaveCount(0);
});

test.describe('in the phone application', () => {
  test.use({ application: 'mobile' });

  for (const name of ['Garmin', 'Fitbit']) {
    test(`${name} is connected in the in-app browser, whose closing starts the app again`, async ({
      page,
      signIn,
      browser,
    }) => {
      await provideShell(page);
      await signIn(TOM);
      await page.goto(DEVICES);
      await button(row(page, name), 'Connect').click();
      // The address appears some time after the click, hence the polling. The expressions are
      // strings because inApp is a global of the page, unknown to TypeScript here.
      await expect.poll(() => page.evaluate('inApp.url')).toBeTruthy();
      const handOver = await page.evaluate<string>('inApp.url');

      // The in-app browser has a storage of its own, and no phone shell.
      const inApp = await browser.newPage();
      // This page is made by hand rather than by a fixture, so its date is moved here, before it
      // loads an address.
      await moveDate(inApp, TEST_TIME);
      await provideShell(inApp, false);
      // Nobody signs in on this page, so the address alone has to carry what connects the platform
      // to Tom.
      await inApp.goto(handOver);
      await button(inApp, 'Allow').click();
      await expect(dialog(inApp, 'Success')).toContainText(`${name} is connected.`);

      // On iOS, the in-app browser opens no further windows, so all others are connected in this one.
      const closeMessage = () => dialog(inApp, 'Success').getByRole('button').click();
      await closeMessage();
      await connect(inApp, 'Polar');
      await closeMessage();
      await button(row(inApp, 'ROUVY'), 'Connect').click();
      await button(dialog(inApp, 'Connect to ROUVY'), 'Connect').click();
      // Unlike in the desktop test, no new window is awaited: ROUVY's page replaces the current
      // one.
      await expect(inApp.getByRole('heading')).toHaveText('Connect ROUVY');
      await inApp.close();

      // Here inApp is the shell's object inside the app's page, not the browser page closed above.
      // Closing that one doesn't reach the app, so the exit event is sent by hand.
      await page.evaluate("inApp.dispatchEvent(new Event('exit'))");
      await expect(page).toHaveURL(new RegExp(DAY_PAGE));
      await expect(page.getByRole('article')).toBeVisible();
      await expect(page.locator('app-connect-devices')).toHaveCount(0);
    });
  }
});

test('the rows come together, without one whose feature could not be asked for', async ({ page, signIn }) => {
  // The promise's executor runs at once and assigns answer, but the compiler can't tell, hence the
  // exclamation mark. Until answer is called, the request for this feature stays open.
  let answer!: () => void;
  const mayAnswer = new Promise<void>((resolve) => (answer = resolve));
  await page.route('**/feature-toggle/FULGAZ-CONNECTION', (route) => mayAnswer.then(() => route.abort()));
  await signIn(MARTA);
  await page.goto(DEVICES);
  await expect(page.locator('app-devices .skeleton')).toBeVisible();
  await expect(page.locator('app-devices li')).toHaveCount(0);

  answer();
  // The 14 rows are awaited first; before they appear, the check that FulGaz is absent would pass
  // on an empty list.
  await expect(page.locator('app-devices li')).toHaveCount(14);
  await expect(row(page, 'FulGaz')).toHaveCount(0);
});
