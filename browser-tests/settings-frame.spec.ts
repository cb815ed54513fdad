/*
 * Checks the settings menu in a wide window and on a phone: where it stands, which entries it has
 * and which one it marks as open. The helpers find the menu by its role and the marked entry by
 * `aria-current`, so the tests rely on what assistive technology is told. The phone tests also
 * follow the way back from a page to the list, and measure whether enlarged text still fits.
 */
import type { Page } from '@playwright/test';
import { INES, JONAS, MARTA } from '../backend/account/people.ts';
import { expect, overflowsSideways, PHONE, test } from './test.ts';

const menuOn = (page: Page) => page.getByRole('navigation', { name: 'Settings', exact: true });
const currentOn = (page: Page) => menuOn(page).locator('[aria-current]');

test('the menu stands beside the settings from 1240 pixels on, and marks the open page', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 1240, height: 850 });
  await signIn(MARTA);
  await page.goto('/user/user-profile/preferences?from=perks');
  await expect(currentOn(page)).toHaveText('Preferences');
  for (const name of ['Permissions', 'Connections', 'Gear']) {
    await menuOn(page).getByRole('link', { name }).click();
    await expect(currentOn(page)).toHaveText(name);
    await expect(page.getByRole('heading', { level: 1 })).toHaveText(name);
    // The focus must stay on the entry that was followed, so that keyboard users keep their place
    // in the menu.
    await expect(currentOn(page)).toBeFocused();
  }
  await expect(page.locator('app-footer')).toHaveCount(1);
  await page.goto('/user/user-profile/permissions/daily-metric-tracking');
  await expect(currentOn(page)).toHaveText('Permissions');

  // One pixel below the limit is enough to hide the menu: 1240 shows it, 1239 doesn't.
  await page.setViewportSize({ width: 1239, height: 850 });
  await expect(menuOn(page)).toBeHidden();
});

test('a secondary coach has no Account entry', async ({ page, signIn }) => {
  await page.setViewportSize({ width: 1400, height: 850 });
  await signIn(INES, MARTA);
  for (const path of ['/user/user-profile/my-bikes', '/user/mobile-settings']) {
    await page.goto(path);
    // Given a list, `toHaveText` compares number and order too, so an additional Account entry
    // would fail here.
    await expect(menuOn(page).getByRole('link')).toHaveText([
      'Profile',
      'Preferences',
      'Permissions',
      'Gear',
      'Connections',
    ]);
  }
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('the page of the entry tapped last stands below the list', async ({ page, signIn }) => {
    // Angular puts a routed page right after its `router-outlet`. With nested outlets, the last
    // match is the innermost page.
    const pageOnShow = page.locator('router-outlet + *').last();
    await signIn(MARTA);
    await page.goto('/user/mobile-settings');
    await expect(currentOn(page)).toHaveText('Profile');
    await expect(page.locator('app-footer')).toHaveCount(1);

    await menuOn(page).getByRole('link', { name: 'Connections' }).tap();
    await expect(page).toHaveURL('/user/devices');
    await expect(menuOn(page)).toBeHidden();

    await page.getByRole('banner').getByRole('button', { name: 'Back' }).tap();
    await expect(currentOn(page)).toHaveText('Connections');
    await expect(pageOnShow.getByRole('heading').first()).toHaveText('Connections');
  });

  test('larger text fits a narrow window, with headings in whole words', async ({ page, signIn }) => {
    const enlarge = () => page.addStyleTag({ content: 'html { font-size: 150% }' });
    await page.setViewportSize({ width: 360, height: 740 });
    await signIn(JONAS);
    for (const [path, last] of [
      ['/user/user-profile/permissions/daily-metric-tracking', 'Garmin Health'],
      ['/leaderboard', 'Percentile'],
      ['/user/user-profile/account-settings', 'Nutzungsbedingungen'],
    ] as const) {
      await page.goto(path);
      // Each `goto` loads a new document and drops the added style, so the text is enlarged again
      // on every page.
      await enlarge();
      await expect(page.getByText(last).last()).toBeVisible();
      // A soft check lets the remaining pages be measured after one fails, and the path tells
      // which one it was.
      expect.soft(await overflowsSideways(page), path).toBe(false);
    }
    await page.getByRole('button', { name: 'Bearbeiten' }).click();
    const heading = page.getByRole('heading', { name: 'Persönliche Angaben' });
    // The heading takes two lines at most.
    expect((await heading.boundingBox())!.height).toBeLessThan(80);
  });
});
