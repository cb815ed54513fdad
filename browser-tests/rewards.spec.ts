import { athleteOf } from '../backend/account/members.ts';
import { type Person, SAM } from '../backend/account/people.ts';
import { standingOf } from '../backend/gamification/standing.ts';
import type { Context } from '../backend/kit/area.ts';
import { unreadOf } from '../backend/notifications/notifications.ts';
import { completeByHand } from '../backend/schedule/completion.ts';
import { sessions, sessionsBetween } from '../backend/schedule/sessions.ts';
import { accessibilityFindings, expect, test } from './test.ts';

const ON_TARGET = { warmUp: 1, mainSet: 3 };

/** As if from another device: the application learns of it with its next request. */
function rideAsPrescribed({ store, today }: Context, { id }: Person): void {
  const ride = sessionsBetween(store, id, today(), today()).find(({ completion }) => !completion)!;
  store.put(sessions, completeByHand(athleteOf(store, id), ride, ride.plannedSeconds, ON_TARGET));
}

test('a perfect session brings a bonus and a level, each once', async ({ page, backend: { context }, signIn }) => {
  const level = standingOf(context, SAM.id).level + 1;
  rideAsPrescribed(context, SAM);
  await signIn(SAM);
  await page.goto('/');

  const bonus = page.getByRole('dialog', { name: 'YOU’VE EARNED A Unicorn' });
  await bonus.getByRole('button', { name: 'Play' }).click();
  await expect(bonus.getByRole('progressbar')).toBeVisible();
  await bonus.getByRole('button', { name: 'Learn about this bonus' }).click();
  await page.getByRole('dialog', { name: 'Weekly XP Bonuses' }).getByRole('button', { name: 'Dismiss' }).click();
  await bonus.getByRole('button', { name: 'Get Back to My Training' }).click();

  const levelUp = page.getByRole('dialog', { name: 'You Leveled Up' });
  await expect(levelUp.getByText(String(level), { exact: true })).toBeVisible();
  expect(await accessibilityFindings(page)).toEqual([]);
  await levelUp.getByRole('button', { name: 'Unlock Perks' }).click();
  await expect(page).toHaveURL('/perks');
  expect(unreadOf(context.store, SAM.id)).toMatchObject([{ notificationType: 'ABOUT_THALOR' }]);
});

test("the partner athlete's card stays until it is sent away", async ({ page, signIn }) => {
  await signIn(SAM);
  await page.goto('/');
  const card = page.getByRole('button', { name: 'Get to know Korvid with Thalor' });

  await card.click();
  await page.getByRole('dialog', { name: 'THALOR' }).getByRole('button', { name: 'Close' }).click();
  await card.click();
  await page.getByRole('button', { name: 'Don’t show this again' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(card).toBeHidden();
});
