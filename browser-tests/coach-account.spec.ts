/*
 * Checks the coach's profile and compensation pages, who is let into them, and the administrator's
 * page for changing a coach's pay. Amounts are read from the screen and added up as whole cents,
 * so totals can be compared exactly. Failures are staged with routes that refuse, hold or lose a
 * request, and these must be in place before the click that sends it. What was really saved is
 * read from the store, or by signing in as the coach afterwards.
 */
import type { Page, Route } from '@playwright/test';
import { coaches } from '../backend/account/members.ts';
import { ADMIN, DANIEL, INES, MARTA } from '../backend/account/people.ts';
import { DAY_PAGE } from './addresses.ts';
import { expect, loseAnswers, refuseRequests, test } from './test.ts';

/**
 * A picture small enough to keep in the code; the upload test recognises it by its natural width
 * of 1.
 */
const PIXEL = Buffer.from(
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==',
  'base64',
);

/**
 * The exact name matters, because "Edit" would otherwise also find "Edit Rate".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const line = (page: Page, name: string) => page.getByRole('group', { name, exact: true });
/**
 * Drops all but digits and minus signs: "$1,200.50" becomes 120050, and "-$3.00" becomes -300.
 * Each text needs two decimals, as "$5" would count as 5 cents. An empty list gives 0, so callers
 * wait for the amounts first.
 */
const cents = (texts: string[]) => texts.reduce((sum, text) => sum + Number(text.replace(/[^\d-]/g, '')), 0);

test('a photo is uploaded in the middle of an edit, and nothing is lost', async ({ page, signIn, backend }) => {
  const { store } = backend.context;
  // The type does not allow null, hence the assertion. The request checked further down must carry
  // the null back unchanged.
  store.put(coaches, { ...store.get(coaches, DANIEL.id)!, mobilePhone: null! });
  await signIn(DANIEL);
  await page.goto('/coach/coachProfile');
  await expect(page.getByText(`${backend.url}/onboard/sign-up/daniel-okafor`)).toBeVisible();
  await button(page, 'Edit').click();
  await page.getByLabel('Address 2').fill('Suite 4');
  // The wait starts before the click and is awaited after it; started later, it could miss the
  // event.
  const chooser = page.waitForEvent('filechooser');
  await button(page, 'Upload a photo').click();
  await (await chooser).setFiles({ name: 'me.png', mimeType: 'image/png', buffer: PIXEL });
  // A picture that fails to load has a natural width of 0, so this shows that the uploaded one was
  // really displayed.
  await expect(page.locator('.photo img')).toHaveJSProperty('naturalWidth', 1);

  // A name of one space counts as empty: Save sends the coach back to the field.
  await page.getByLabel('Last Name').fill(' ');
  await button(page, 'Save').click();
  await expect(page.getByLabel('Last Name')).toBeFocused();
  await page.getByLabel('Last Name').fill('Okafor');
  await page.getByRole('combobox', { name: 'Location' }).fill('Reykjavík');
  await page
    .getByRole('option', { name: /Reykjavík/ })
    .first()
    .click();
  // The comma comes with the chosen place, so the typed text alone does not pass.
  await expect(page.getByRole('combobox', { name: 'Location' })).toHaveValue(/Reykjavík,/);
  const saved = page.waitForRequest(/saveprofile/);
  await button(page, 'Save').click();
  // "Suite 4" was typed before the upload and must have survived it. Between the town and the
  // country nothing but white space may stand.
  await expect(page.locator('address')).toHaveText(/Suite 4\s*Reykjavík\s*IS\s*$/);
  expect((await saved).postDataJSON().body).toMatchObject({ mobilePhone: null });
  const { address2, city, state, zipCode, countryCode } = store.get(coaches, DANIEL.id)!;
  // The place has neither state nor postal code, and both must be undefined in the store, not left
  // over from another address.
  expect([address2, city, state, zipCode, countryCode]).toEqual(['Suite 4', 'Reykjavík', undefined, undefined, 'IS']);
});

test('an address is saved though no answer came, and the place chosen meanwhile is the next', async ({
  page,
  signIn,
  backend,
}) => {
  const place = page.getByRole('combobox', { name: 'Location' });
  const choose = async (name: string) => {
    await place.fill(name);
    await page.getByRole('option', { name }).first().click();
    // Waits until the choice has replaced the typed name, so that Save cannot run ahead of it.
    await expect(place).toHaveValue(new RegExp(`^${name},`));
  };
  await signIn(DANIEL);
  await page.goto('/coach/coachProfile');
  await button(page, 'Edit').click();
  await choose('Berlin');
  await loseAnswers(page, /saveprofile/);
  // Playwright asks the route added last first, so this one catches the save before the route that
  // loses answers. Its handler just resolves the promise with the route, which leaves the request
  // hanging.
  const held = new Promise<Route>((resolve) => void page.route(/saveprofile/, resolve, { times: 1 }));
  await button(page, 'Save').click();
  // Chosen while the save of Berlin is still held, so the form is now ahead of the request.
  await choose('Oslo');
  // Passes the request on to the earlier route, which lets it reach the back end but loses the
  // answer.
  await (await held).fallback();
  await expect(button(page, 'Save')).not.toHaveAttribute('aria-busy');
  await expect(place).toHaveValue(/^Oslo,/);
  // The back end has saved Berlin although the page got no answer, and the form keeps Oslo for the
  // next save.
  expect(backend.context.store.get(coaches, DANIEL.id)).toMatchObject({ city: 'Berlin' });
  await button(page, 'Save').click();
  await expect(page.locator('address')).toContainText('Oslo');
});

test('the notice of a copied link goes by itself', async ({ page, signIn }) => {
  await signIn(DANIEL);
  await page.goto('/coach/coachProfile');
  const link = page.locator('lib-copy-to-clipboard').first();
  await link.getByRole('button').click();
  await expect(link.getByRole('status')).toHaveText('Copied to Clipboard');
  // The check repeats until the notice has gone, with no click to close it.
  await expect(page.getByText('Copied to Clipboard')).toHaveCount(0);
});

test('each line of six months equals its details to the cent', async ({ page, signIn }) => {
  await signIn(DANIEL);
  await page.goto('/coach/coachCompensation');
  await expect(button(page, 'Next month')).toBeHidden();
  for (const month of ['May 2026', 'Apr 2026', 'Mar 2026', 'Feb 2026', 'Jan 2026', 'Dec 2025']) {
    // The page opens on the latest month, so the first round has nothing to turn back.
    if (month !== 'May 2026') await button(page, 'Previous month').click();
    await expect(page.getByText(month)).toBeVisible();
    await button(page, 'Coach Pay').click();
    const pay = line(page, 'Coach Pay');
    await pay.getByRole('button', { name: 'Athletes' }).click();
    // The fee comes with the details; without this wait the sums below might read a table that is
    // not filled yet.
    await expect(pay.getByText('Payment Processing Fee')).toBeVisible();
    const amount = cents(await pay.locator('b.push').allTextContents());
    // Rules out that the sums agree merely because both are 0.
    expect(amount).toBeGreaterThan(0);
    expect(cents(await pay.locator('tbody td:last-child').allTextContents())).toBe(amount);
    // The second level of the check: the lines of the month together give its total.
    expect(cents(await page.locator('b.push').allTextContents())).toBe(
      cents(await page.locator('.total').allTextContents()),
    );
  }
  await expect(button(page, 'Previous month')).toBeHidden();

  await refuseRequests(page, /compensationMonth/);
  await button(page, 'Next month').click();
  await expect(page.getByText('Fetch Coach Compensation Summary Failed')).toBeVisible();
  // The total of the month before must go, or it would stand under a month that could not be
  // fetched.
  await expect(page.locator('.total')).toBeHidden();
});

test('a secondary coach and an athlete are sent away', async ({ page, signIn }) => {
  await signIn(INES);
  for (const path of ['coachProfile', 'coachCompensation']) {
    await page.goto(`/coach/${path}`);
    // Either landing page of the portal will do, but not the address that was asked for.
    await expect(page).toHaveURL(/\/coach(\/coachAthletes)?$/);
  }
  await signIn(MARTA);
  await page.goto('/coach');
  await expect(page).toHaveURL(/season-planner/);
});

test('the portal is for the coach alone, also when its address is opened while he acts as an athlete', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(DANIEL, MARTA);
  await page.goto('/coach/coachProfile/change-password');
  await expect(page.getByRole('link', { name: 'Return To Coach Profile' })).toBeVisible();

  // Starts again as the coach acting as an athlete, so this half does not depend on what opening
  // the portal has changed.
  await signIn(DANIEL, MARTA);
  await page.goto(DAY_PAGE);
  const message = page.getByRole('textbox', { name: 'Comment' });
  await message.fill('Half a thought');
  // A second tab in the same context shares cookies and storage with the first, so a change of
  // member there could reach this page.
  const other = await context.newPage();
  await other.goto(`${new URL(page.url()).origin}/coach/coachProfile`);
  await expect(other.getByRole('heading', { name: 'My Profile' })).toBeVisible();
  await expect(other.locator('app-coach-sidebar')).toHaveCount(1);
  // The first tab must keep both its unsent comment and its athlete while the other one shows the
  // portal.
  await expect(message).toHaveText('Half a thought');
  await expect(page).toHaveTitle(/Marta Rieger/);

  await signIn(INES, MARTA);
  await page.goto('/coach/coachProfile');
  await expect(page).toHaveURL(/\/coach(\/coachAthletes)?$/);
});

test.describe('the administrator', () => {
  // The pages under /dev are opened on the development application, so the setting covers both
  // tests of this group.
  test.use({ application: 'development' });

  test("changes a rate and adds an adjustment, and the coach's total follows", async ({ page, signIn }) => {
    await signIn(ADMIN);
    await page.goto(`/dev/gallery/compensation?coachId=${DANIEL.id}`);
    const total = page.locator('.total');
    // Reading the texts does not wait, so an early read would give an empty list and a total of 0.
    await expect(total).toBeVisible();
    const before = cents(await total.allTextContents());

    await button(page, 'Coach Pay').click();
    await button(page, 'Athletes').click();
    const row = line(page, 'Coach Pay').locator('tbody tr').first();
    // Wait for the athletes: the overview, which is on show before, also ends with an amount.
    await row.getByRole('checkbox').waitFor();
    const former = cents(await row.locator('td').last().allTextContents());
    await row.getByRole('checkbox').check();
    await button(page, 'Edit Rate').click();
    await page.getByRole('textbox', { name: 'Rate' }).fill('half');
    await button(page, 'Save').click();
    await expect(page.getByText('Enter a rate from 0 to 100')).toBeVisible();
    await page.getByRole('textbox', { name: 'Rate' }).fill('0');
    // Fails one save. The form stays open behind the message, so after Escape the same rate of 0
    // can be sent again.
    await page.route(/athlete-rates$/, (route) => route.fulfill({ status: 500 }), { times: 1 });
    await button(page, 'Save').click();
    await expect(page.getByText('Adjust Coach Pay Rate Failed.')).toBeVisible();
    await page.keyboard.press('Escape');
    await button(page, 'Save').click();
    await expect(row.getByRole('button', { name: 'Rate is overridden' })).toBeVisible();
    // A successful save also clears the selection, so a further edit does not hit the same athlete
    // by accident.
    await expect(row.getByRole('checkbox')).not.toBeChecked();

    await button(page, 'Add').click();
    await page.getByLabel('Amount').fill('$1,200.50');
    // Looks inside the dialog, because the page behind it has an Add button of its own.
    await page.getByRole('dialog').getByRole('button', { name: 'Add' }).click();
    const adjustment = line(page, 'Adjustment');
    // The month already holds $150.00 of adjustments: 1,200.50 + 150.00 = 1,350.50.
    await expect(adjustment).toContainText('$1,350.50');

    // An adjustment's type can be changed, but not to one that another adjustment of the month already has.
    await button(page, 'Adjustment').click();
    await adjustment.getByRole('row', { name: '$1,200.50' }).getByRole('button', { name: 'Edit' }).click();
    const dialog = page.getByRole('dialog');
    // The first type is taken and refused while the dialog stays open; the second is free and goes
    // through. The amounts do not change.
    for (const type of ['Coach Education', 'Other']) {
      await dialog.getByRole('combobox').click();
      await page.getByRole('option', { name: type }).click();
      await dialog.getByRole('button', { name: 'Add' }).click();
      if (type !== 'Other') await expect(dialog).toContainText('This month has one of this type.');
    }
    await expect(adjustment.getByRole('row', { name: '$1,200.50' })).toContainText('Other');
    await expect(adjustment).toContainText('$1,350.50');

    await signIn(DANIEL);
    await page.goto('/coach/coachCompensation');
    await expect(total).toBeVisible();
    // The rate of 0 takes away the athlete's former amount, and the adjustment adds 120,050 cents.
    // The $150.00 were part of the total before.
    expect(cents(await total.allTextContents())).toBe(before - former + 120_050);
  });

  test('overrides a line of a legacy month, which is frozen', async ({ page, signIn }) => {
    await signIn(ADMIN);
    await page.goto(`/dev/gallery/compensation?coachId=${DANIEL.id}&day=2023-11-30`);
    await expect(button(page, 'Add')).toBeDisabled();
    await expect(line(page, 'Community Fund')).toContainText('-$');
    await page.getByLabel('Override Mentor Pay to zero').check();
    await expect(line(page, 'Mentor Pay').locator('b.push')).toHaveText('$0.00');

    await refuseRequests(page, /override$/);
    // A plain click, because check would itself fail when the box does not end up checked, and the
    // refusal takes the mark back.
    await page.getByLabel('Override Coach Pay to zero').click();
    await expect(page.getByText('Compensation Override Failed.')).toBeVisible();
    await expect(page.getByLabel('Override Coach Pay to zero')).not.toBeChecked();
  });
});
