/*
 * Checks how the day page copes with answers that are lost, incomplete, refused or unusual. Tests
 * open the page as one athlete and interfere with single requests, by rewriting the answer's text,
 * losing it or aborting the request. What the page then shows is compared with the back end's
 * store or with what it showed before.
 */
import type { Page } from '@playwright/test';
import { MARTA } from '../backend/account/people.ts';
import { DAY_PAGE } from './addresses.ts';
import { button, chooseInMenu, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { expect, loseAnswers, test } from './test.ts';

/**
 * The last dialog in the document, for steps where one dialog may have opened over another.
 */
const topDialog = (page: Page) => page.getByRole('dialog').last();

/** Changes the text of the back end's answers to matching requests. */
const rewrite = (page: Page, request: RegExp, change: (text: string) => string) =>
  page.route(request, async (route) => {
    // The request really reaches the back end, and its effects stay. Only the body is exchanged,
    // while status and headers are those of the real answer.
    const response = await route.fetch();
    await route.fulfill({ response, body: change(await response.text()) });
  });

test('a move whose answer is lost ends in an error over the day as it is now', async ({ page, backend, signIn }) => {
  await signIn(MARTA);
  await openSession(page, sessionsOn(backend.context.store, 14)[0]!);
  await loseAnswers(page, /schedule\/move/);
  await chooseInMenu(page, 'Move Session');
  await button(topDialog(page), 'May 18, 2026').click();
  await button(topDialog(page), 'Move Session').click();
  // The store is asked directly: the move did take place, although the page never hears of it.
  await expect.poll(() => sessionsOn(backend.context.store, 18)).toHaveLength(1);

  await button(page, 'DISMISS').click();
  // The moved session was the first of its day, so the page must now show another one.
  await expect(sessionHeading(page)).toHaveText('Leg Strength');
});

test('an assessment that is answered without its id replaces the session on show', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(MARTA);
  await page.goto(`${DAY_PAGE}?day=5/14/2026`);
  // Waits for the first session, so that the heading expected at the end can only come from a
  // change.
  await expect(sessionHeading(page)).toHaveText(sessionsOn(backend.context.store, 14)[0]!.title);
  await rewrite(page, /with-assessment/, () => '{"header":{"status":"success"}}');
  await chooseInMenu(page, 'Perform Assessment');
  await page.getByRole('dialog').getByText('Select Assessment Type').click();
  await page.getByText('5K Time Trial').click();
  await button(page, 'Save & Add Assessment').click();
  await expect(sessionHeading(page)).toHaveText(/Time Trial/);
});

test('the session menu is still there when an entry is cancelled', async ({ page, backend, signIn }) => {
  await signIn(MARTA);
  await openSession(page, sessionsOn(backend.context.store, 14)[0]!);
  await chooseInMenu(page, 'Download Session');
  await expect(button(page, 'Export Session')).toBeVisible();
  await page.keyboard.press('Escape');
  // Escape closes the entry that was opened, and must leave the menu around it open.
  await expect(button(page, 'Export Session')).toBeHidden();
  await expect(button(page, 'Copy Session')).toBeVisible();
});

test('the score stays when more weeks cannot be read', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto(DAY_PAGE);
  const card = page.locator('app-tavrin-score');
  await card.getByText('4 Week').click();
  // Waits until the score is there. The text is read only once below, without a retry.
  await expect(card).toContainText('~');
  const before = await card.innerText();

  await page.route(/weekworkload/, (route) => route.abort());
  // The wait is listed first, so it is already listening when the click sends the request.
  await Promise.all([page.waitForEvent('requestfailed'), card.getByText('8 Week').click()]);
  // A failure that changes nothing gives no sign to wait for. The second frame begins after the
  // first has been drawn, which gives a wrong change time to appear.
  await page.evaluate(() => new Promise((drawn) => requestAnimationFrame(() => requestAnimationFrame(drawn))));
  expect(await card.innerText()).toBe(before);
});

test('a free-text metric is shown as it was typed', async ({ page, signIn }) => {
  await signIn(MARTA);
  // Turns each metric into one without options, so a selectedValue of "3" or null becomes
  // "weather". The first pattern stops at the nearest closing bracket, and would cut off options
  // that contain a list themselves.
  const metrics = (text: string) =>
    text
      .replaceAll(/"metricOptions":\[.*?\]/g, '"metricOptions":null')
      .replaceAll(/"selectedValue":("[^"]*"|null)/g, '"selectedValue":"weather"');
  await rewrite(page, /getMetricsDetails/, metrics);
  await page.goto(DAY_PAGE);
  await expect(page.locator('app-daily-metrics dd').first()).toHaveText('weather');
});
