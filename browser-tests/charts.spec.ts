/*
 * Plays mouse, keyboard and fingers on the charts of a gallery page and reads the outcome from the
 * status text beside each chart. `open` finds a chart and turns fractions of its width and height
 * into positions on the screen, which the gestures then use. The curves span 0 to 90, so the
 * expected ranges follow from those fractions. Steps within a test build on each other, as each
 * zoom or move starts from the range that the last one left.
 */
import type { Page } from '@playwright/test';
import { expect, overflowsSideways, PHONE, test } from './test.ts';
import { swipe } from './touch.ts';

test.use({ application: 'development' });

async function open(page: Page, name: string, drawing = 'canvas') {
  await page.goto('/dev/gallery');
  const section = page.getByRole('region', { name });
  const chart = section.getByRole('img').locator(drawing);
  // The mouse works in coordinates of the visible window, so the chart is brought into view before
  // it is measured.
  async function lookAt() {
    await chart.evaluate((it) => it.scrollIntoView({ block: 'center' }));
    return (await chart.boundingBox())!;
  }
  let box = await lookAt();
  return {
    section,
    chart,
    output: section.getByRole('status'),
    // Reads `box` at each call, and so follows a new measurement by `press`. Fractions above 1 lie
    // outside: 2 downwards is a whole chart height below the lower edge.
    at: (across: number, down: number) => [box.x + across * box.width, box.y + down * box.height] as const,
    async press(name: string) {
      await section.getByRole('button', { name }).click();
      // Find the chart's position again, as the page above it may have grown.
      box = await lookAt();
    },
  };
}

const openCurves = (page: Page) => open(page, 'Chart of curves', 'svg');

test('curves tell their values, zoom where one looks, and shrink with the window', async ({ page }) => {
  const { section, output, at, press } = await openCurves(page);
  await page.mouse.move(...at(0.5, 0.5));
  await expect(section.locator('.tooltip')).toContainText(/Power:\d+Heart Rate:\d+/);

  // Halves the span around the middle: 45 wide around 45 gives 22.5 to 67.5. The click takes the
  // mouse off the chart, so the tooltip goes too.
  await press('Zoom in');
  await expect(output).toHaveText('22.5 to 67.5');
  await expect(section.locator('.tooltip')).toHaveCount(0);
  await press('Reset');
  await expect(output).toHaveText('All');
  await page.mouse.move(...at(0.25, 0.5));
  // Enter leaves the mouse on the chart, at a quarter of the width, which is 22.5. That value
  // keeps its place while the span halves: 22.5 − 0.25 × 45 = 11.25, up to 56.25.
  await section.getByRole('button', { name: 'Zoom in' }).press('Enter');
  await expect(output).toHaveText(/^11\.\d to 56\.\d$/);

  await press('Reset');
  await page.mouse.move(...at(0.5, 0.5));
  await page.mouse.wheel(0, -100);
  await expect(output).toHaveText(/^\d\.\d to 8\d\.\d$/);

  await page.setViewportSize(PHONE.viewport);
  await expect.poll(async () => (await section.locator('lib-curves').boundingBox())!.width).toBeLessThan(390);
  await expect.poll(() => overflowsSideways(page)).toBe(false);
});

test('a drag selects a stretch or moves along, also when it slips off the chart', async ({ page }) => {
  const { section, chart, output, at, press } = await openCurves(page);
  async function drag(from: number, ...to: (readonly [number, number])[]) {
    await page.mouse.move(...at(from, 0.5));
    await page.mouse.down();
    for (const place of to) await page.mouse.move(...at(...place), { steps: 4 });
    await page.mouse.up();
  }
  // Dragged from right to left, the ends are still put in order: 45 and 22.5 become 22.5 to 45.
  await drag(0.5, [0.25, 0.5]);
  await expect(output).toHaveText('22.5 to 45.0');
  // Half of 22.5 to 45 is 33.75, shown as 33.8. The release lies below and to the right of the
  // chart, so the end is held at 45.
  await drag(0.5, [0.9, 2], [1.1, 3]);
  await expect(output).toHaveText('33.8 to 45.0');
  await expect(section.locator('.tooltip')).toHaveCount(0);
  // Had the release outside been missed, this move would go on with the drag instead of only
  // showing values.
  await page.mouse.move(...at(0.2, 0.5));
  await expect(section.locator('.tooltip')).toHaveCount(1);
  await expect(output).toHaveText('33.8 to 45.0');
  // Two steps left and one right leave one step left. A step is a quarter of the span, 11.25 / 4 =
  // 2.81, so 33.75 becomes 30.94.
  for (const key of ['ArrowLeft', 'ArrowLeft', 'ArrowRight']) await chart.locator('..').press(key);
  await expect(output).toHaveText('30.9 to 42.2');
  await page.mouse.dblclick(...at(0.5, 0.5));
  await expect(output).toHaveText('All');

  // The mouse still rests in the middle from the double click. Escape drops the selection while
  // the button is down, and the later release must not bring it back.
  await page.mouse.down();
  await page.mouse.move(...at(0.7, 0.5), { steps: 4 });
  await expect(section.locator('.band')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(section.locator('.band')).toBeHidden();
  await page.mouse.up();
  await expect(output).toHaveText('All');

  await press('Zoom in');
  await press('Drag to move');
  // From 22.5 to 67.5, a drag by 0.8 of the width would move the range on by 36, past the end. It
  // stops at 90 and keeps its span of 45.
  await drag(0.9, [0.7, 0.5], [0.1, 0.5]);
  await expect(output).toHaveText('45.0 to 90.0');
  // A tenth of 45 to the right moves the range back by 4.5, however far down the mouse slips.
  await drag(0.4, [0.5, 3]);
  await expect(output).toHaveText('40.5 to 85.5');
});

test('a bar reports its click, and the legend takes a series away', async ({ page }) => {
  const { output, at, press } = await open(page, 'Chart of bars');
  await page.mouse.click(...at(0.635, 0.8));
  await expect(output).toHaveText('bike 310');
  await press('Bike');
  // The same spot now belongs to another bar, as the remaining ones are laid out anew.
  await page.mouse.click(...at(0.635, 0.8));
  await expect(output).toHaveText('run 140');
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a swipe upwards over a chart scrolls the page', async ({ page }) => {
    const { section, chart } = await openCurves(page);
    const before = (await section.boundingBox())!.y;
    await swipe(chart, 'up');
    await expect.poll(async () => (await section.boundingBox())!.y).toBeLessThan(before - 50);
  });

  test('the box of values stays on the smallest screen', async ({ page }) => {
    await page.setViewportSize({ width: 320, height: 640 });
    const { section, chart, at } = await openCurves(page);
    // Just left and right of the middle, where neither side offers the box much more than half the
    // width.
    for (const across of [0.49, 0.51]) {
      await page.touchscreen.tap(...at(across, 0.5));
      const [box, plot] = [(await section.locator('.tooltip').boundingBox())!, (await chart.boundingBox())!];
      expect(box.x).toBeGreaterThanOrEqual(plot.x);
      expect(box.x + box.width).toBeLessThanOrEqual(plot.x + plot.width);
    }
  });

  test('two fingers zoom, also when they end above each other, and one moves along', async ({ page }) => {
    const { section, output, at, chart } = await openCurves(page);
    const fingers = await page.context().newCDPSession(page);
    // Each place becomes a finger at half height, and its index is the identifier that links its
    // moves. No places means that all fingers are lifted.
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) => {
      const touchPoints = places.map((place, id) => ({ x: at(place, 0.5)[0], y: at(place, 0.5)[1], id }));
      return fingers.send('Input.dispatchTouchEvent', { type, touchPoints });
    };
    // The fingers go from 0.2 to 0.6 of the width apart, three times as far, so the span shrinks
    // from 90 to 30 around 45.
    await touch('touchStart', 0.4, 0.6);
    await touch('touchMove', 0.35, 0.65);
    await touch('touchMove', 0.2, 0.8);
    await touch('touchEnd');
    await expect(output).toHaveText('30.0 to 60.0');
    await swipe(chart, 'left', 100);
    await expect(output).toHaveText('39.0 to 69.0');
    await expect(section.locator('.tooltip')).toHaveCount(0);
    await page.touchscreen.tap(...at(0.9, 0.5));
    await expect(section.locator('.tooltip')).toHaveCount(1);

    // Both fingers end on the same point, where their distance is 0 and gives no usable ratio. The
    // range must stay as it was.
    await touch('touchStart', 0.45, 0.55);
    await touch('touchMove', 0.5, 0.5);
    await touch('touchEnd');
    await expect(output).toHaveText('39.0 to 69.0');
  });
});
