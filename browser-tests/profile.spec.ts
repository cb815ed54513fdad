/*
 * Exercises the profile page and the K2V page, comparing what a member types with what the cards
 * show and what the backend's store holds. Most steps go through cardOn, which binds the actions
 * to one card so that several can be edited side by side. Some tests change the store directly to
 * set a starting value or to act as a second device. Weight and height are kept in the member's
 * own units, so expected numbers depend on who signs in.
 */
import type { Page } from '@playwright/test';
import { athleteProfileOf, updateProfile } from '../backend/account/members.ts';
import { JONAS, MARTA, TOM } from '../backend/account/people.ts';
import { accessibilityFindings, expect, refuseRequests, test } from './test.ts';

const PROFILE = '/user/user-profile/athlete-profile-settings';
const K2V = '/user/user-profile/k2v';

/**
 * Everything returned is confined to the form with this name, so equal labels on two open cards do
 * not clash.
 */
function cardOn(page: Page, name: string) {
  const card = page.getByRole('form', { name });
  const field = (label: string) => card.getByRole('textbox', { name: label, exact: true });
  const button = (label: string) => card.getByRole('button', { name: label, exact: true });
  async function type(label: string, keys: string) {
    await field(label).clear();
    // Keys are sent one at a time, as a member would type them, so the field can format along the
    // way: 01012000 is entered without slashes. Leaving the field afterwards ends the entry.
    await field(label).pressSequentially(keys);
    await field(label).blur();
  }
  async function choose(label: string, option: string) {
    await card.getByRole('combobox', { name: label }).click();
    await page.getByRole('option', { name: option, exact: true }).click();
  }
  async function save() {
    await button('Save').click();
    // Waiting for Edit to return makes a save that fails or never ends fail the test here.
    await expect(button('Edit')).toBeVisible();
  }
  return { card, field, button, type, choose, save };
}

test('of three cards edited at once, exactly the two that were saved hold', async ({ page, signIn, backend }) => {
  // A weight with a fraction shows whether rounding for display leaks into the store: the card
  // later reads 63 kg, while 62.5 must still be stored.
  updateProfile(backend.context.store, MARTA.id, { weight: 62.5 });
  await signIn(MARTA);
  await page.goto(PROFILE);
  const [body, history, bio] = [
    cardOn(page, 'Athlete Profile'),
    cardOn(page, 'Training Information'),
    cardOn(page, 'Athlete Bio'),
  ];
  for (const { button } of [body, history, bio]) await button('Edit').click();
  await body.type('Height', '175');
  await body.choose('Typical Sleep Hours', '9 hours');
  await history.type('Swim Age', '01012000');
  await history.choose('Race Division', 'Professional');
  const background = bio.field('My Training Background');
  // Seven characters times 50 make 350, which is over the limit of 300.
  await background.fill('Rowed. '.repeat(50));
  await expect(background).toHaveAccessibleDescription('Please enter at most 300 characters');
  await bio.button('Save').click();
  await expect(background).toBeFocused();
  await background.fill('x'.repeat(299));
  // The text has 299 characters, so y is the 300th and z no longer fits. The value must end in xy.
  await background.pressSequentially('yz');
  await expect(background).toHaveValue(/xy$/);
  // The line break and the percent sign are there to prove that they survive saving and reloading.
  await background.fill('Rowed at school.\n100% new to swimming.');
  expect(await accessibilityFindings(page)).toEqual([]);

  await body.save();
  // 62.5 / (1.75 × 1.75) = 20.4. The rounded 63 kg would give 20.6, so the BMI has to come from
  // the exact weight.
  await expect(body.card).toContainText('BMI 20.4');
  await history.button('Cancel').click();
  await bio.save();

  await page.reload();
  await expect(bio.card).toContainText('Rowed at school.\n100% new to swimming.');
  await expect(body.card).toContainText('63 kg');
  // The former dates and division are still there, because this card was cancelled after both had
  // been changed.
  await expect(history.card.locator('b')).toHaveText(['03/01/2019', '05/01/2017', '09/01/2014', 'Age Group']);
  expect(athleteProfileOf(backend.context.store, MARTA.id)).toMatchObject({ height: 175, weight: 62.5, sleepHours: 9 });
});

test('Tom types feet and pounds, and a wrong entry holds Save back', async ({ page, signIn, backend }) => {
  await signIn(TOM);
  await page.goto(PROFILE);
  const body = cardOn(page, 'Athlete Profile');
  await body.button('Edit').click();
  await body.type('Weight', '451');
  await expect(body.card).toContainText('Please enter a weight between 75 lbs & 450 lbs');
  await expect(body.button('Save')).toBeDisabled();

  await body.type('Weight', '172,5');
  // Someone born on this date turns 16 on 05/14/2026 and is refused before that day. Enter must
  // not get the entry past the check.
  await body.field('Date of Birth').fill('05/14/2010');
  await body.field('Date of Birth').press('Enter');
  await expect(body.card).toContainText('You must be 16 years of age or older');
  // Empty keys just clear the field and leave it. The save is then allowed, and the stored date
  // 11/02/1978 has to remain.
  await body.type('Date of Birth', '');
  // Stored in inches: 5 × 12 + 9 = 69. The card pads the inches to two digits.
  await body.type('Height', `5'9`);
  await body.save();
  await expect(body.card).toContainText(`5'09"`);
  await expect(body.card).toContainText('172.5 lbs');
  expect(athleteProfileOf(backend.context.store, TOM.id)).toMatchObject({ height: 69, dob: '11/02/1978' });
});

test('kilograms that were typed stay what they are when another device changes the units', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(MARTA);
  await page.goto(PROFILE);
  const [body, bio] = [cardOn(page, 'Athlete Profile'), cardOn(page, 'Athlete Bio')];
  for (const { button } of [body, bio]) await button('Edit').click();
  await body.type('Weight', '70');
  // Changes the units behind the page's back while both cards are open. The page learns of it
  // through the save of the other card.
  updateProfile(backend.context.store, MARTA.id, { measurementSystem: 'standard' });
  await bio.save();
  // 70 kg are 70 × 2.20462 = 154.3 lbs. Keeping the bare number 70 would turn the entry into 70
  // lbs.
  await expect(body.field('Weight')).toHaveValue('154.3');
  await body.save();
  expect(athleteProfileOf(backend.context.store, MARTA.id).weight).toBeCloseTo(154.3);
});

test('a picture uploaded during an edit reaches the side bar', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto(PROFILE);
  const body = cardOn(page, 'Athlete Profile');
  await body.button('Edit').click();
  await body.type('Weight', '64');
  // A screenshot of the heading serves as a valid PNG, so no image file has to be kept for the
  // test.
  const buffer = await body.card.locator('h2').screenshot();
  const [chooser] = await Promise.all([page.waitForEvent('filechooser'), body.button('Upload').click()]);
  await chooser.setFiles({ name: 'me.png', mimeType: 'image/png', buffer });
  await expect(page.locator('.sidebar .avatar img')).toBeVisible();
  // The upload changes the profile during the edit, and the typed weight must not be lost to it.
  await expect(body.field('Weight')).toHaveValue('64');
  await expect(body.button('Update')).toBeVisible();
});

test('Jonas sees that his height is not the verified one', async ({ page, signIn }) => {
  await signIn(JONAS);
  await page.goto(PROFILE);
  // The card is found by its German name, as the page appears in German for Jonas.
  const { card } = cardOn(page, 'Athletenprofil');
  await expect(card).toContainText('186 cms / 181 cms');
  await expect(card.locator('.mismatch')).toHaveText([/Wenn deine Größe nicht/]);
});

test('the K2V bricks follow a start date, and the switch ends on what is stored', async ({ page, signIn }) => {
  const filled = (side: string) => page.locator('dl > div', { hasText: 'Sport Age' }).locator(`.${side} .is-filled`);
  const choice = (name: string) => page.getByRole('button', { name });
  await signIn(MARTA);
  await page.goto(K2V);
  await expect(filled('bike')).toHaveCount(1);

  await page.goto(PROFILE);
  const history = cardOn(page, 'Training Information');
  await history.button('Edit').click();
  await history.type('Run Age', '05142026');
  await expect(history.card).toContainText('not in the future');
  // 2015 was not a leap year, so 29 February does not exist in it.
  await history.type('Run Age', '02292015');
  await expect(history.card).toContainText('Please enter correct date in mm/dd/yyyy format!');
  await history.type('Run Age', '05132022');
  await history.save();
  // With 05/14/2026 refused as future, an age of 4 for a start on 05/13/2022 puts the test's day
  // at 05/13/2026, exactly four years on.
  await expect(history.card.locator('.age.run')).toHaveText('4');

  await page.goto(K2V);
  await expect(filled('run')).toHaveCount(3);
  await Promise.all([page.waitForResponse(/saveprofile/), choice('K2V On').click()]);
  await refuseRequests(page, /saveprofile/);
  // The refused request still gets a response, which is awaited so that the check below sees the
  // switch after the failure. It must go back to On, the last choice that was stored.
  await Promise.all([page.waitForResponse(/saveprofile/), choice('K2V Off').click()]);
  await expect(choice('K2V On')).toHaveAttribute('aria-pressed', 'true');
  expect(await accessibilityFindings(page)).toEqual([]);
});
