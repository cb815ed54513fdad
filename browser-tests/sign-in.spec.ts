/*
 * Follows members in and out of the app: by password, by mailed link, by a link that hands over a
 * token, and across several tabs. Most checks compare three things: the address reached, what the
 * page shows, and what is left in local storage. The back end runs within reach of the tests, so
 * they issue and revoke tokens directly and read the mails it sent. An action in one tab is often
 * checked in another, which has to follow without being touched.
 */
import type { Page } from '@playwright/test';
import { DANIEL, INES, JONAS, MARTA, NORA, type Person, SAM, TOM, UMA } from '../backend/account/people.ts';
import { type Backend, DEFAULT_DEMO_PASSWORD } from '../backend/server.ts';
import { issueToken, revokeTokens } from '../backend/sign-in/tokens.ts';
import { TEST_TIME } from '../backend/test-store.ts';
import { DAY_PAGE, QUIET_PAGE, WEEK_LIST, WEEK_PAGE } from './addresses.ts';
import { moveDate } from './moved-date.ts';
import { accessibilityFindings, expect, test } from './test.ts';

/**
 * Returns right after the click, without waiting for an answer, because some callers expect a
 * failure. The caller has to wait for the address or the message it expects.
 */
async function logIn(page: Page, { email }: Person, password = DEFAULT_DEMO_PASSWORD): Promise<void> {
  await page.getByRole('textbox', { name: 'Email' }).fill(email);
  await page.getByRole('textbox', { name: 'Password' }).fill(password);
  await page.getByRole('button', { name: 'Login' }).click();
}

/**
 * Copies the local storage of the page's origin into a plain object. A key that isn't set is
 * missing from the copy, so reading it gives `undefined`.
 */
const stored = (page: Page) => page.evaluate<Record<string, string>>('({ ...localStorage })');
/**
 * Takes the newest mail and cuts its first link out, up to the next white space. It throws if no
 * mail was sent or the mail has no link, so wait until the page confirms the sending.
 */
const mailedLink = ({ mails }: Backend) => /http\S+/.exec(mails.at(-1)!.text)![0];
/**
 * `URLSearchParams` encodes the values, so a value that is already encoded arrives encoded twice.
 */
const handOver = (query: Record<string, string>) => `/auth-redirect?${new URLSearchParams(query)}`;

test('an athlete mistypes, gets the page asked for, and stays signed in until the session expires', async ({
  page,
  backend,
}) => {
  await page.goto(`${QUIET_PAGE}?from=mail`);
  const field = page.getByRole('textbox', { name: 'Email' });
  await field.waitFor();
  // The place of the field is kept to show that the error message doesn't push the form around
  // under the member's hands.
  const place = await field.boundingBox();
  await logIn(page, MARTA, 'Wrong-1234');
  await expect(page.getByRole('alert')).toContainText('you may have forgotten your password.');
  expect(await field.boundingBox()).toEqual(place);

  // The route ends after one request, so this login fails on the connection and the next one gets
  // through.
  await page.route('**/user/login', (route) => route.abort(), { times: 1 });
  await logIn(page, MARTA);
  await expect(page.getByRole('alert')).toHaveText('Something went wrong. Please try again later.');

  await logIn(page, MARTA);
  await expect(page).toHaveURL(`${QUIET_PAGE}?from=mail`);
  await page.reload({ waitUntil: 'networkidle' });
  await expect(page).toHaveURL(`${QUIET_PAGE}?from=mail`);
  expect(JSON.stringify(await stored(page))).not.toContain(DEFAULT_DEMO_PASSWORD);

  // The token in the browser stays, but the back end no longer accepts it. The reload therefore
  // ends at the login page with the expiry message, and the address asked for must survive that
  // detour.
  revokeTokens(backend.context.store, MARTA.id);
  await page.reload();
  // Look only in the login page: before it opens, the page's own failed requests show their errors for a moment.
  await expect(page.locator('app-login').getByRole('alert')).toHaveText('Session Expired. Please Login Again.');
  await logIn(page, MARTA);
  await expect(page).toHaveURL(`${QUIET_PAGE}?from=mail`);

  // Marta asked for this page, so the next member isn't sent to it. Let its requests end first: one that is refused
  // would sign her out before the page is loaded again.
  await page.reload({ waitUntil: 'networkidle' });
  revokeTokens(backend.context.store, MARTA.id);
  await page.reload();
  await expect(page).toHaveURL(/isSessionExpired/);
  // The step back removes the expiry note from the address. Sam must then land on the day page,
  // not on the page Marta had asked for.
  await page.goBack();
  await expect(page).toHaveURL('/login');
  await logIn(page, SAM);
  // Compares the path alone, so whatever query the page adds doesn't matter.
  await expect(page).toHaveURL((url) => url.pathname === DAY_PAGE);
});

// The first three rows choose no day, so the page follows the date: left on 13 May, it shows 18
// May after the move. In the last row Friday 15 May was chosen, and the list returns to the week
// of that day, which begins on Monday 11 May.
for (const [address, chosen, noted, shown] of [
  ['/', undefined, '"presentDay":"2026-05-13"', /May 18/i],
  [WEEK_PAGE, undefined, '"presentDay":"2026-05-13"', /May 18/i],
  [WEEK_LIST, undefined, '"presentDay":"2026-05-13"', /May 18/i],
  [WEEK_LIST, 'Fri 15, May 2026', '"day":"2026-05-15"', /May 11/i],
] as const)
  test(`who signs in again after days finds ${shown} on ${address}`, async ({ page, signIn, backend: { context } }) => {
    const content = page.getByRole('main');
    await signIn(MARTA);
    await page.goto(address);
    await expect(content).toContainText(/May 13/i);
    if (chosen) await page.getByRole('button', { name: chosen }).click();
    // The reload must not come before the day is noted in the history entry, as the page would
    // then have nothing to return to. Hence the polling.
    await expect.poll(() => page.evaluate(() => JSON.stringify(history.state))).toContain(noted);
    revokeTokens(context.store, MARTA.id);
    await page.reload();
    await expect(page).toHaveURL(/login/);
    // The date moves while nobody is signed in, and the reload makes the login page start under
    // the new date.
    await moveDate(page, '2026-05-18T09:00:00');
    await page.reload();
    await logIn(page, MARTA);
    await expect(content).toContainText(shown);
  });

test('each member lands on their own first page, and finds nothing of the one before', async ({ page }) => {
  const firstPages = [
    [INES, '/coach/coachAthletes'],
    [NORA, '/onboard/getting-started'],
    [JONAS, DAY_PAGE],
  ] as const;
  for (const [member, firstPage] of firstPages) {
    await page.goto('/login');
    await page.getByRole('button', { name: 'Login' }).waitFor();
    // Ines and Nora request another page first, but get their own first page. The next member isn't sent there either.
    if (member !== JONAS) await page.goto(QUIET_PAGE);
    await logIn(page, member);
    await expect(page).toHaveURL((url) => url.pathname === firstPage);
    await expect(page.locator('html')).toHaveAttribute('lang', member === JONAS ? 'de' : 'en');
    // Every pass searches the storage for the two other addresses. With Nora signed in, those are
    // the addresses of Ines and Jonas.
    const others = [INES, NORA, JONAS].filter((other) => other !== member);
    expect(JSON.stringify(await stored(page))).not.toMatch(new RegExp(others.map(({ email }) => email).join('|')));
  }
});

test('Enter signs in, however soon it follows the last letter', async ({ page }) => {
  await page.goto('/login');
  await page.getByRole('textbox', { name: 'Email' }).fill(MARTA.email);
  await page.getByRole('textbox', { name: 'Password' }).focus();
  // The key presses are started together, in order, without waiting for one another. Enter thus
  // follows the last letter before the page has had time to settle.
  await Promise.all([...DEFAULT_DEMO_PASSWORD, 'Enter'].map((key) => page.keyboard.press(key)));
  await expect(page).toHaveURL((url) => url.pathname === DAY_PAGE);
});

test('a password manager that submits a form by itself leaves no password in the address', async ({ page, signIn }) => {
  // `form.submit()` fires no submit event, so the page's own handler can't step in. The browser
  // would send the form itself and, with the default method, write named fields into the address.
  const submit = () => page.locator('form').evaluate((form: HTMLFormElement) => form.submit());
  for (const path of ['/login', '/onboard/sign-up', '/user/user-profile/account-settings/change-password']) {
    if (path.startsWith('/user')) await signIn(MARTA);
    await page.goto(path);
    const password = page.locator('[type=password]').first();
    await password.fill(DEFAULT_DEMO_PASSWORD);
    await submit();
    // The value still being there shows that the page wasn't loaded anew.
    await expect(password).toHaveValue(DEFAULT_DEMO_PASSWORD);
    await expect(page).toHaveURL(path);
  }
});

test('signing out leaves nothing on the device, and one step back leaves, in every tab', async ({ page, context }) => {
  const before = page.url();
  await page.goto('/login');
  await logIn(page, MARTA);
  await expect(page).toHaveURL((url) => url.pathname === DAY_PAGE);
  const other = await context.newPage();
  // Next day must lead to the 14th in both tabs, so the second tab needs the date of the test as
  // well.
  await moveDate(other, TEST_TIME);
  // Gives each tab several history entries within the app. One step back after signing out must
  // skip them all.
  for (const tab of [page, other]) {
    await tab.goto(QUIET_PAGE);
    await tab.getByRole('link', { name: 'Korvid' }).click();
    await tab.getByRole('button', { name: 'Next day' }).click();
    await expect(tab).toHaveURL(/14/);
  }
  await page.getByRole('button', { name: 'Profile menu' }).click();
  await page.getByText('Logout').click();
  // Logout was clicked in the first tab, and the second must reach the login page by itself.
  for (const tab of [page, other]) await expect(tab).toHaveURL('/login');
  expect(await stored(page)).toEqual({});

  for (const tab of [page, other]) {
    await tab.getByRole('button', { name: 'Login' }).waitFor();
    // Waits just until the step back has taken place, not until the page there has loaded. The
    // address expected is the one the first tab had before the test opened anything.
    await tab.goBack({ waitUntil: 'commit' });
    await expect(tab).toHaveURL(before);
  }

  await page.goForward();
  await logIn(page, MARTA);
  await expect(page).toHaveURL((url) => url.pathname === DAY_PAGE);
});

test('a step back onto the login or the sign-up page leads on, and opening one signs out', async ({ page }) => {
  await page.goto('/sign-up');
  // The three links put the sign-up, login and password pages into the history, so that there is
  // something to step back onto.
  for (const name of [/Log In/, /Forgot/, /Login/]) await page.getByRole('link', { name }).click();
  await logIn(page, MARTA);
  await expect(page).toHaveURL((url) => url.pathname === DAY_PAGE);
  await page.goto(QUIET_PAGE);

  // One step jumps back over three entries at once, the other goes back by one. They are functions
  // so that the second starts after the first has been checked.
  const steps = [() => page.evaluate(() => history.go(-3)), () => page.goBack({ waitUntil: 'commit' })];
  for (const stepBack of steps) {
    await stepBack();
    await expect(page).toHaveURL((url) => url.pathname === DAY_PAGE);
    await expect(page.getByRole('button', { name: 'Profile menu' })).toBeVisible();
  }
  // Opening the login page by its address differs from stepping back onto it: this signs the
  // member out and empties the storage.
  await page.goto('/login');
  await page.getByRole('button', { name: 'Login' }).waitFor();
  expect(await stored(page)).toEqual({});
});

test('signing out takes the member off the screen even when the login page’s code cannot be fetched', async ({
  page,
  signIn,
}) => {
  await signIn(MARTA);
  await page.goto(QUIET_PAGE);
  await page.getByRole('button', { name: 'Profile menu' }).click();
  await page.getByText('Logout').waitFor();
  // Scripts are blocked after the page and its menu have loaded, so what fails is the code fetched
  // on signing out. The member's name must go even so.
  await page.route('**/*.js', (route) => route.abort());
  await page.getByText('Logout').click();
  await expect(page).toHaveURL('/login');
  await expect(page.getByText(MARTA.lastName)).toHaveCount(0);
});

test('a second tab does not go on showing a member who has left', async ({ page, context, signIn, backend }) => {
  await signIn(MARTA);
  await page.goto(QUIET_PAGE);
  // The menu is left open on purpose: when the other tab changes the member, this dialog must
  // close too.
  await page.getByRole('button', { name: 'Profile menu' }).click();

  const other = await context.newPage();
  // The hand-over page leads on by itself, so waiting for its load event could be cut short by the
  // next navigation. `commit` returns as soon as the first answer arrives.
  await other.goto(handOver({ accesstoken: issueToken(backend.context, SAM.id) }), { waitUntil: 'commit' });
  await expect(page).toHaveURL((url) => url.pathname === DAY_PAGE);
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await other.getByRole('button', { name: 'Profile menu' }).click();
  await other.getByText('Logout').click();
  await expect(page).toHaveURL('/login');
});

test('a login page that waits goes on once somebody has signed in on another tab', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(MARTA);
  await page.goto(QUIET_PAGE);
  const other = await context.newPage();
  await other.goto(QUIET_PAGE);
  await page.getByRole('button', { name: 'Profile menu' }).click();
  await page.getByText('Logout').click();
  for (const tab of [page, other]) await tab.getByRole('button', { name: 'Login' }).waitFor();

  await logIn(other, MARTA);
  for (const tab of [page, other]) {
    await expect(tab).toHaveURL((url) => url.pathname === DAY_PAGE);
    await expect(tab.getByRole('button', { name: 'Profile menu' })).toBeVisible();
  }
});

test('an unverified member has the link sent again, confirms and signs in', async ({ page, backend }) => {
  await page.goto('/onboard/login');
  await logIn(page, UMA);
  await page.getByRole('button', { name: 'Resend verification link' }).click();
  await expect(page.getByRole('alert')).toContainText('Link sent');

  // The first link fails once on the connection, which brings up the button to send another.
  // `mailedLink` is called again afterwards to get the newer mail.
  await page.route('**/confirmemail', (route) => route.abort(), { times: 1 });
  await page.goto(mailedLink(backend));
  await page.getByRole('button', { name: 'Resend Verification Email' }).click();
  await expect(page.getByText('Sent!')).toBeVisible();

  await page.goto(mailedLink(backend));
  await expect(page.getByRole('heading', { name: 'Email Verified!' })).toBeVisible();
  // Loading the link a second time must still report success, although the address has already
  // been confirmed.
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Email Verified!' })).toBeVisible();
  await page.getByRole('link', { name: 'Login' }).click();
  await logIn(page, UMA);
  await expect(page).toHaveURL('/onboard/getting-started');
});

test('a member who forgot the password gets a new one', async ({ page, backend }) => {
  await page.goto('/forgot-password');
  await page.getByRole('textbox', { name: 'Email Address' }).fill(DANIEL.email);
  await page.getByRole('button', { name: 'Submit' }).click();
  await expect(page.getByRole('alert')).toContainText('We’ve sent a password reset request.');

  await page.goto(mailedLink(backend));
  const password = page.getByLabel('New password');
  await password.fill('Brand-new-1');
  await page.getByRole('button', { name: 'Show password' }).click();
  await expect(password).toHaveAttribute('type', 'text');
  expect(await accessibilityFindings(page)).toEqual([]);
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByRole('link', { name: 'Login' }).click();
  await logIn(page, DANIEL, 'Brand-new-1');
  await expect(page).toHaveURL('/coach');
});

test('a forged link neither replaces the member nor leads to another site', async ({ page, signIn }) => {
  await signIn(MARTA);
  const { accessToken } = await stored(page);
  // Asks for two things at once: to act as Tom, and to go on to another site.
  const forged = { CoachRunAs: String(TOM.id), targetUrl: 'https://elsewhere.example/' };

  for (const link of [
    handOver({ ...forged, accesstoken: 'forged' }),
    `/coach-athlete-login?athleteId=${TOM.id}&accessToken=forged`,
  ]) {
    await page.goto(link);
    await expect(page.getByText('You are still signed in as Marta Rieger.')).toBeVisible();
    // The page must drop the query with the token from the address:
    // `/coach-athlete-login?athleteId=…` becomes `/coach-athlete-login`.
    await expect(page).toHaveURL(link.split('?')[0]!);
  }

  // Without a token the link isn't refused with a message. Marta goes to her own day page, and
  // neither the target nor the coach entries take effect.
  await page.goto(handOver(forged), { waitUntil: 'commit' });
  await expect(page).toHaveURL((url) => url.pathname === DAY_PAGE);
  await page.locator('main').waitFor();
  const after = await stored(page);
  expect([after['accessToken'], after['isCoachAccess'], after['CoachRunAs']]).toEqual([
    accessToken,
    undefined,
    undefined,
  ]);
});

test('links take a coach into an athlete and back, and hand over to another member', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(DANIEL);
  const { coachAccessToken } = await stored(page);
  await page.goto(`/coach-athlete-login?athleteId=${TOM.id}&accessToken=${coachAccessToken}`);
  await expect(page).toHaveURL(
    (url) => url.pathname.endsWith('/daily-workout') && url.searchParams.get('day') === '5/13/2026',
  );
  const acting = await stored(page);
  // While the coach acts for Tom, his own token stays under `coachAccessToken`, unchanged.
  // `accessToken` is what the next link hands over.
  expect(acting).toMatchObject({ coachAccessToken, isCoachAccess: 'true', CoachRunAs: String(TOM.id) });

  await page.goto(handOver({ accesstoken: acting['accessToken']!, targetUrl: 'coach/coachAthletes' }), {
    waitUntil: 'commit',
  });
  await expect(page).toHaveURL('/coach/coachAthletes');

  const accesstoken = issueToken(backend.context, SAM.id);
  // The target is encoded here and again in `handOver`: `?` becomes `%3F` and then `%253F`. The
  // page must still arrive at the plain address with `?a=1`.
  await page.goto(handOver({ accesstoken, targetUrl: encodeURIComponent(`${QUIET_PAGE}?a=1`), appshellflag: 'true' }), {
    waitUntil: 'commit',
  });
  await expect(page).toHaveURL(`${QUIET_PAGE}?a=1`);
  await page.locator('main').waitFor();
  const handedOver = await stored(page);
  expect(handedOver).toMatchObject({ accessToken: accesstoken, isFromAppShell: 'true' });
  // The coach's token must not outlast the change to Sam, or the new session would keep a way into
  // the coach's account.
  expect(handedOver).not.toHaveProperty('coachAccessToken');
});

test('a handed-over coach leaves to the login page, or is told to close the app’s window', async ({
  page,
  backend,
}) => {
  const accesstoken = issueToken(backend.context, TOM.id, DANIEL.id);
  const link = { accesstoken, CoachRunAs: String(TOM.id), coachLastPage: 'coach', targetUrl: QUIET_PAGE };
  const leave = page.getByRole('button', { name: 'Return to Coach Dashboard' });

  await page.goto(handOver({ ...link, appshellflag: 'true' }), { waitUntil: 'commit' });
  await leave.click();
  await expect(page.getByRole('dialog')).toContainText('Close this window to return to the app.');

  // Clears what the first hand-over stored, including the flag for the app's window. Otherwise the
  // second link, which has no flag, could still be treated as opened from the app.
  await page.evaluate(() => localStorage.clear());
  await page.goto(handOver(link), { waitUntil: 'commit' });
  await leave.click();
  await expect(page).toHaveURL('/login');
});

test('the help desk’s sign-on passes the login page and ends at the back end', async ({ page, context }) => {
  await page.goto('/athletesvcs/zendesk/sso?return_to=a:/b&locale=1');
  await logIn(page, MARTA);
  await expect(page.getByText(`You are signed in as ${MARTA.email}`)).toBeVisible();
  // `a:/b` comes back encoded twice: `:` turns into `%3A` and then `%253A`, `/` into `%2F` and
  // then `%252F`.
  await expect(page).toHaveURL('/athletesvcs/zendesk/sso?return_to=a%253A%252Fb&locale=1');
  expect(await context.cookies()).toEqual([]);
});
