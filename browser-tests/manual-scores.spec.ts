/*
 * Checks threshold values that a member types in by hand, first in the onboarding checklist and
 * then in the threshold history. The clock is installed and the member signed in before each test,
 * and the tests then move the backend to the onboarding step they need before opening the page.
 * Values are typed key by key, because the fields format and limit the input as it comes.
 */
import type { Page } from '@playwright/test';
import { NORA } from '../backend/account/people.ts';
import { advanceNora, card, CHECKLIST, press } from './checklist.ts';
import { button, dialog } from './day-page.ts';
import { accessibilityFindings, expect, installClock, PHONE, refuseRequests, test } from './test.ts';
import { historyOn } from './threshold-history.ts';

const field = (page: Page, name: string) => page.getByRole('dialog').getByRole('textbox', { name });

/**
 * Setting the value in one go would pass by the field's handling of single keys, which several
 * tests depend on. The field is emptied first, so that old digits do not mix with the new ones.
 */
async function type(page: Page, name: string, keys: string): Promise<void> {
  await field(page, name).clear();
  await field(page, name).pressSequentially(keys);
}

async function openManualEntry(page: Page, title: string): Promise<void> {
  await press(page, title);
  await button(page, /^Manually Enter/).click();
  await expect(field(page, 'Longest')).toBeVisible();
}

test.beforeEach(installClock);

test.beforeEach(({ signIn }) => signIn(NORA));

test('a swim within the bounds gives one score in gauge, side bar and card', async ({ page, backend }) => {
  await advanceNora(backend, 'complete-basic-profile');
  await page.goto(CHECKLIST);
  await openManualEntry(page, 'SwimQor Score');
  // The digits become 04:22, one second beyond the slowest pace allowed, so the entry must be
  // refused and Save stay disabled.
  await type(page, 'Current Swim Performance', '422');
  await type(page, 'Longest', '4500');
  await expect(page.getByText('Swim pace must be between 00:52 and 04:21')).toBeVisible();
  await expect(button(page, 'Save')).toBeDisabled();
  expect(await accessibilityFindings(page)).toEqual([]);

  await type(page, 'Current Swim Performance', '158');
  await page.keyboard.press('ArrowLeft');
  // The point is typed in the middle of 01:58 and must leave the value as it was.
  await page.keyboard.press('.');
  await expect(field(page, 'Current Swim Performance')).toHaveValue('01:58');
  await expect(button(page, 'Save')).toBeEnabled();
  await page.keyboard.press('Enter');
  const gauge = dialog(page, 'Your SwimQor score has been calculated!').locator('.is-gauge b');
  // The gauge is awaited until it holds a whole number, since reading its text does not wait. That
  // number is then expected in the side bar and on the card.
  await expect(gauge).toHaveText(/^\d+$/);
  const score = await gauge.innerText();
  await expect(page.locator('.sidebar .ring-sm').first()).toContainText(score);

  await page.keyboard.press('Escape');
  await expect(card(page, 'SwimQor Score').locator('.ring')).toHaveText(score);
});

test('the answers stand in the threshold history, and can be edited there', async ({ page, backend, signIn }) => {
  await advanceNora(backend, 'complete-registration');
  // The sign-in before the test came when the registration was still unfinished, so the member
  // signs in again.
  await signIn(NORA);
  const { open, reopen, fill, flow, rows } = historyOn(page);
  // The history converts a swim's pace to that in a 50-metre pool, so it differs from the entered one.
  for (const [discipline, label, answered, edited, shown] of [
    ['Swim', 'Pace', '01:44', '01:40', '1:42 /100'],
    ['Bike', 'FTP', '180', '195', '195'],
    ['Run', 'Assessment Duration', '00:25:00', '00:24:10', '24:10'],
  ] as const) {
    await open(discipline);
    // A single row: the answer from the onboarding is the history's first entry.
    await expect(rows).toHaveCount(1);
    await reopen();
    await expect(field(page, label)).toHaveValue(answered);
    await fill({ [label]: edited });
    await button(page, 'Confirm & Save').click();
    await expect(flow).toBeHidden();
    // The edited value must appear in the row, in the history's own form: 00:24:10 is shown as
    // 24:10.
    await expect(rows).toContainText([shown]);
  }
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a refused save keeps what was typed and the entry open, and Back leads to the choice', async ({
    page,
    backend,
  }) => {
    await advanceNora(backend, 'saveswim');
    await refuseRequests(page, '**/savebike');
    await page.goto('/onboard/landing-page');
    await openManualEntry(page, 'BikeQor Score');
    await button(page, 'Enter a recent threshold value').tap();
    // The letter is dropped, and of the digits 2, 1, 0 and 5 the field takes three, which gives
    // the 210 expected below.
    await type(page, 'Threshold Power', '2x105');
    await type(page, 'Longest', '20000');
    await button(page, 'Save').tap();
    await expect(dialog(page, 'Oops!')).toContainText('Unable to save bike data');
    await page.keyboard.press('Escape');
    // The message must be gone before the entry is looked at, because the fields are searched for
    // in whatever dialog is open.
    await expect(page.locator('lib-confirmation-modal-v2')).toHaveCount(0);
    await expect(field(page, 'Threshold Power')).toHaveValue('210');

    // Back goes one step at a time: from the threshold to the performance, and from there to the
    // choice of method.
    await button(page, 'Back').tap();
    await expect(field(page, 'Current Bike Performance')).toBeVisible();
    await button(page, 'Back').tap();
    await expect(page.getByText('How would you like to calculate your BikeQor score?')).toBeVisible();
    expect(await accessibilityFindings(page)).toEqual([]);
    await button(page, 'Close').tap();
    // The card still offers to start, so the refused save has not been counted as done.
    await expect(button(card(page, 'BikeQor Score'), 'START')).toBeVisible();
  });
});
