/*
 * Browser tests of the onboarding steps: performance values per sport, the review with its score
 * gauge, the device step and the demand for a name. The long first test goes from login to a
 * finished plan and then reads the backend's store, so it checks what was saved as well as what
 * the pages show. Other tests make single requests fail with refuseRequests, check the message,
 * lift the refusal and carry on from the same page. The helpers wait for the next page before they
 * return, because neighbouring steps share button names such as Continue.
 */
import type { Page } from '@playwright/test';
import { athleteOf, updateProfile } from '../backend/account/members.ts';
import { NORA } from '../backend/account/people.ts';
import { DEFAULT_DEMO_PASSWORD } from '../backend/server.ts';
import { DAY_PAGE } from './addresses.ts';
import { button, dialog, sessionsOn } from './day-page.ts';
import { accessibilityFindings, expect, PHONE, refuseRequests, test } from './test.ts';

const PERFORMANCE = '/onboard/performance';

const link = (page: Page, name: string) => page.getByRole('link', { name, exact: true });
const heading = (page: Page) => page.getByRole('heading', { level: 1 });
const valueField = (page: Page) => page.getByRole('textbox');
/**
 * The score is read from the image's accessible name, which also carries the sport and the level,
 * so one locator serves the single steps and the review.
 */
const gauge = (page: Page) => page.getByRole('img', { name: /^Qor Score/ });
const longestSession = (page: Page) => page.getByRole('group', { name: /longest/ });

/**
 * Expects the login form to be open already. Waiting for the address at the end keeps a following
 * goto from cutting the login short.
 */
async function logIn(page: Page): Promise<void> {
  await page.getByRole('textbox', { name: 'Email' }).fill(NORA.email);
  await page.getByRole('textbox', { name: 'Password' }).fill(DEFAULT_DEMO_PASSWORD);
  await button(page, 'Login').click();
  await expect(page).toHaveURL('/onboard/getting-started');
}

/**
 * The training step that follows has a Continue button too. Without the wait for its heading, the
 * caller's next click could still hit the button of the value page.
 */
async function confirmValue(page: Page): Promise<void> {
  await button(page, 'Continue').click();
  await expect(heading(page)).toHaveText('My Current Training');
}

test('Nora walks the step-by-step pages, by levels and by hand, and ends with a plan', async ({ page, backend }) => {
  await page.goto('/onboard/basic-personal-info');
  await page.getByRole('link', { name: 'Log In' }).click();
  await logIn(page);

  // The login ends on the getting-started page, so the step has to be opened again.
  await page.goto('/onboard/basic-personal-info');
  await button(page, 'Female').click();
  await page.getByRole('combobox', { name: 'Location' }).fill('Austin');
  await page
    .getByRole('option', { name: /Austin/ })
    .first()
    .click();
  await expect(page.getByRole('combobox', { name: 'Location' })).toHaveValue(/Austin, /);
  // Typed key by key and without separators, as the field is expected to format the digits itself.
  await page.getByPlaceholder('My date of birth').pressSequentially('07041990');
  await page.getByPlaceholder('My height').fill('67');
  await page.getByPlaceholder('My weight').fill('140');
  await button(page, 'Continue').click();

  await link(page, 'Calculate my Swim FTP').click();
  await button(page, 'Yards').click();
  await button(page, 'Intermediate 01:32 - 02:03').click();
  // The suggested value is the middle of the chosen range, rounded down: 01:32 is 92 s and 02:03
  // is 123 s, which gives 107.5 s and so 01:47.
  await expect(valueField(page)).toHaveValue('01:47');
  await confirmValue(page);
  // Reloading between two steps shows that the flow resumes at the training step instead of
  // starting over.
  await page.reload();
  await expect(longestSession(page)).toHaveText('1:00');
  await longestSession(page).getByRole('button').first().click();
  await expect(longestSession(page)).toHaveText('0:45');
  await button(page, 'Continue').click();
  await expect(gauge(page)).toHaveAccessibleName(/Swim.*\d\d/);
  await page.reload();
  await expect(gauge(page)).toHaveAccessibleName(/Swim.*\d\d/);
  await button(page, 'Continue to bike performance').click();

  await expect(page.getByText('Let’s continue by adding your bike performance.')).toBeVisible();
  await link(page, 'Manually enter my FTP instead').click();
  // The field is filled in two parts: 18 is below the minimum of 30 and hides Continue, and the 5
  // added later makes it 185, which is in range.
  await valueField(page).pressSequentially('18');
  await expect(page.getByText('Bike FTP must be between 30 and 700 watts')).toBeVisible();
  await expect(button(page, 'Continue')).toBeHidden();
  await valueField(page).pressSequentially('5');
  await confirmValue(page);
  await button(page, 'Continue').click();
  await button(page, 'Continue to run performance').click();

  await link(page, 'Calculate my Run FTP').click();
  await button(page, '5k').click();
  // A dot is accepted as separator, and the missing hours are filled in: 25.10 becomes 00:25:10.
  await valueField(page).pressSequentially('25.10');
  await expect(valueField(page)).toHaveValue('00:25:10');
  await confirmValue(page);
  await button(page, 'Continue').click();
  await button(page, 'Let’s Review').click();

  await expect(gauge(page)).toHaveAccessibleName(/Swim.*\d\d/);
  // Back on the review leads to the last step before it, the run score, and not to the start of
  // the flow.
  await button(page, 'Back').click();
  await expect(heading(page)).toHaveText('My RunQor');
  await button(page, 'Let’s Review').click();
  await link(page, 'Continue').click();
  await expect(heading(page)).toHaveText('Almost Done!');
  // The browser's own back button has to work here as well, from the last page to the review.
  await page.goBack();
  await expect(heading(page)).toHaveText('My Performance');
  await link(page, 'Continue').click();
  await button(page, 'I wasn’t referred by a coach.').click();

  await expect(page).toHaveURL(new RegExp(DAY_PAGE), { timeout: 20_000 });
  await expect(page.getByRole('article')).toBeVisible();
  const { store } = backend.context;
  // Swim pace was entered per 100 yards but is stored per 100 metres: 107 s / 0.9144 is about 117
  // s, and a precision of 0 accepts less than half a second of difference. The swim session was
  // shortened to 0:45, hence 2700 s, while bike and run keep the lengths that their steps
  // proposed.
  expect(athleteOf(store, NORA.id)).toMatchObject({
    profile: { onboardingStatus: 'complete', bikeFtp: 185 },
    thresholds: { swimSecondsPer100m: expect.closeTo(117, 0) },
    longestSeconds: { swim: 2700, bike: 5400, run: 3600 },
  });
  expect(sessionsOn(store, 16, NORA)).not.toEqual([]);
});

test('a step outlives an unread profile and a refused save, and Back undoes one choice at a time', async ({
  page,
  signIn,
}) => {
  await signIn(NORA);
  await refuseRequests(page, /user\/profile$/);
  await page.goto('/performance/swim/auto');
  const failure = dialog(page, 'Oops! Something Went Wrong');
  await expect(failure).toContainText('Unable to fetch profile');
  await page.keyboard.press('Escape');
  await expect(failure).toBeHidden();
  // The pattern has to equal the one that was refused, or the refusal would stay in force for the
  // rest of the test.
  await page.unroute(/user\/profile$/);

  await button(page, 'Meters').click();
  await button(page, /^Developing/).click();
  // 01:40 is faster than the Developing range allows, so the message names the limits of that
  // level.
  await valueField(page).fill('01:40');
  await expect(page.getByText('Swim time must be between 02:16 min and 02:51 min')).toBeVisible();
  await button(page, 'Back').click();
  await expect(button(page, 'Novice >02:51')).toBeVisible();
  expect(await accessibilityFindings(page)).toEqual([]);
  // Nothing new is entered after Back, yet Continue works and the score later reads Competitive:
  // the limits of Developing went away together with the level.
  await confirmValue(page);

  await refuseRequests(page, /saveswim$/);
  await button(page, 'Continue').click();
  await expect(page.getByRole('alert')).toHaveText('Not possible today.');
  await page.unroute(/saveswim$/);
  // The second click comes without entering anything again, so the value must have survived the
  // refused save.
  await button(page, 'Continue').click();
  await expect(gauge(page)).toHaveAccessibleName(/Competitive/);

  await button(page, 'Back').click();
  await button(page, 'Manually enter my FTP instead').click();
  // The test began at an address without the /onboard prefix, but the flow continues under it.
  await expect(page).toHaveURL(`${PERFORMANCE}/swim/manual`);
  await button(page, 'Meters').click();
  await expect(valueField(page)).toHaveValue('');
  // 02:30 lies between 02:16 and 02:51, the range shown above for Developing, and the gauge is
  // expected to name that level.
  await valueField(page).fill('02:30');
  await confirmValue(page);
  await button(page, 'Continue').click();
  await expect(gauge(page)).toHaveAccessibleName(/Developing/);
});

test('the review can be read again, is dragged, and holds the browser’s back button', async ({ page, signIn }) => {
  await signIn(NORA);
  // Just the bike value fails to load. The review must still offer Continue next to the alert.
  await refuseRequests(page, /most-recent\/bike$/);
  await page.goto(`${PERFORMANCE}/review`);
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(link(page, 'Continue')).toBeVisible();
  await page.unroute(/most-recent\/bike$/);
  await button(page, 'Try Again').click();

  // Dropping the gauge near the left edge moves the review on by one sport, from swim to bike.
  await gauge(page).dragTo(page.locator('.slides'), { targetPosition: { x: 20, y: 100 } });
  await expect(gauge(page)).toHaveAccessibleName(/Bike/);
  await expect(page.locator('.banner')).toContainClass('bike');

  // Pressed twice, since a page that holds the button a single time would pass with one press.
  for (let press = 1; press <= 2; press++) {
    await page.goBack();
    // The page reverts the step. A second step before that would leave it.
    await page.waitForFunction(() => !window.navigation!.canGoForward);
  }
  await button(page, 'Run').click();
  await expect(gauge(page)).toHaveAccessibleName(/Run/);
  await expect(page).toHaveURL(`${PERFORMANCE}/review`);
});

test('a member without a name is asked for it first', async ({ page, backend }) => {
  updateProfile(backend.context.store, NORA.id, { firstName: '', lastName: '' });
  await page.goto('/login');
  await logIn(page);
  // The login itself is not held up by the missing name. The redirect comes when a performance
  // step is opened.
  await page.goto(`${PERFORMANCE}/run/auto`);
  await expect(page).toHaveURL('/onboard/basic-personal-info');
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('Nora connects Strava in the device step, and goes on once that is recorded', async ({ page, signIn }) => {
    await signIn(NORA);
    await page.goto('/connections');
    await expect(button(page, 'I don’t have a device')).toBeVisible();
    await expect(button(page, 'I’ll skip this for now')).toBeHidden();
    // These buttons may lie outside the visible part of the list, so the check is that they exist.
    for (const name of ['Suunto', 'Fitbit', 'COROS']) await expect(button(page, name)).toBeAttached();
    // Skipping is offered only after the list has been scrolled to its end, which also changes the
    // heading.
    await page.locator('.vendors').evaluate((list) => list.scrollTo(0, list.scrollHeight));
    await expect(heading(page)).toHaveText('Connect Other Apps?');
    await expect(button(page, 'I’ll skip this for now')).toBeVisible();

    await button(page, 'Strava').click();
    await button(page, 'Allow').click();
    await dialog(page, 'Success').getByRole('button').click();
    await expect(page.getByRole('dialog')).toBeHidden();
    await expect(page).toHaveURL('/onboard/connections');
    await expect(button(page, 'Strava Connected')).toBeVisible();

    // A connected device alone is not enough to go on: while the status cannot be recorded, the
    // step stays and shows the alert.
    await refuseRequests(page, /onboarding-status/);
    await button(page, 'Continue').click();
    await expect(page.getByRole('alert')).toHaveText('Not possible today.');
    await page.unroute(/onboarding-status/);
    await button(page, 'Continue').click();
    await expect(page).toHaveURL(`${PERFORMANCE}/swim`);
  });
});
