import { MARTA } from '../backend/account/people.ts';
import { DAY_PAGE } from './addresses.ts';
import { button } from './day-page.ts';
import { expect, PHONE, test } from './test.ts';

test.use(PHONE);
test.beforeEach(({ signIn }) => signIn(MARTA));

test('above the phone’s keyboard, the line that is written and its button stay free', async ({ page }) => {
  await page.goto(DAY_PAGE);
  await button(page, 'Coach Communication').tap();
  const field = page.getByRole('main').getByRole('textbox').last();
  await field.tap();
  await page.setViewportSize({ width: 390, height: 480 });
  for (let line = 0; line < 9; line++) await page.keyboard.press('Enter');
  await page.keyboard.type('Felt easy');
  // The frame's menu must not come back under the finger.
  const { x, y, width, height } = (await button(page, 'Add').boundingBox())!;
  expect(y + height).toBeLessThan(480);
  await page.touchscreen.tap(x + width / 2, y + height / 2);
  await expect(page.getByRole('article').getByText('Felt easy')).toBeVisible();
  await expect(page.getByRole('navigation', { name: 'Main' })).toBeVisible();
});
