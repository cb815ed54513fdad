/*
 * Drives the frame around the pages in a browser: side bar, narrow and phone menus, dialogs, tour,
 * focus, language and logging out. The tests sign a person in before the first page load, act on
 * controls found by role and accessible name, and then check the address, the page or
 * localStorage. Several are generated from tables of window widths, people and paths, because the
 * width decides which form of the menu is on show. Two tests also read the backend's store, to
 * prove that a change was really kept and not just displayed.
 */
import type { Page } from '@playwright/test';
import { athleteProfileOf } from '../backend/account/members.ts';
import { DANIEL, JONAS, MARTA, NORA, type Person, SAM, TOM } from '../backend/account/people.ts';
import { DAY_PAGE, HOME, QUIET_PAGE, WEEK_PAGE } from './addresses.ts';
import { advanceNora } from './checklist.ts';
import { accessibilityFindings, expect, noteMoves, PHONE, refuseRequests, test } from './test.ts';
import { swipe } from './touch.ts';

/**
 * The same name fits the side bar and the phone's menu, so tests of different widths share this
 * locator. It is the English name: in the German frame the navigation is called Hauptmenü and this
 * finds nothing.
 */
const mainMenu = (page: Page) => page.getByRole('navigation', { name: 'Main' });
/**
 * The callback runs in the browser and cannot see the test's variables, so the key is handed over
 * as an argument. A key that is absent gives null, which the logout tests rely on.
 */
const stored = (page: Page, key: string) => page.evaluate((name) => localStorage.getItem(name), key);

/** Presses the buttons and links with these names, one after the other. */
async function press(page: Page, ...names: (string | RegExp)[]): Promise<void> {
  // The order matters: a later name may belong to a control that appears once an earlier one has
  // been pressed, and the click waits for it.
  for (const name of names) {
    // A string matches as a part of the name, regardless of case, so callers pass an anchored
    // pattern where that would be too loose. If several controls match, the one that comes last in
    // the document is clicked.
    await page.getByRole('button', { name }).or(page.getByRole('link', { name })).last().click();
  }
}

test('the side bar leads on by pointer and keyboard, and keeps the form that the member chose', async ({
  page,
  signIn,
}) => {
  await signIn(MARTA);
  // Set before the first load, so that requests for this address are refused from the start. The
  // wide form that is expected after the reload must therefore be kept without the help of this
  // endpoint.
  await refuseRequests(page, '**/user/profile');
  await page.goto(QUIET_PAGE);
  const menu = mainMenu(page);

  await menu.getByRole('button', { name: 'Train' }).hover();
  await menu.getByRole('link', { name: 'Intensities' }).click();
  await expect(page).toHaveURL('/training-intensities');

  await menu.getByRole('button', { name: 'Metrics' }).press('Enter');
  // Tab has to wait for the links. Pressed too early, it would move the focus to whatever follows
  // the button at that moment.
  await menu.getByRole('link', { name: 'Fitness' }).waitFor();
  await page.keyboard.press('Tab');
  await expect(menu.getByRole('link', { name: 'Fitness' })).toBeFocused();
  await page.keyboard.press('Escape');
  // One check for two effects of Escape: the menu is closed, and the focus is back on the button
  // that opened it and not lost with the link.
  await expect(menu.getByRole('button', { name: 'Metrics', expanded: false })).toBeFocused();

  await menu.getByRole('button', { name: 'Expand the side bar' }).click();
  await page.setViewportSize({ width: 1200, height: 300 });
  // The wheel turns where the pointer rests, which is still the place of the last click, on the
  // side bar's own button.
  await page.mouse.wheel(0, 200);
  await page.reload();
  // This is the width of the expanded form. It is measured after the reload, so the choice must
  // have outlived the page.
  await expect(menu).toHaveCSS('width', '300px');
  await expect(menu.getByRole('link', { name: 'Intensities' })).toHaveAttribute('aria-current', 'page');
  await expect(menu).toContainText('Marta Rieger');
});

for (const width of [390, 800, 1700]) {
  test(`nothing moves while the frame loads at ${width} pixels`, async ({ page, signIn }) => {
    await page.setViewportSize({ width, height: 900 });
    await signIn(TOM);
    // The recording has to be installed before the page is opened, or moves during the first
    // moments of loading would be missed.
    await noteMoves(page);
    // Waiting for the network to fall quiet gives late answers the time to arrive, so that a shift
    // they cause is on record before the check.
    await page.goto(QUIET_PAGE, { waitUntil: 'networkidle' });
    await expect(mainMenu(page)).toBeVisible();
    // The expression is a string because the name moved exists in the page and not in this test's
    // scope.
    expect(await page.evaluate('moved')).toEqual([]);
  });
}

// Each row has a person, a page, the button that opens something, and a button that is visible
// once it has opened. The opener's code must be one that the page loads on demand, or the blocked
// scripts below would have no effect.
for (const [name, member, path, opener, opened] of [
  ['the notes’ bell', MARTA, QUIET_PAGE, /^Notifications/, 'Mark All As Read'],
  ['a row of the coach’s inbox', DANIEL, '/coach', /Completed Long Run/, 'Open Workout Details'],
] as const)
  test(`${name} offers to load the application anew when a new version has replaced its code`, async ({
    page,
    signIn,
  }) => {
    await signIn(member);
    await page.goto(path);
    // Within this test the name press stands for the opener's locator and hides the helper
    // function above.
    const press = page.getByRole('button', { name: opener }).first();
    const missing = page.getByRole('dialog', { name: 'This page could not be opened' });
    // The page has to be ready before the scripts are blocked, since from then on requests for
    // them are answered with 404, as for files that a new version has replaced.
    await press.waitFor();
    await page.route('**/*.js', (route) => route.fulfill({ status: 404 }));
    for (const answer of ['Cancel', 'Load Anew']) {
      await press.click();
      await missing.waitFor();
      // A second press after Cancel must bring the message back once, without stacking another
      // dialog on it.
      await expect(page.getByRole('dialog')).toHaveCount(1);
      // The block stays through Cancel, so that the second press fails like the first. It is
      // lifted just before the reload, which needs the scripts to start the application.
      if (answer === 'Load Anew') await page.unrouteAll();
      await missing.getByRole('button', { name: answer }).click();
      await expect(missing).toBeHidden();
    }
    // The locator is resolved again after the reload, so the same press now reaches the new page
    // and has to open what it promised.
    await press.click();
    await expect(page.getByRole('button', { name: opened })).toBeVisible();
  });

test('the frame speaks the language of the profile, and counts the seed’s notes', async ({ page, signIn }) => {
  await signIn(JONAS);
  await page.goto(QUIET_PAGE);
  await expect(page.getByRole('navigation', { name: 'Hauptmenü' })).toContainText('Diagnostik');
  await expect(page).toHaveTitle('Rangliste – Korvid');
  // The pattern asks for some number before the word, not for a certain one, so notes can be added
  // to the seed without breaking the test.
  await expect(page.getByRole('button', { name: /^Mitteilungen \d+ ungelesen/ })).toBeVisible();
});

test('another page takes the keyboard’s focus and names itself, another day does not', async ({ page, signIn }) => {
  // With a second person, the first one is a coach who acts for that athlete. That is why the page
  // names below carry the athlete's name.
  await signIn(DANIEL, TOM);
  await page.goto(QUIET_PAGE);
  const main = page.getByRole('main');
  await mainMenu(page).getByRole('button', { name: 'Train' }).press('Enter');
  await mainMenu(page).getByRole('link', { name: 'Calendar' }).press('Enter');
  // After a change of page by keyboard the focus belongs on the main region, whose accessible name
  // then tells a screen reader where the user has arrived.
  await expect(main).toBeFocused();
  await expect(main).toHaveAccessibleName('Calendar – Tom Whitaker');
  await expect(page).toHaveTitle('Calendar – Tom Whitaker – Korvid');

  await page.goto(DAY_PAGE);
  const nextDay = page.getByRole('button', { name: 'Next day' });
  await nextDay.press('Enter');
  // The heading is awaited first. Otherwise the focus check could pass before the new day was
  // drawn, and would not notice a focus lost in the redraw.
  await expect(page.getByRole('heading', { level: 1 })).toContainText('14');
  await expect(nextDay).toBeFocused();

  await mainMenu(page).getByRole('button', { name: 'Train' }).hover();
  await mainMenu(page).getByRole('link', { name: 'Calendar' }).click();
  // The title proves that the navigation is over. Without this wait the negative check that
  // follows would pass on the old page. Reached by pointer, the new page must leave the focus
  // alone.
  await expect(page).toHaveTitle(/^Calendar/);
  await expect(main).not.toBeFocused();
});

/**
 * The columns are the menu's name for the test title, the person, the window's width, the start
 * page, and what must be pressed before Logout can be reached. An empty list means that Logout is
 * on show at once.
 */
const LOGOUTS: [string, Person, number, string, (string | RegExp)[]][] = [
  ['the side bar', MARTA, 1400, QUIET_PAGE, ['Profile menu']],
  ['the narrow window’s panel', MARTA, 700, QUIET_PAGE, ['Profile menu']],
  ['the phone’s settings', MARTA, 390, QUIET_PAGE, [/^You\b/, 'Settings']],
  ['the phone’s header', SAM, 390, '/coaches', ['Profile menu']],
  ['the phone’s checklist', NORA, 390, '/onboard/landing-page', [/^You\b/]],
  ['the coach’s header', DANIEL, 1400, '/coach', []],
  ['the coach’s phone', DANIEL, 390, '/xp-bonuses/description', ['Profile menu']],
];

for (const [menu, member, width, path, steps] of LOGOUTS) {
  test(`logging out from ${menu} ends the session`, async ({ page, signIn, backend }) => {
    // This row starts on the onboarding page, so the backend is first brought to the step that the
    // test needs, before the sign-in and the first load.
    if (member === NORA) await advanceNora(backend, 'save-basic-info');
    await page.setViewportSize({ width, height: 850 });
    await signIn(member);
    await page.goto(path);
    await press(page, ...steps, 'Logout');
    await expect(page).toHaveURL('/login');
    // A coach and an athlete keep their sessions under different keys. Both are checked for
    // everybody, so that neither kind of session is left behind.
    expect([await stored(page, 'accessToken'), await stored(page, 'coachAccessToken')]).toEqual([null, null]);
  });
}

// What follows the width in a row is collected into steps. The row with 1400 alone gives an empty
// list, because there the way back needs no menu.
for (const [width, ...steps] of [[1400], [700, 'Profile menu'], [390, /^You\b/]] as const) {
  test(`a coach sees whose plan it is, and returns to the portal at ${width} pixels`, async ({ page, signIn }) => {
    const asked: string[] = [];
    // Listening starts before the sign-in, so that the check at the end covers the requests of the
    // whole visit.
    page.on('request', (request) => asked.push(request.url()));
    await page.setViewportSize({ width, height: 850 });
    await signIn(DANIEL, TOM);
    await page.goto(QUIET_PAGE);
    await expect(page.locator('.header, .footer-menu').getByText('Tom Whitaker')).toBeVisible();
    await press(page, ...steps, 'Return to Coach Dashboard');
    await expect(page).toHaveURL('/coach/coachAthletes');

    // A row with steps is a narrow window, where the portal's links are behind its menu. The wide
    // window shows them at once.
    if (steps.length) await press(page, /^Menu$/);
    await expect(page.getByRole('link', { name: 'Athletes', exact: true })).toHaveAttribute('aria-current', 'page');
    expect(await stored(page, 'accessToken')).toBeNull();
    // The list holds what was asked for in both roles, so a coach must not have fetched the
    // athlete's notes at any point, neither while acting for him nor after returning.
    expect(asked.filter((url) => url.includes('member-notifications/all'))).toEqual([]);
  });
}

test('the menu of a narrow window leads to the weeks', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 700, height: 850 });
  await signIn(MARTA);
  await page.goto(DAY_PAGE);
  await press(page, /^Menu$/, 'Calendar');
  // The predicate compares the path alone, so a date in the query does not matter.
  await expect(page).toHaveURL(({ pathname }) => pathname === WEEK_PAGE);
});

test('unfinished onboarding locks the menus, and says why', async ({ page, signIn, backend }) => {
  // The lock depends on unfinished steps, so the member is advanced to one point of the onboarding
  // and left there.
  await advanceNora(backend, 'save-basic-info');
  await signIn(NORA);
  await page.goto('/onboard/getting-started');
  // A normal click waits for the button to become enabled and would time out here. With force it
  // is carried out on the disabled button, whose answer is the explanation under test.
  await mainMenu(page).getByRole('button', { name: 'Vantrix', disabled: true }).click({ force: true });
  await expect(mainMenu(page).getByRole('alert')).toContainText('Please complete the required onboarding steps');

  // The same lock is explained differently here: in a dialog, where the wide window has an alert
  // inside the menu.
  await page.setViewportSize(PHONE.viewport);
  await page.goto('/onboard/landing-page');
  await mainMenu(page).getByRole('button', { name: 'Train', disabled: true }).click({ force: true });
  await expect(page.getByRole('dialog')).toContainText('Please complete the required Getting Started steps');
});

test('help names its resources, and says when one is not set up', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto(QUIET_PAGE);
  await press(page, 'Learn & Ask');
  const help = page.getByRole('dialog', { name: 'Welcome to Korvid' });
  await help.getByRole('button', { name: 'Korvid Community' }).click();
  await expect(page.getByRole('dialog', { name: 'Korvid Community' })).toContainText('is not set up');
});

test('the verification e-mail goes to a new address, also a second time', async ({ page, signIn, backend }) => {
  await signIn(TOM);
  await page.goto(QUIET_PAGE);
  await press(page, 'Verify Email', 'Edit Email');
  const dialog = page.getByRole('dialog', { name: 'Verify Your Email Address' });
  const field = dialog.getByRole('textbox');

  await field.fill(MARTA.email);
  // Leaving the field is what brings up the check. The address belongs to another member, so it
  // must be turned down before anything is sent.
  await field.blur();
  await expect(dialog).toContainText('Email is already in use');

  // With just the sending refused, the first attempt succeeds by half: the dialog shows an alert,
  // while the store already holds the new address.
  await refuseRequests(page, '**/resendverifyemail');
  await field.fill('tom@whitaker.training');
  await field.press('Enter');
  await expect(dialog.getByRole('alert')).toHaveText('Not possible today.');
  expect(athleteProfileOf(backend.context.store, TOM.id).email).toBe('tom@whitaker.training');

  await page.unrouteAll();
  // Now the reverse: the mail may go out, but checking or changing the address would fail. The
  // second attempt passes only if the dialog knows that the address is already the member's own
  // and goes straight to sending.
  await refuseRequests(page, /changeEmail|onboardEmailCheck/);
  await field.fill('tom@whitaker.training');
  await dialog.getByRole('button', { name: 'Send' }).click();
  await expect(dialog.getByRole('status')).toContainText(' to tom@whitaker.training');
  await expect(dialog.getByRole('alert')).toHaveCount(0);
  // The last mail is the one just sent. If there were none, the value would be undefined and the
  // comparison would fail.
  expect(backend.mails.at(-1)?.to).toBe('tom@whitaker.training');
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a sheet closes when it is pulled down', async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto(HOME);
    await mainMenu(page).getByRole('button', { name: 'Train' }).click();
    const sheet = page.locator('.sheet');
    await swipe(sheet, 'down', 120);
    await expect(sheet).toBeHidden();
  });

  test('the footer menu works after the tour was left half-way, and the tour ends for good', async ({
    page,
    signIn,
    backend,
  }) => {
    await signIn(TOM);
    await page.goto('/user/mobile-settings');
    await press(page, /^Back$/);
    const tour = page.getByRole('dialog', { name: 'Tour' });
    await tour.getByRole('button', { name: 'Next' }).click();
    await expect(tour).toContainText('This is your race menu');
    // While the tour stands at this step the footer menu is inert, so it can be neither clicked
    // nor focused.
    await expect(page.locator('.footer-menu')).toHaveAttribute('inert');
    // Going back in the browser's history has to lead to the tour's previous step, not to the page
    // before.
    await page.goBack();
    await expect(tour).toContainText('This is your training menu');
    await tour.getByRole('button', { name: 'Next' }).click();

    // This link leaves the tour half-way. The menu must lose its inert state then, or the press on
    // Train below would wait in vain.
    await page.getByRole('link', { name: 'Week list' }).click();
    await mainMenu(page).getByRole('button', { name: 'Train' }).click();
    const sheet = page.getByRole('dialog', { name: 'Train' });
    await sheet.getByRole('link', { name: 'Today' }).waitFor();
    expect(await accessibilityFindings(page)).toEqual([]);
    await sheet.getByRole('link', { name: 'Calendar' }).click();
    await expect(page).toHaveURL(HOME);

    // Back on the home page the tour is there again. Two steps forward and Finish end it; each
    // click waits for its button.
    for (const name of ['Next', 'Next', 'Finish']) await tour.getByRole('button', { name }).click();
    // The store is polled because the request that records the end may still be under way when the
    // click returns.
    await expect.poll(() => athleteProfileOf(backend.context.store, TOM.id).educationalTourCompleted).toBe(true);
    await mainMenu(page).getByRole('button', { name: 'Track' }).click();
    await expect(page.getByRole('link', { name: 'Swim Form' })).toBeVisible();
  });

  test('the settings lead back to the page they were opened from', async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto(QUIET_PAGE);
    await press(page, /^You\b/, 'Settings');
    await expect(page).toHaveURL('/user/mobile-settings');
    // The settings are now opened a second time from the settings themselves. Back must still lead
    // to the page before them, and not to the settings again.
    await press(page, /^You\b/);
    await page.getByRole('dialog').getByRole('link', { name: 'Settings' }).click();
    await press(page, /^Back$/);
    await expect(page).toHaveURL(QUIET_PAGE);
  });
});
