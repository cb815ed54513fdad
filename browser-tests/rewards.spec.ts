/*
 * Follows Sam through the rewards for a completed session and through the card for the partner
 * athlete. Completing the ride opens the bonus dialog first and the level dialog after it, and the
 * store then tells which notifications are still unread. The card's tests go by what closes it for
 * the moment and what removes it.
 */
import { SAM } from '../backend/account/people.ts';
import { standingOf } from '../backend/gamification/standing.ts';
import { unreadOf } from '../backend/notifications/notifications.ts';
import { HOME } from './addresses.ts';
import { button } from './day-page.ts';
import { accessibilityFindings, expect, PHONE, test } from './test.ts';

test('a perfect session brings a bonus and a level, each once', async ({ page, backend: { context }, signIn }) => {
  // Read before the ride is completed, because the expected level is one more than the level at
  // this point.
  const before = standingOf(context, SAM.id);
  const level = before.level + 1;
  // The date comes from the backend's own idea of Sam's today, so the test does not depend on the
  // machine's calendar.
  const ride = before.sessions.find(
    ({ date, sessionType }) => date === context.today(SAM.id) && sessionType === 'bike',
  )!;
  await signIn(SAM);
  await page.goto(`/season-planner/training-phase/weekly-summary/daily-workout?sessionId=${ride.sessionId}`);
  await expect(page.getByText(`LVL ${before.level}`)).toBeVisible();

  await page.getByRole('main').getByRole('button', { name: /menu/i }).click();
  await page.getByRole('button', { name: 'Manually Complete' }).click();
  const completion = page.getByRole('dialog', { name: 'Manually Complete' });
  await completion.getByLabel('Warm Up').selectOption('Completed as Written');
  await completion.getByLabel('Main Set').selectOption('100% of Intensity');
  await completion.getByRole('button', { name: 'Manually Complete' }).click();
  await expect(completion).toBeHidden();

  const bonus = page.getByRole('dialog', { name: 'YOU’VE EARNED A Unicorn' });
  await bonus.getByRole('button', { name: 'Play' }).click();
  await expect(bonus.getByRole('progressbar')).toBeVisible();
  await bonus.getByRole('button', { name: 'Learn about this bonus' }).click();
  // The explanation opens over the bonus dialog. Dismissing it must lead back there, as the next
  // step presses a button in that dialog.
  await page.getByRole('dialog', { name: 'Weekly XP Bonuses' }).getByRole('button', { name: 'Dismiss' }).click();
  await bonus.getByRole('button', { name: 'Get Back to My Training' }).click();

  const levelUp = page.getByRole('dialog', { name: 'You Leveled Up' });
  await expect(levelUp.getByText(String(level), { exact: true })).toBeVisible();
  // Asks just for presence in the document, since the level dialog is still open here.
  await expect(page.getByText(`LVL ${level}`)).toBeAttached();
  expect(await accessibilityFindings(page)).toEqual([]);
  await levelUp.getByRole('button', { name: 'Unlock Perks' }).click();
  await expect(page).toHaveURL('/perks');
  // The array has to match in length too, so one unread notification may remain. A bonus or level
  // left unread would be shown a second time, and would fail here.
  expect(unreadOf(context.store, SAM.id)).toMatchObject([{ notificationType: 'ABOUT_THALOR' }]);
});

test("the partner athlete's card stays until it is sent away", async ({ page, signIn }) => {
  await signIn(SAM);
  await page.goto('/');
  const card = page.getByRole('button', { name: 'Get to know Korvid with Thalor' });

  await card.click();
  await page.getByRole('dialog', { name: 'THALOR' }).getByRole('button', { name: 'Close' }).click();
  // The second click proves that Close left the card in place; it goes away with the next button.
  await card.click();
  await page.getByRole('button', { name: 'Don’t show this again' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(card).toBeHidden();
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test("the partner athlete's card stands under the day", async ({ page, signIn }) => {
    await signIn(SAM);
    await page.goto(`${HOME}?minDate=05/14/2026`);
    // Restore the day, because the application looks for new notifications after a change.
    await expect(button(page, 'Day actions')).toBeEnabled();
    // The buttons are tapped strictly in this order, down to the confirmation, and the card is
    // then looked for without a reload.
    for (const name of ['Day actions', 'Restore', 'Confirm']) await button(page, name).tap();
    await page.getByRole('button', { name: 'Get to know Korvid with Thalor' }).tap();
    await expect(page.getByRole('dialog', { name: 'THALOR' })).toBeVisible();
  });
});
