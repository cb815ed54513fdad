import { DANIEL, MARTA, TOM } from '../backend/account/people.ts';
import { button, dialog } from './day-page.ts';
import { expect, PHONE, refuseRequests, test } from './test.ts';

const HEALTH = '/user/user-profile/permissions/health-related-data';
const METRICS = '/user/user-profile/permissions/daily-metric-tracking';

test('Marta refuses health data after the warning, and her coach cannot allow it again', async ({ page, signIn }) => {
  const access = page.getByRole('switch', { name: 'Allow Access' });
  await signIn(MARTA);
  await page.goto(HEALTH);
  await expect(access).toBeChecked();
  await access.click();
  await expect(dialog(page, 'Confirm')).toContainText('increased injury risk');
  await page.keyboard.press('Escape');
  await expect(access).toBeChecked();

  await access.click();
  await Promise.all([page.waitForResponse(/allowOrNotHealthDevices/), button(page, 'Confirm').click()]);
  await page.goto('/');
  await expect(page.locator('app-daily-metrics').getByRole('button', { name: /Add.*Sleep Hours/ })).toBeVisible();

  await signIn(DANIEL, MARTA);
  await page.goto(HEALTH);
  await access.click();
  await expect(page.getByRole('dialog')).toContainText('Only the athlete can decide about health data.');
  await page.keyboard.press('Escape');
  await expect(access).not.toBeChecked();
});

test('nothing is saved that could not be read', async ({ page, signIn }) => {
  await signIn(MARTA);
  await refuseRequests(page, /user\/profile$|getConnectedMetrics/);
  await page.goto(HEALTH);
  await expect(button(page, 'Try Again')).toBeVisible();
  await expect(page.getByRole('switch')).toBeDisabled();

  await page.getByRole('link', { name: 'Daily Metric Tracking' }).click();
  await expect(dialog(page, 'Error')).toContainText('Not possible today.');
  await button(page, 'Dismiss').click();
  await expect(button(page, 'Save')).toBeDisabled();
});

test("Marta tracks her mood alone, and today's page offers it", async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto(METRICS);
  await expect(page.getByLabel('Sleep Hours Garmin Health')).toBeChecked();
  await expect(button(page, 'Connect Garmin')).toHaveCount(0);
  await button(page, 'Clear All').click();
  await page.getByLabel('Mood').check();
  await button(page, 'Save').click();
  await expect(dialog(page, 'Metrics Saved')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.goto('/');
  await expect(page.locator('app-daily-metrics dt')).toHaveText(['Mood']);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('Tom finds the metrics, connects Garmin there and returns to them', async ({ page, signIn }) => {
    await signIn(TOM);
    await page.goto(HEALTH);
    await page.getByRole('link', { name: 'Daily Metric Tracking' }).tap();
    await button(page, 'Connect Garmin').tap();
    await button(page, 'Allow').tap();
    await button(dialog(page, 'Success'), 'OK').tap();
    await expect(page).toHaveURL(METRICS);
    await expect(page.getByLabel('Mood')).toBeVisible();
    await expect(button(page, 'Connect Garmin')).toHaveCount(0);
  });
});
