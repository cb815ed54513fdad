/*
 * Changes numbers of a session in a browser and checks that saved values last and refused ones are
 * taken back. Each test first meets a refused save, then lifts the refusal and repeats the same
 * step, so the routes must be removed in between. What was kept is read outside the panel: on the
 * day page or in the back end's store.
 */
import { MARTA } from '../backend/account/people.ts';
import { button, dialog, openSession, sessionsOn } from './day-page.ts';
import { accessibilityFindings, expect, refuseRequests, test } from './test.ts';

test.use({ application: 'development' });
test.beforeEach(({ signIn }) => signIn(MARTA));

test('a start time and corrected weather are stored, and the day page shows them', async ({ page, backend }) => {
  await page.goto('/dev/gallery/session-numbers?day=2026-05-12');
  const panel = page.locator('app-session-numbers-complete');
  await panel.getByRole('button', { name: /\d:\d\d [ap]m/ }).click();
  await page.getByRole('textbox', { name: 'Time', exact: true }).fill('11:45');
  await button(page, 'Save').click();
  await button(dialog(page, 'Session time has been updated.'), 'View Session(s)').click();

  const summary = panel.getByRole('button', { name: /°/ });
  await summary.hover();
  // 50 is the first whole number above the upper limit of 49, so the message must appear. 33 lies
  // within the range and can be saved.
  await page.getByRole('textbox', { name: 'Temp' }).fill('50');
  await expect(page.getByText('Please enter some valid value between -18 ~ 49')).toBeVisible();
  await page.getByRole('textbox', { name: 'Temp' }).fill('33');
  expect(await accessibilityFindings(page)).toEqual([]);
  await refuseRequests(page, /re-process/);
  await button(page, 'Save').click();
  await expect(page.getByText('Not possible today.').first()).toBeVisible();
  await expect(summary).not.toContainText('33°');
  // The field isn't filled again: it must still hold 33 after the refusal.
  await page.unroute(/re-process/);
  await button(page, 'Save').click();
  await expect(page.locator('app-session-numbers')).toContainText('33°');

  await openSession(page, sessionsOn(backend.context.store, 12)[0]!);
  await button(page, 'Session menu').click();
  await expect(page.getByRole('dialog')).toContainText('11:45');
  await expect(page.getByRole('textbox', { name: 'Temperature' })).toHaveValue('33');
});

test('what cannot be saved is taken back', async ({ page, backend }) => {
  // An init script runs before the page's own scripts, so it has to be added before the page is
  // opened. Code 1 means that permission was denied.
  await page.addInitScript(() => {
    navigator.geolocation.getCurrentPosition = (_found, failed) => failed!({ code: 1 } as GeolocationPositionError);
  });
  await page.goto('/dev/gallery/session-numbers?day=2026-05-14');
  const run = page.getByRole('region', { name: 'Easy Run' });
  const indoor = run.getByRole('checkbox');
  const place = run.getByRole('combobox');
  await place.click();
  await page.getByRole('option', { name: 'Current' }).click();
  await expect(dialog(page, 'Geolocation')).toContainText('location access turned off');
  await page.keyboard.press('Escape');
  await expect(place).toHaveText('Home');

  await refuseRequests(page, /partialUpdate/);
  await indoor.click();
  await expect(page.getByText('Not possible today.').first()).toBeVisible();
  // The box must be clear again here, or the next click would untick it instead of storing `true`.
  await expect(indoor).not.toBeChecked();
  await page.unroute(/partialUpdate/);
  await indoor.click();
  await button(dialog(page, 'Updated'), 'View Session(s)').click();
  expect(sessionsOn(backend.context.store, 14).find(({ type }) => type === 'run')!.indoor).toBe(true);

  await button(run, 'ULV').click();
  await expect(dialog(page, 'Ulvaric™')).toContainText('physiological stress');
});
