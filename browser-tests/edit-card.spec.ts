/*
 * Tests the edit card and its parts on the development gallery, signed in as Tom. The helpers look
 * for fields and buttons only inside the "Your body" form, and each entry is typed key by key and
 * then left, as the card tidies its values. The tests follow an edit through refusal, cancelling
 * and saving, up to the profile in the back end's store, then a picture upload during an edit, and
 * a state field that changes with the country.
 */
import type { Page } from '@playwright/test';
import { athleteProfileOf } from '../backend/account/members.ts';
import { TOM } from '../backend/account/people.ts';
import { accessibilityFindings, expect, refuseRequests, test } from './test.ts';

test.use({ application: 'development' });

test.beforeEach(async ({ page, signIn }) => {
  await signIn(TOM);
  await page.goto('/dev/gallery');
});

const cardOn = (page: Page) => page.getByRole('form', { name: 'Your body' });
const press = (page: Page, name: string) => cardOn(page).getByRole('button', { name }).click();

/**
 * Leaves the field after typing, since the expected values are the tidied ones, such as 5'09" for
 * 5'9. Returns the field so that the caller can check this.
 */
async function type(page: Page, name: string, keys: string) {
  const field = cardOn(page).getByRole('textbox', { name });
  await field.clear();
  await field.pressSequentially(keys);
  await field.blur();
  return field;
}

test('a card refuses wrong entries, forgets a cancelled edit, and saves', async ({ page, backend }) => {
  const card = cardOn(page);
  await press(page, 'Edit');
  // February 30 does not exist, and 5 alone is no complete height. Both fields are wrong, and the
  // focus goes to the first.
  await type(page, 'Born', '02302000');
  await type(page, 'Body height', '5');
  await press(page, 'Save');
  await expect(card.getByRole('textbox', { name: 'Born' })).toBeFocused();
  await expect(card).toContainText('Please format date as MM/DD/YYYY.');
  await expect(card).toContainText('Invalid Format');
  expect(await accessibilityFindings(page)).toEqual([]);

  await press(page, 'Cancel');
  await expect(card.getByRole('button', { name: 'Edit' })).toBeFocused();
  await press(page, 'Edit');
  await expect(card).not.toContainText('Invalid Format');
  // The height from before the edit is back, instead of the 5 that was typed.
  await expect(card.getByRole('textbox', { name: 'Body height' })).toHaveValue(/^\d'\d\d"$/);

  await type(page, 'Born', '3/7/1989');
  await expect(await type(page, 'Body height', `5'9`)).toHaveValue(`5'09"`);
  await expect(await type(page, 'Body weight', '160,05')).toHaveValue('160.05');
  await refuseRequests(page, /saveprofile/);
  await press(page, 'Save');
  await expect(card.getByRole('alert')).toHaveText('Not possible today.');

  // The failed save left the card in its edit with all entries, so Save is simply pressed again.
  await page.unrouteAll();
  await press(page, 'Save');
  await expect(card.locator('b')).toHaveText(['03/07/1989', `5'09"`, '160.05 lbs']);
  // The height is stored in inches: 5 × 12 + 9 = 69.
  expect(athleteProfileOf(backend.context.store, TOM.id)).toMatchObject({ dob: '03/07/1989', height: 69 });
});

test('a picture is uploaded in the middle of an edit', async ({ page }) => {
  const card = cardOn(page);
  async function choose(button: string, buffer: Buffer): Promise<void> {
    const [chooser] = await Promise.all([page.waitForEvent('filechooser'), press(page, button)]);
    await chooser.setFiles({ name: 'me.png', mimeType: 'image/png', buffer });
  }
  await press(page, 'Edit');
  const weight = await type(page, 'Body weight', '150');
  // The name and type claim a PNG but the bytes are plain text, so the card has to look at the
  // content.
  await choose('Upload', Buffer.from('no picture'));
  await expect(card.getByRole('alert')).toContainText('Please choose a JPEG');
  // A screenshot of the heading serves as a real PNG.
  await choose('Upload', await card.locator('h2').screenshot());
  await expect(card.locator('lib-avatar img')).toHaveJSProperty('complete', true);
  // The weight was not saved yet, and the upload must not reset it.
  await expect(weight).toHaveValue('150');
});

test('the state follows the country', async ({ page }) => {
  const section = page.getByRole('region', { name: 'Edit card' });
  // Found by label and not by role, because the state turns from a list into a text box below.
  const [country, state] = [section.getByLabel('Country'), section.getByLabel('State')];
  await expect(state).toHaveValue('TX');
  await expect(section.getByRole('status')).toContainText('Texas');
  // The first option is skipped. Three countries come ahead of the alphabetical order, which
  // begins with Afghanistan.
  expect((await country.locator('option').allInnerTexts()).slice(1, 5)).toEqual([
    'United States',
    'Canada',
    'Australia',
    'Afghanistan',
  ]);

  // Autofill also sends this event for a country that stays the same.
  await country.dispatchEvent('change');
  await expect(state).toHaveValue('TX');

  await country.selectOption('GB');
  await expect(section.getByRole('textbox', { name: 'State' })).toHaveValue('');
  // Spaces alone count as empty in a required field.
  await state.fill('  ');
  await state.blur();
  await expect(section).toContainText('This field is required');
});
