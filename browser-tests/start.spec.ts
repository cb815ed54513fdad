/*
 * Starts the application under conditions that could stop it or lead it elsewhere, such as missing
 * consent, unfinished onboarding, blocked storage, texts that cannot be fetched or no network.
 * Each test brings about its condition through the sign-in, local storage, the window's size or a
 * request route, and does so before the page load that it checks. Two groups at the end change a
 * test option for all their tests: one allows service workers, the other selects the phone
 * application.
 */
import { accounts, athleteOf } from '../backend/account/members.ts';
import { DANIEL, LUCIA, MARTA, NORA, PRIYA } from '../backend/account/people.ts';
import { QUIET_PAGE } from './addresses.ts';
import { expect, PHONE, refuseRequests, test } from './test.ts';

test('a member who has not consented can only agree, and may try again after a failure', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(PRIYA);
  await page.goto(QUIET_PAGE);
  const consent = page.getByRole('dialog', { name: 'Consent to Transfer Data' });
  await consent.waitFor();
  // Neither Escape nor a click near the corner may close the dialog. That it is still open shows
  // when its button is pressed below.
  await page.keyboard.press('Escape');
  await page.mouse.click(5, 5);

  // The refusal opens a second dialog, and the Escape that follows closes only that one. The route
  // must be gone before the next attempt, or that would fail as well.
  await refuseRequests(page, '**/member/security');
  await consent.getByRole('button', { name: 'I Agree' }).click();
  await expect(page.getByRole('dialog', { name: 'Oops! Something Went Wrong' })).toContainText('Not possible today.');
  await page.keyboard.press('Escape');
  await page.unrouteAll();

  await consent.getByRole('button', { name: 'I Agree' }).click();
  await expect(page).toHaveURL(/daily-workout/);
  await expect(consent).toBeHidden();
  expect(backend.context.store.get(accounts, PRIYA.id)?.euConsentAgreed).toBe(1);
});

test('a coach is not asked to consent in an athlete’s name', async ({ page, signIn }) => {
  // The coach acts for the same member who was asked to consent in the test above.
  await signIn(DANIEL, PRIYA);
  // Waits for the network to fall quiet, and then for the heading, because a check that no dialog
  // exists would also pass on a page that has not finished starting.
  await page.goto(QUIET_PAGE, { waitUntil: 'networkidle' });
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a member who is new on a phone is told how to install the application', async ({ page, signIn, backend }) => {
  await page.setViewportSize(PHONE.viewport);
  await signIn(LUCIA);
  await page.goto('/user/devices');
  const hint = page.locator('app-install-popup .notice');
  // A ratio of 1 requires the whole notice to lie on the screen, whereas a plain visibility check
  // would also accept one that has to be scrolled to.
  await expect(hint).toBeInViewport({ ratio: 1 });

  await hint.getByRole('button').click();
  await expect(hint).toBeHidden();
  expect(athleteOf(backend.context.store, LUCIA.id).profile.downloadMessageDismissed).toBe(true);
});

test('unfinished onboarding leads to the checklist of the screen’s width', async ({ page, signIn }) => {
  await signIn(NORA);
  await page.goto(QUIET_PAGE);
  await expect(page).toHaveURL('/onboard/getting-started');
  // The size is changed before the page is loaded again, so the second address comes from a fresh
  // start at the narrow width.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto(QUIET_PAGE);
  await expect(page).toHaveURL('/onboard/landing-page');
});

test('a start without texts says so, and can be tried again', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.route('**/i18n/en.json*', (route) => route.abort());
  await page.goto(QUIET_PAGE);
  await expect(page.getByRole('alert')).toContainText('check your connection');
  // The route has to go first, or the new attempt would be aborted like the first one.
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
});

test('a browser that blocks site data is asked to allow it', async ({ page }) => {
  // An init script runs before the page's own scripts. The getter throws as soon as `localStorage`
  // is touched, as a browser does when site data is blocked, so not even a read succeeds.
  await page.addInitScript(() =>
    Object.defineProperty(window, 'localStorage', {
      get: () => {
        throw new DOMException('Access is denied.', 'SecurityError');
      },
    }),
  );
  await page.goto('/login');
  await expect(page.getByRole('alert')).toContainText('allow site data');
});

test('a damaged profile signs the member out', async ({ page, signIn }) => {
  await signIn(MARTA);
  // The text breaks off after the colon, so parsing it as JSON throws.
  await page.evaluate(() => localStorage.setItem('athleteProfile', '{"athleteId":'));
  await page.goto(QUIET_PAGE);
  await expect(page).toHaveURL('/login');
  // A missing token shows that the member is really signed out, and not just sent to the login
  // page.
  expect(await page.evaluate(() => localStorage.getItem('accessToken'))).toBeNull();
});

for (const [width, read, address] of [
  [1400, 'dayDetails', '/'],
  [390, 'multi-week-schedule', '/'],
  [390, 'multi-week-schedule', '/index.html'],
] as const) {
  test(`at ${width} pixels, ${address} reads today’s workout once, before its page is built`, async ({
    page,
    signIn,
  }) => {
    await page.setViewportSize({ width, height: 850 });
    await signIn(MARTA);
    const requests: string[] = [];
    // Listens before the page is opened, so that the first request to the services is recorded
    // too. Other requests, such as scripts and pictures, are left out.
    page.on('request', (request) => request.url().includes('/athletesvcs/') && requests.push(request.url()));
    await page.goto(address);
    await page.getByText('Threshold Swim').first().waitFor();
    // Holds only if exactly one address contains `read` and it is the first service request of
    // all. A second reading would make the list longer, and an earlier request of another kind
    // would take the place of `requests[0]`.
    expect(requests.filter((url) => url.includes(read))).toEqual([requests[0]]);
  });
}

test('English stands in for a language whose texts cannot be fetched', async ({ page, signIn }) => {
  await signIn(MARTA);
  // The language is stored as JSON, hence the quotation marks inside the string.
  await page.evaluate(() => localStorage.setItem('korvid.language', '"de"'));
  await page.route('**/i18n/de.json', (route) => route.abort());
  // The wait begins before the page is opened, or the request could slip past. Awaiting it later
  // proves that the other language was tried before English appeared.
  const asked = page.waitForRequest('**/i18n/de.json');
  await page.goto('/');
  await asked;
  await expect(page.getByRole('button', { name: 'Next day' })).toBeVisible();
});

test.describe('the web application', () => {
  test.use({ serviceWorkers: 'allow' });

  test('starts from its worker without a network', async ({ page, context }) => {
    await page.goto('/pages/privacy-policy');
    // A page has a controller only once the worker has taken it over. Without one, the reload
    // below would have nothing to answer it.
    await page.waitForFunction(() => navigator.serviceWorker.controller);
    // The worker answers its first request once it has all files.
    await page.evaluate(() => fetch('/manifest.webmanifest'));
    await context.setOffline(true);
    await page.reload();
    await expect(page.getByRole('heading', { level: 1 })).toBeVisible();
  });

  for (const [member, address] of [
    [MARTA, '/'],
    [DANIEL, '/coach/coachAthletes'],
  ] as const) {
    test(`looks for a new version of itself whenever a phone reads the data of ${address}`, async ({
      page,
      signIn,
    }) => {
      await page.setViewportSize(PHONE.viewport);
      await signIn(member);
      // Starts listening when it is called, so it stands first in each `Promise.all`, ahead of the
      // action that causes the message.
      const check = () => page.waitForEvent('console', (message) => message.text() === 'Checking for Update');
      await Promise.all([check(), page.goto(address)]);
      // The focus event makes the open page read its data again, without a new page load.
      await Promise.all([check(), page.evaluate(() => dispatchEvent(new Event('focus')))]);
    });
  }
});

test.describe('the phone application', () => {
  test.use({ application: 'mobile' });

  test('waits for the device, hides the splash screen and opens links through the shell', async ({
    page,
    baseURL,
    signIn,
  }) => {
    // Stands in for the script of the phone shell. It notes each call in `window.calls`, in order,
    // so that the test can compare the whole sequence; an opened link is noted as its target, a
    // space and its address.
    const shell = `window.calls = [];
      window.cordova = { InAppBrowser: { open: (url, target, options) => void calls.push(target + ' ' + url + (options ?? '')) } };
      navigator.splashscreen = { hide: () => calls.push('splash hidden') };`;
    await page.route('**/cordova.js', (route) => route.fulfill({ contentType: 'text/javascript', body: shell }));
    await signIn(PRIYA);
    await page.goto(QUIET_PAGE, { waitUntil: 'networkidle' });
    // The page is idle by now and still shows nothing, because the device has not reported that it
    // is ready.
    await expect(page.locator('main')).toHaveCount(0);

    await page.evaluate(() => document.dispatchEvent(new Event('deviceready')));
    await page.getByRole('dialog').getByRole('link', { name: 'Terms of Use' }).click();
    expect(await page.evaluate('calls')).toEqual(['splash hidden', `_system ${baseURL}/pages/terms-and-conditions`]);

    // The phone shell only has a file for the start page, so no other path can be loaded.
    const isStartPage = (url: string) => new URL(url).pathname === '/';
    // Playwright asks the latest route first. `fallback` passes a request on to the earlier route
    // for `cordova.js`, which `continue` would skip.
    await page.route('**', (route, request) =>
      request.isNavigationRequest() && !isStartPage(request.url()) ? route.fulfill({ status: 404 }) : route.fallback(),
    );
    await page.evaluate(() => {
      history.pushState(null, '', '/coach-athlete-login');
      // `pushState` fires no event of its own, so the router learns of the new address only
      // through this one.
      dispatchEvent(new PopStateEvent('popstate'));
    });
    await page.waitForEvent('load');
    // The load has produced a new document, which has to be told again that the device is ready.
    await page.evaluate(() => document.dispatchEvent(new Event('deviceready')));
    await expect(page.getByText('You are still signed in as')).toBeVisible();
    await expect(page).toHaveURL('/coach-athlete-login');
    // The page has replaced the first history entry of the former load.
    expect(await page.evaluate(() => navigation.entries().findIndex(({ url }) => url === location.href))).toBe(1);
  });
});
