/*
 * Browser tests of the two permission pages, one for access to health data and one for the daily
 * metrics a member tracks. They check that the switch and the tick boxes show what the backend has
 * stored, also when a request is refused or its answer is lost. Several tests go on to the start
 * page, where the choice decides which metrics are offered. Coaches are covered as well, since
 * they can open an athlete's page but not decide there.
 */
import { DANIEL, MARTA, TOM } from '../backend/account/people.ts';
import { TEST_TIME } from '../backend/test-store.ts';
import { button, dialog } from './day-page.ts';
import { moveDate } from './moved-date.ts';
import { expect, loseAnswers, PHONE, refuseRequests, test } from './test.ts';

const HEALTH = '/user/user-profile/permissions/health-related-data';
const METRICS = '/user/user-profile/permissions/daily-metric-tracking';

test('Marta refuses health data after the warning, and her coach cannot allow it again', async ({ page, signIn }) => {
  const access = page.getByRole('switch', { name: 'Allow Access' });
  await signIn(MARTA);
  await page.goto(HEALTH);
  await expect(access).toBeChecked();
  await access.click();
  await expect(dialog(page, 'Confirm')).toContainText('increased injury risk');
  // Leaving the warning must count as a no: nothing changes and the switch stays on.
  await page.keyboard.press('Escape');
  await expect(access).toBeChecked();

  await access.click();
  // Waiting for the response starts before the click so that it cannot be missed, and the page is
  // left only after the answer, as goto could cancel the request.
  await Promise.all([page.waitForResponse(/allowOrNotHealthDevices/), button(page, 'Confirm').click()]);
  await page.goto('/');
  // With health data refused, sleep hours are offered for entry by hand.
  await expect(page.locator('app-daily-metrics').getByRole('button', { name: /Add.*Sleep Hours/ })).toBeVisible();

  await signIn(DANIEL, MARTA);
  await page.goto(HEALTH);
  // The coach gets an error instead of a change, and the switch has to return to off, the
  // athlete's own decision.
  await access.click();
  await expect(page.getByRole('dialog')).toContainText('Only the athlete can decide about health data.');
  await page.keyboard.press('Escape');
  await expect(access).not.toBeChecked();
});

test('the switch shows the consent that is stored, also after a lost answer', async ({ page, signIn }) => {
  const access = page.getByRole('switch', { name: 'Allow Access' });
  await signIn(MARTA);
  await page.goto(HEALTH);
  await loseAnswers(page, /allowOrNotHealthDevices/);
  // Refusing comes first because access starts as allowed. Only that direction asks for
  // confirmation.
  for (const isAllowed of [false, true]) {
    await access.click();
    if (!isAllowed) await button(page, 'Confirm').click();
    await expect(page.getByRole('dialog')).toContainText("we don't know whether this was saved");
    await page.keyboard.press('Escape');
    // The error leaves the outcome open, but the switch must follow the stored value, which did
    // change, and not jump back.
    await expect(access).toBeChecked({ checked: isAllowed });
  }
});

test('nothing is saved that could not be read', async ({ page, signIn }) => {
  await signIn(MARTA);
  await refuseRequests(page, /user\/profile$|getConnectedMetrics/);
  await page.goto(HEALTH);
  await expect(button(page, 'Try Again')).toBeVisible();
  // With the profile unread, the switch has no stored state to show, so it must not be usable.
  await expect(page.getByRole('switch')).toBeDisabled();

  await page.getByRole('link', { name: 'Daily Metric Tracking' }).click();
  await expect(dialog(page, 'Error')).toContainText('Not possible today.');
  await button(page, 'Dismiss').click();
  // Saving now could overwrite the stored choice with ticks that were never loaded.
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
  // Given a list, toHaveText also checks the number of entries, so any metric besides Mood would
  // fail here.
  await expect(page.locator('app-daily-metrics dt')).toHaveText(['Mood']);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('Tom finds the metrics, and keeps his ticks while he connects Garmin in another window', async ({
    page,
    signIn,
  }) => {
    // Set on the whole context, so that the second window shares the moved date.
    await moveDate(page.context(), TEST_TIME);
    await signIn(TOM);
    await page.goto(HEALTH);
    await page.getByRole('link', { name: 'Daily Metric Tracking' }).tap();
    await button(page, 'Clear All').tap();
    await page.getByLabel('Mood').check();
    // The wait has to begin before the tap, or the new window could open unnoticed.
    const opening = page.waitForEvent('popup');
    await button(page, 'Connect Garmin').tap();
    const garmin = await opening;
    await button(garmin, 'Allow').tap();
    await button(dialog(garmin, 'Success'), 'OK').tap();
    await expect(garmin).toHaveURL(METRICS);
    await expect(button(garmin, 'Save')).toBeVisible();
    await expect(button(garmin, 'Connect Garmin')).toHaveCount(0);
    await garmin.close();

    // Windows never lose the focus in a test, so the return to this one is simulated.
    await page.evaluate(() => window.dispatchEvent(new Event('focus')));
    await expect(button(page, 'Connect Garmin')).toHaveCount(0);
    // The connection is refreshed but the form is not: Clear All and the Mood tick were never
    // saved, so reloading the stored choice would bring other ticks back.
    await expect(page.getByRole('checkbox', { checked: true })).toHaveCount(1);
    await expect(page.getByLabel('Mood')).toBeChecked();
  });
});
