import type { Locator, Page } from '@playwright/test';
import { accessibilityFindings, expect, overflowsSideways, PHONE, test } from './test.ts';

const button = (scope: Page | Locator, name: string) => scope.getByRole('button', { name, exact: true });

test('the product build has no gallery', async ({ page }) => {
  await page.goto('/dev/gallery');
  await expect(page.locator('app-layout')).toBeVisible();
  await expect(page.getByRole('heading', { name: 'Widget gallery' })).toBeHidden();
});

test.describe('in the gallery', () => {
  test.use({ application: 'development' });
  test.beforeEach(({ page }) => page.goto('/dev/gallery'));

  test('a tooltip stays inside the window in every corner, and clear of its element', async ({ page }) => {
    const corners = { top: '0 auto auto 0', left: 'auto auto 0 0', bottom: 'auto 0 0 auto', right: '0 0 auto auto' };
    for (const [side, inset] of Object.entries(corners)) {
      const element = button(page.getByRole('region', { name: 'Tooltip' }), side);
      await element.evaluate(({ style }, inset) => Object.assign(style, { position: 'fixed', inset }), inset);
      await element.focus();

      const tooltip = page.locator(`#${await element.getAttribute('aria-describedby')}`);
      await expect(tooltip).toContainText('A hint');
      await expect(tooltip).toBeInViewport({ ratio: 1 });
      const [own, its] = [(await element.boundingBox())!, (await tooltip.boundingBox())!];
      const gapX = Math.max(its.x - own.x - own.width, own.x - its.x - its.width);
      const gapY = Math.max(its.y - own.y - own.height, own.y - its.y - its.height);
      expect(Math.max(gapX, gapY)).toBeGreaterThan(0);
    }
    await page.keyboard.press('Escape');
    await expect(page.getByRole('tooltip')).toHaveCount(0);
  });

  for (const animation of ['plays', 'is missing']) {
    test(`a speech bubble folds back by keyboard when its animation ${animation}`, async ({ page }) => {
      await page.emulateMedia({ reducedMotion: 'no-preference' });
      if (animation === 'is missing') await page.route('**/thumbs-up.json', (route) => route.fulfill({ status: 404 }));
      const bubble = page.locator('lib-speech-bubble');
      const asked = page.waitForResponse('**/thumbs-up.json');

      await button(bubble, 'Learn More').press('Enter');
      await expect(bubble).toContainText('Tip: Ride it');
      await asked;
      if (animation === 'plays') await expect(bubble.locator('lib-thumbs-up path').first()).toBeAttached();
      await page.keyboard.press('Enter');

      await expect(button(bubble, 'Remind Me')).toBeFocused();
      await expect(bubble).toContainText('How hard');
    });
  }

  test('tips open and close, and the focus is never lost', async ({ page }) => {
    await button(page, 'Why we ask').press('Enter');
    await expect(button(page.locator('lib-animated-tool-tip'), 'Got it!')).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(button(page, 'Why we ask')).toBeFocused();

    const step = button(page, 'A highlighted step');
    const message = page.getByText('Confirm your e-mail address');
    await step.click();
    await message.click();
    await button(page.locator('lib-tool-tip-highlighter'), 'Got it!').press('Enter');
    await expect(message).toBeHidden();
    await expect(step).toBeFocused();

    await button(page, 'More information').click();
    await page.mouse.click(5, 5);
    await button(page.getByRole('dialog', { name: 'Tip' }), 'Got it!').click();
    await expect(button(page, 'More information')).toBeFocused();
  });

  test('the copy button confirms a copy and owns up to a refused one', async ({ page, context }) => {
    await context.grantPermissions(['clipboard-read']);
    await button(page, 'Copy Calendar link').click();
    await expect(page.getByRole('tooltip')).toHaveText('Copied to Clipboard');
    expect(await page.evaluate(() => navigator.clipboard.readText())).toBe('webcal://korvid.example/calendar');

    await page.evaluate(() => (document.execCommand = () => false));
    await button(page, 'Copy Calendar link').click();
    await expect(page.getByText('Could not copy to the clipboard.')).toBeVisible();
  });

  test('the back arrow answers once to the mouse and once to the keyboard', async ({ page }) => {
    const back = button(page.locator('lib-back-arrow-button'), 'Back');
    await back.click();
    await back.press('Enter');
    await expect(page.getByText('Steps back: 2')).toBeVisible();
  });

  test.describe('on a phone', () => {
    test.use(PHONE);

    test('a disabled card says why, and the tap that closes its hint chooses nothing', async ({ page }) => {
      const card = (name: string) => page.getByRole('button', { name });
      await card('C Race').tap({ force: true });
      await expect(page.getByRole('tooltip')).toContainText('Too close');

      await card('Calculate').tap();
      await expect(page.getByRole('tooltip')).toBeHidden();
      await expect(card('A Race The season')).toHaveAttribute('aria-pressed', 'true');

      await card('B Race').tap();
      await expect(page.getByText('Chosen: B Race')).toBeVisible();
      await expect(card('A Race The season')).toHaveAttribute('aria-pressed', 'false');
    });

    test('everything fits and is accessible in German', async ({ page }) => {
      await page.getByRole('radio', { name: 'de', exact: true }).check();
      await expect(button(page, 'Mehr erfahren')).toBeVisible();
      expect(await overflowsSideways(page)).toBe(false);
      expect(await accessibilityFindings(page)).toEqual([]);
    });
  });
});
