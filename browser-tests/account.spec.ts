import type { Page } from '@playwright/test';
import { contactRecordOf } from '../backend/account/contact.ts';
import { DANIEL, INES, MARTA, TOM } from '../backend/account/people.ts';
import { type Backend, DEFAULT_DEMO_PASSWORD } from '../backend/server.ts';
import { button } from './day-page.ts';
import { accessibilityFindings, expect, noteMoves, PHONE, refuseRequests, test } from './test.ts';

const ACCOUNT = '/user/user-profile/account-settings';
const NEW_PASSWORD = 'Cadence-92x';

const field = (page: Page, name: string) => page.getByRole('main').getByLabel(name, { exact: true });

async function canLogIn({ server }: Backend, email: string, password: string): Promise<boolean> {
  const payload = { header: {}, body: { userName: email, password } };
  const answer = await server.inject({ method: 'POST', url: '/athletesvcs/athlete/user/login', payload });
  return answer.json().header.status === 'success';
}

async function changePassword(page: Page, oldPassword: string): Promise<void> {
  await field(page, 'Old Password').fill(oldPassword);
  await field(page, 'New Password').fill(NEW_PASSWORD);
  await field(page, 'Re-type Password').fill(NEW_PASSWORD);
  await button(page, 'Change').click();
}

test('Marta moves abroad, takes a free email address, and reads Spanish from then on', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(MARTA);
  await page.goto(ACCOUNT);
  await button(page, 'Edit').click();
  await expect(field(page, 'City')).toHaveValue('Freiburg');
  await expect(button(page, 'Save')).toBeDisabled();

  await field(page, 'Email Address').fill(TOM.email);
  await expect(button(page, 'Save')).toBeDisabled();
  await expect(page.getByText('This email address is already in use')).toBeVisible();
  expect(await accessibilityFindings(page)).toEqual([]);
  await button(page, 'Cancel').click();
  await button(page, 'Edit').click();
  await expect(field(page, 'Email Address')).toHaveValue(MARTA.email);
  await expect(page.locator('.has-error')).toHaveCount(0);

  await field(page, 'Email Address').fill('marta@rieger.family');
  await field(page, 'Country').selectOption('United States');
  await field(page, 'State / Province').selectOption('Colorado');
  await field(page, 'City').fill('Boulder');
  await field(page, 'Phone').clear();
  await field(page, 'Phone').pressSequentially('30355501999');
  await expect(field(page, 'Phone')).toHaveValue('(303) 555-0199');
  await field(page, 'National Governing Body').selectOption({ index: 7 });
  await page.getByRole('combobox', { name: 'Default Language' }).click();
  await page.getByRole('option', { name: 'Spanish' }).click();

  await refuseRequests(page, /updatecontactinfo/);
  await button(page, 'Save').click();
  await expect(page.getByRole('dialog')).toContainText('Not possible today.');
  await page.keyboard.press('Escape');
  expect(await page.evaluate(() => localStorage['athleteProfile'])).toContain('"defaultLanguageCode":"en"');

  await page.unrouteAll();
  await button(page, 'Save').click();
  await expect(page.getByRole('form', { name: 'Información de usuario' })).toContainText('Boulder CO, 79102');
  await expect(page.getByRole('banner')).toContainText(/correo/i);
  expect(contactRecordOf(backend.context.store, MARTA.id)).toMatchObject({ mobilePhone: '3035550199', ngbId: 7 });
  expect(await canLogIn(backend, 'marta@rieger.family', DEFAULT_DEMO_PASSWORD)).toBe(true);
});

test('a wrong old password is refused, and the new one signs in', async ({ page, signIn, backend }) => {
  await signIn(MARTA);
  await page.goto(ACCOUNT);
  await button(page, 'Edit').click();
  await page.getByRole('link', { name: 'Update Password' }).click();
  await changePassword(page, 'Wrong-1234');
  await expect(page.getByRole('alert')).toHaveText('The current password is not correct.');
  await changePassword(page, DEFAULT_DEMO_PASSWORD);
  await expect(page.getByRole('alert')).toHaveText('Your password has been changed.');
  expect(await canLogIn(backend, MARTA.email, NEW_PASSWORD)).toBe(true);

  await page.route(/change-password/, (route) => route.abort());
  await button(page, 'Change').click();
  await expect(page.getByRole('alert')).toContainText("we don't know whether this was saved");
  await field(page, 'New Password').fill('Another-1');
  await expect(page.getByText('Passwords must match')).toBeVisible();
  await expect(button(page, 'Change')).toBeDisabled();
});

test('Daniel changes his own password, and of Marta only what a coach may', async ({ page, signIn, backend }) => {
  await signIn(DANIEL);
  await page.goto('/coach/coachProfile/change-password');
  await changePassword(page, DEFAULT_DEMO_PASSWORD);
  await expect(page.getByRole('alert')).toHaveText('Your password has been changed.');
  expect(await canLogIn(backend, DANIEL.email, NEW_PASSWORD)).toBe(true);

  await signIn(DANIEL, MARTA);
  await page.goto(ACCOUNT);
  await button(page, 'Verify Identity').click();
  await expect(page.getByRole('alert')).toHaveText('Only the athlete can verify their identity.');
  await button(page, 'Edit').click();
  await expect(field(page, 'Email Address')).not.toBeEditable();
  await field(page, 'Phone').fill('+49 761 42');
  await button(page, 'Save').click();
  await expect(page.getByText('+49 761 42')).toBeVisible();

  await page.goto(`${ACCOUNT}/change-password`);
  await changePassword(page, DEFAULT_DEMO_PASSWORD);
  await expect(page.getByRole('alert')).toHaveText('Only the athlete can change the password.');
});

test('a secondary coach is turned away from account and password', async ({ page, signIn }) => {
  await signIn(INES, MARTA);
  for (const path of [ACCOUNT, `${ACCOUNT}/change-password`]) {
    await page.goto(path);
    await expect(page).toHaveURL('/page-not-found');
  }
  await signIn(INES);
  await page.goto('/coach/coachProfile/change-password');
  await expect(page).toHaveURL('/coach/coachAthletes');
});

test('Marta passes the identity check, and both pages show what was verified', async ({ page, signIn }) => {
  const reports: string[] = [];
  page.on('request', (request) => request.url().includes('/verification/complete/') && reports.push(request.url()));
  await signIn(MARTA);
  await page.goto(ACCOUNT);
  await button(page, 'Verify Identity').click();
  await field(page, 'Name on the document').fill('Marta Anna Rieger');
  await field(page, 'Date of Birth').fill('1990-04-17');
  await field(page, 'Height (cm)').fill('172');
  await button(page, 'Pass').click();
  await expect(page.getByText('In progress')).toBeVisible();
  await expect(page.getByText('Verified', { exact: true })).toBeVisible({ timeout: 10_000 });
  await expect(page.getByText('/ Marta Anna Rieger')).toBeVisible();
  expect(reports).toEqual([reports[0], reports[0]]);

  await page.goto('/user/user-profile/athlete-profile-settings');
  await expect(page.getByText('04/17/1990 / 04/17/1990')).toBeVisible();
  await expect(page.getByText('171 cms / 172 cms')).toBeVisible();
  await expect(page.locator('.mismatch')).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('the card stays in place when the identity check arrives, however late that is', async ({ page, signIn }) => {
    await signIn(MARTA);
    await noteMoves(page);
    for (const isLate of [false, true]) {
      const { promise: held, resolve: answer } = Promise.withResolvers<void>();
      await page.route(/my-plan/, (route) => held.then(() => route.continue()), { times: 1 });
      const contact = page.waitForResponse(/sub\/get/);
      await page.goto(ACCOUNT);
      await contact;
      if (isLate) await button(page, 'Edit').waitFor();
      answer();
      await button(page, 'Verify Identity').waitFor();
      await expect(button(page, 'Edit')).toBeVisible();
      expect(await page.evaluate('moved')).not.toContain('FORM');
    }
  });
});
