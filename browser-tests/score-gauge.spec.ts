/*
 * Checks the score gauge in the development gallery: its accessible names with and without a
 * score, and the lengths of its arcs before and after its container is narrowed.
 */
import { MARTA } from '../backend/account/people.ts';
import { accessibilityFindings, expect, test } from './test.ts';

test.use({ application: 'development' });

test('the gauge speaks the newest score, and follows the width of its container', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto('/dev/gallery/score-gauge');
  const bike = page.getByRole('img', { name: 'Qor Score, Bike: 71, Highly Competitive' });
  const arcs = bike.locator('circle');
  await expect(arcs.first()).toHaveCSS('stroke-dasharray', '688px');

  await bike.evaluate((gauge) => (gauge.parentElement!.style.width = '230px'));
  // The track now measures 501px, and the last arc fills 71 percent of it for the score 71: 0.71 ×
  // 501 is about 356.
  await expect(arcs.first()).toHaveCSS('stroke-dasharray', '501px');
  await expect(arcs.last()).toHaveCSS('stroke-dasharray', '356px, 272px');

  const samples = page.getByRole('region', { name: 'On a dark ground' }).getByRole('img', { name: 'Qor Score' });
  await expect(samples).toHaveCount(2);
  await expect(samples.last()).toHaveAccessibleName('Qor Score, Run: none yet');
  await expect(samples.last()).not.toContainText(/\d/);
  expect(await accessibilityFindings(page)).toEqual([]);
});
