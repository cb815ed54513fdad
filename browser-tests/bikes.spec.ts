/*
 * Drives the page of bikes as Marta and compares what it shows with what the back end has stored.
 * The helpers find fields by label and rows by text, while `stored` reads the store directly and
 * so proves that a change has really arrived there. Most steps wait for a visible sign, such as
 * the row in the list, before they look into the store, because saving takes a request. The last
 * test walks through the same page on a phone, with the way there and back.
 */
import type { Page } from '@playwright/test';
import { athleteProfileOf, updateProfile } from '../backend/account/members.ts';
import { MARTA } from '../backend/account/people.ts';
import type { Backend } from '../backend/server.ts';
import { button, chooseInMenu, dialog, openSession, sessionsOn } from './day-page.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';

const BIKES = '/user/user-profile/my-bikes';
const START = '/pages/privacy-policy';

/**
 * Without `exact`, a name would also match fields that merely contain it.
 */
const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });
const rowOf = (page: Page, name: string) => page.getByRole('listitem').filter({ hasText: name });
/**
 * Looks the bike up by its present name, at the time of the call. After a rename the old name
 * finds nothing, so what is needed from before has to be read earlier.
 */
const stored = ({ context }: Backend, name: string) =>
  athleteProfileOf(context.store, MARTA.id).bikes!.find(({ bikeName }) => bikeName === name);

async function choose(page: Page, name: string, option: string): Promise<void> {
  await page.getByRole('combobox', { name, exact: true }).click();
  await page.getByRole('option', { name: option, exact: true }).click();
}

test.beforeEach(({ signIn }) => signIn(MARTA));

test('a new bike has less drag in a lower position, and takes the primary tag', async ({ page, backend }) => {
  const headOn = page.getByRole('group', { name: 'Standard CdA' }).getByRole('definition').first();
  await page.goto(BIKES);
  await button(page, 'Add Bike +').click();
  await field(page, 'Name your bike').fill('Road bike');
  // Two fields are refused at once: Marta already has a Road bike, and 13.6 lies just above the
  // limit of 13.5. The focus goes to the first of them, the name.
  await field(page, 'Total Bike Weight (kg)').fill('13.6');
  await button(page, 'Save').click();
  await expect(field(page, 'Name your bike')).toBeFocused();
  await expect(page.getByText('Must be in range 6kg-13.5kg')).toBeVisible();
  expect(await accessibilityFindings(page)).toEqual([]);

  await field(page, 'Name your bike').fill('Racer');
  // A decimal comma is accepted, and 7,5 is stored as 7.5 below. Enter leaves the form open, as
  // the next steps go on in it.
  await field(page, 'Total Bike Weight (kg)').fill('7,5');
  await field(page, 'Total Bike Weight (kg)').press('Enter');
  // `innerText` does not wait for the calculation, so the number has to be there before it is
  // read. Otherwise `onTheHoods` could become NaN, and no comparison with it would hold.
  await expect(headOn).toHaveText(/0\.\d+/);
  const onTheHoods = Number(await headOn.innerText());
  await choose(page, 'Standard', 'Aero bars, low');
  // The old number may still stand there just after the choice, hence the polling.
  await expect.poll(async () => Number(await headOn.innerText())).toBeLessThan(onTheHoods);

  await field(page, 'Rolling Resistance').fill('.0031');
  await page.getByRole('checkbox', { name: 'Primary Training' }).click();
  await button(page, 'Save').click();
  // Only one bike holds the tag, so giving it to the new bike takes it from the Road bike.
  await expect(rowOf(page, 'Racer')).toContainText('Primary Training');
  await expect(rowOf(page, 'Road bike')).not.toContainText('Primary Training');
  expect(stored(backend, 'Racer')).toMatchObject({ bikeWeight: 7.5, crr: 0.0031, bikeMakeId: null });

  // The new primary bike also has to be the one chosen beforehand when a ride is completed by
  // hand.
  await openSession(
    page,
    sessionsOn(backend.context.store, 13).find(({ type }) => type === 'bike')!,
  );
  await chooseInMenu(page, 'Manually Complete');
  await expect(page.getByRole('dialog').getByLabel('Bike', { exact: true }).locator(':checked')).toHaveText('Racer');
});

test('bikes that could not be read are not shown as gone, and are read again on request', async ({ page }) => {
  // Set before the page opens, as the profile is requested while it loads.
  await refuseRequests(page, /user\/profile$/);
  await page.goto(BIKES);
  await button(dialog(page, /Oops/), 'Close').click();
  // An absent text passes at once, even before any answer. Closing the error dialog first makes
  // sure that the request has already failed here.
  await expect(page.getByText('You have no bikes yet')).toHaveCount(0);
  await page.unroute(/user\/profile$/);
  await button(page, 'Try Again').click();
  await expect(rowOf(page, 'Road bike')).toBeVisible();
  await expect(button(page, 'Try Again')).toHaveCount(0);
});

test('a step back asks before it throws a half-filled form away', async ({ page }) => {
  await page.goto(BIKES);
  await button(page, 'Add Bike +').click();
  await field(page, 'Name your bike').fill('Racer');
  const question = page.getByRole('dialog').filter({ hasText: 'Discard what you have entered?' });
  // The second round steps back from the same form, so it also proves that Keep Editing leaves the
  // question armed for the next attempt.
  for (const answer of ['Keep Editing', 'Discard']) {
    await page.goBack();
    await expect(question).toBeVisible();
    await button(question, answer).click();
    await expect(question).toHaveCount(0);
    await expect(field(page, 'Name your bike')).toHaveCount(answer === 'Keep Editing' ? 1 : 0);
  }
  await expect(button(page, 'Add Bike +')).toBeVisible();
  // The step back closes the form but stays on the page of bikes.
  await expect(page).toHaveURL(BIKES);
});

test('typed drag survives a rename, and yields to other equipment', async ({ page, backend }) => {
  // Read before the rename, while the bike can still be found under this name.
  const { manualMatrix } = stored(backend, 'Time trial bike')!;
  await page.goto(BIKES);
  await button(page, 'Edit Time trial bike').click();
  await field(page, 'Name your bike').fill('Arrow');
  await field(page, 'Year').fill('2019');
  await button(page, 'Manual').click();
  // This value is too high. Saving after the click on Calculated still checks it, and brings the
  // focus back to its field.
  await field(page, 'Climbing CdA 5°').fill('0.7');
  await button(page, 'Calculated').click();
  await button(page, 'Save').click();
  await expect(field(page, 'Climbing CdA 5°')).toBeFocused();
  await field(page, 'Climbing CdA 5°').fill('0.31');
  await button(page, 'Save').click();
  await expect(rowOf(page, 'Arrow')).toBeVisible();
  // Only the corrected value differs; the other typed values outlive the new name and year.
  expect(stored(backend, 'Arrow')!.manualMatrix).toEqual({ ...manualMatrix, climbingCdaYaw5: 0.31 });

  await button(page, 'Edit Arrow').click();
  // Fails just the first calculation, the one that the new helmet sets off. The bike can still be
  // saved, and the choice of equipment ends the manual state even without a new result.
  await page.route(/compute-bike-cda/, (route) => route.abort(), { times: 1 });
  await choose(page, 'Helmet Type', 'Road helmet');
  await expect(page.getByRole('main').getByRole('alert')).toContainText('The drag could not be calculated.');
  await button(page, 'Save').click();
  await expect(rowOf(page, 'Arrow')).toBeVisible();
  expect(stored(backend, 'Arrow')).toMatchObject({ manuallyUpdated: false, bikeHelmetId: 1 });
});

test('calculated drag is saved whatever it is, and typed drag only within its range', async ({ page, backend }) => {
  // A rider this tall and heavy gets a calculated drag above 0.6, the upper limit for typed
  // values. The profile has to change before the page reads it.
  updateProfile(backend.context.store, MARTA.id, { height: 205, weight: 190 });
  await page.goto(BIKES);
  await button(page, 'Edit Road bike').click();
  await button(page, 'Save').click();
  await expect(button(page, 'Edit Road bike')).toBeVisible();
  expect(stored(backend, 'Road bike')!.manualMatrix!.climbingCdaYaw20).toBeGreaterThan(0.6);

  await button(page, 'Edit Road bike').click();
  await button(page, 'Manual').click();
  await field(page, 'Standard CdA 0°').fill('0.7');
  // The wait starts together with the key press, since an answer that came before it would be
  // missed. The 0.7 does go into the calculation; only saving refuses it.
  const [answer] = await Promise.all([page.waitForResponse(/compute-bike-cda/), page.keyboard.press('Enter')]);
  expect(answer.request().postDataJSON()).toMatchObject({ cda: 0.7 });
  await button(page, 'Save').click();
  await expect(field(page, 'Standard CdA 0°')).toBeFocused();
  // One message, for the typed field alone. Calculated values may lie above the limit, as the
  // first save has shown.
  await expect(page.getByText('Must be in range .150-.600')).toHaveCount(1);
  await field(page, 'Standard CdA 0°').fill('0.4');
  await button(page, 'Save').click();
  await expect(button(page, 'Edit Road bike')).toBeVisible();
  expect(stored(backend, 'Road bike')).toMatchObject({ manuallyUpdated: true, cda: 0.4 });
});

test('bikes are looked at, switched and deleted, and a name is never markup', async ({ page, backend }) => {
  const active = (name: string) => rowOf(page, name).getByRole('checkbox', { name: 'Active' });
  await page.goto(BIKES);
  await expect(button(page, 'Edit Steel frame')).toBeDisabled();
  // A plain click, because Playwright's `uncheck` would itself fail when the box stays checked,
  // and that is the result expected here.
  await active('Road bike').click();
  await expect(page.getByRole('dialog', { name: 'Error deactivating bike' })).toContainText(
    'A primary bike stays active.',
  );
  await button(page, 'OK').click();
  await expect(active('Road bike')).toBeChecked();

  await button(page, 'Winter bike').click();
  await expect(rowOf(page, 'Winter bike')).toContainText(/Gravel.*11\.2kg/);
  await active('Winter bike').click();
  // The store changes only when the request has arrived, so it is polled.
  await expect.poll(() => stored(backend, 'Winter bike')!.active).toBe(true);
  expect(await accessibilityFindings(page)).toEqual([]);
  await button(page, 'Close').click();
  await expect(active('Winter bike')).toBeChecked();

  await button(page, 'Edit Winter bike').click();
  // If the name were inserted as markup, its tags would vanish from the text, and neither the
  // button nor the question below would be found with them.
  await field(page, 'Name your bike').fill('<b>Mud</b>');
  await button(page, 'Save').click();
  await button(page, 'Edit <b>Mud</b>').click();
  await button(page, 'Delete').click();
  await expect(page.getByRole('dialog')).toContainText('Are you sure you want to delete <b>Mud</b>?');
  await button(page, 'Confirm').click();
  // Counted within the main part, so that list items elsewhere on the page don't matter.
  await expect(page.getByRole('main').getByRole('listitem')).toHaveCount(4);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('Marta goes from the header to the editor, and back to where she began', async ({ page }) => {
    const header = page.getByRole('banner');
    await page.goto(START);
    await header.getByRole('button', { name: 'Profile menu' }).tap();
    await page.getByRole('link', { name: 'Gear' }).tap();
    await expect(rowOf(page, 'Road bike')).toContainText('PT');
    await button(page, 'Edit Road bike').tap();
    await expect(field(page, 'Model')).toHaveValue('Col 5');
    expect(await overflowsSideways(page)).toBe(false);
    await button(page, 'Cancel').tap();

    // One step back from the list leads to the settings, so opening and cancelling the editor must
    // leave no step of its own behind.
    await header.getByRole('button', { name: 'Back' }).tap();
    await expect(page).toHaveURL('/user/mobile-settings');
    await header.getByRole('button', { name: 'Back' }).tap();
    await expect(page).toHaveURL(START);
  });
});
