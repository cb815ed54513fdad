import type { Page } from '@playwright/test';
import { expect, overflowsSideways, PHONE, test } from './test.ts';
import { swipe } from './touch.ts';

test.use({ application: 'development' });

async function open(page: Page, name: string) {
  await page.goto('/dev/gallery');
  const section = page.getByRole('region', { name });
  const canvas = section.getByRole('img').locator('canvas');
  await canvas.evaluate((it) => it.scrollIntoView({ block: 'center' }));
  const { x, y, width, height } = (await canvas.boundingBox())!;
  return {
    section,
    output: section.getByRole('status'),
    at: (across: number, down: number) => [x + across * width, y + down * height] as const,
    press: (name: string) => section.getByRole('button', { name }).click(),
  };
}

test('curves tell their values, zoom by button and wheel, pan, and shrink with the window', async ({ page }) => {
  const { section, output, at, press } = await open(page, 'Chart of curves');
  await page.mouse.move(...at(0.5, 0.5));
  await expect(section.locator('.tooltip')).toContainText(/Power:\d+Heart Rate:\d+/);

  await press('Zoom in');
  await expect(output).toHaveText('22.5 to 67.5');
  // The drag goes on although each of its steps brings a new option.
  await page.mouse.move(...at(0.9, 0.5));
  await page.mouse.down();
  await page.mouse.move(...at(0.7, 0.5));
  await expect(output).not.toHaveText('22.5 to 67.5');
  await page.mouse.move(...at(0.1, 0.5), { steps: 4 });
  await page.mouse.up();
  await expect(output).toHaveText('45.0 to 90.0');

  await press('Reset');
  await expect(output).toHaveText('All');
  await page.mouse.move(...at(0.5, 0.5));
  await page.mouse.wheel(0, -100);
  await expect(output).toHaveText(/^1?\d\.\d to [78]\d\.\d$/);

  await page.setViewportSize(PHONE.viewport);
  await expect.poll(async () => (await section.locator('canvas').boundingBox())!.width).toBeLessThan(390);
  await expect.poll(() => overflowsSideways(page)).toBe(false);
});

test('a bar reports its click, and the legend takes a series away', async ({ page }) => {
  const { output, at, press } = await open(page, 'Chart of bars');
  await page.mouse.click(...at(0.635, 0.8));
  await expect(output).toHaveText('bike 310');
  await press('Bike');
  await page.mouse.click(...at(0.635, 0.8));
  await expect(output).toHaveText('run 140');
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a swipe upwards over a chart scrolls the page', async ({ page }) => {
    const { section } = await open(page, 'Chart of curves');
    const before = (await section.boundingBox())!.y;
    await swipe(section.locator('canvas'), 'up');
    await expect.poll(async () => (await section.boundingBox())!.y).toBeLessThan(before - 50);
  });
});
