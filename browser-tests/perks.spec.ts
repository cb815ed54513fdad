/*
 * Browser tests of the perks page, where a member spends unlocks on store discounts and features.
 * They follow an unlock from the button through its confirmation to the dialog or page it leads
 * to, for a member, for a coach acting for an athlete and for a Spanish reader. The backend keeps
 * the unlocks, so the counts and locks on show are checked again after each kind of purchase. One
 * test holds the unlock request back to prove that a double click is sent once.
 */
import type { Page } from '@playwright/test';
import { accountOf, accounts } from '../backend/account/members.ts';
import { DANIEL, LUCIA, MARTA, PRIYA } from '../backend/account/people.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';

/**
 * The title must match exactly, because "5% Store Discount" is also part of "15% Store Discount"
 * and would find two blocks.
 */
const perk = (page: Page, title: string) =>
  page.locator('app-perk-block').filter({ has: page.getByText(title, { exact: true }) });

/**
 * The confirming button is looked up on the whole page, so no other perk may be waiting for
 * confirmation at the same time. Callers check the result themselves, as it may be a dialog with
 * an error.
 */
async function unlock(page: Page, title: string): Promise<void> {
  await perk(page, title).getByRole('button', { name: 'Unlock', exact: true }).click();
  await page.getByRole('button', { name: 'Confirm Unlock' }).click();
}

test('the last unlock buys a discount, once, whose code can be had again', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto('/perks');
  const [ten, fifteen] = [perk(page, '10% Store Discount'), perk(page, '15% Store Discount')];
  const sideBarCount = page.locator('app-perks-card .badge');
  await expect(sideBarCount).toHaveText('1');
  await expect(fifteen).toContainText('Must unlock the 10% Store Discount first');

  // The answer is held until release() is called. Otherwise the first click's answer could arrive
  // before the second click, and the test would no longer show that a pending unlock blocks
  // another one.
  const { promise: released, resolve: release } = Promise.withResolvers<void>();
  let requests = 0;
  // The handler counts each request as it arrives, then lets it go on once the promise is
  // resolved. Later requests would pass without delay.
  await page.route(/\/unlock$/, (route) => (requests++, released.then(() => route.continue())));
  await ten.getByRole('button', { name: 'Unlock' }).click();
  await ten.getByRole('button', { name: 'Confirm Unlock' }).dblclick();
  release();
  const popUp = page.getByRole('dialog', { name: 'Korvid Store Discount (10%)' });
  await expect(popUp).toContainText('KORVID0010');
  expect(requests).toBe(1);
  expect(await accessibilityFindings(page)).toEqual([]);
  await popUp.getByRole('button', { name: 'Dismiss' }).click();

  await expect(sideBarCount).toBeHidden();
  // The 10% discount is now unlocked, so what stops this one is that no unlock is left.
  await expect(fifteen.getByRole('button', { name: 'Unlock' })).toBeDisabled();
  await fifteen.getByRole('button', { expanded: false }).click();
  await expect(fifteen.getByRole('button', { name: '0 Perks Available' })).toBeDisabled();
  await fifteen.getByRole('button', { name: 'Learn about Perks' }).click();
  await page.getByRole('dialog', { name: 'Perks and Unlocking' }).getByRole('button', { name: 'Close' }).click();

  // Once bought, the code can be opened again from the block, without a further unlock.
  await ten.getByRole('button', { expanded: false }).click();
  await ten.getByRole('button', { name: 'Get Your Discount Code' }).click();
  await popUp.getByRole('button', { name: 'Visit the Korvid Store' }).click();
  // The name must be exact, since "Store" is also part of the name of the discount dialog, which
  // stays open underneath.
  await page.getByRole('dialog', { name: 'Store', exact: true }).getByRole('button', { name: 'Dismiss' }).click();
  await expect(popUp).toContainText('KORVID0010');
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a failed unlock says so, and the next one opens the feature', async ({ page, backend, signIn }) => {
    const { store } = backend.context;
    // The account is written back whole, with the consent as the one changed value, before Priya
    // signs in.
    store.put(accounts, { ...accountOf(store, PRIYA.id), euConsentAgreed: 1 });
    await signIn(PRIYA);
    await page.goto('/perks');
    await refuseRequests(page, /\/unlock$/);
    await unlock(page, 'Swim Form Analysis');
    await expect(page.getByRole('dialog')).toContainText('Not possible today.');
    await page.keyboard.press('Escape');
    await page.unrouteAll();

    // After the failure the perk still waits for confirmation, so the first Unlock button is not
    // pressed again.
    await page.getByRole('button', { name: 'Confirm Unlock' }).click();
    await page.getByRole('button', { name: 'Go to Swim Form Analysis page' }).click();
    await expect(page).toHaveURL('/swimform');
    await expect(page.getByRole('button', { name: 'Get Your Swim Form Analysis' }).first()).toBeVisible();
    // This comes after a check for visible content, because on a page that has not rendered yet a
    // hidden text proves nothing.
    await expect(page.getByText('Unlock This Perk')).toBeHidden();
  });
});

test('an acting coach unlocks a feature at no cost, and no discount', async ({ page, signIn }) => {
  // Daniel is signed in acting for Priya, so the page shows her perks.
  await signIn(DANIEL, PRIYA);
  await page.goto('/perks');
  const count = page.getByRole('heading', { name: 'You have unlocks available!' });
  await expect(count).toContainText('4');
  await unlock(page, 'Genovara');
  await page.getByRole('dialog').getByRole('button', { name: 'Dismiss' }).click();
  await expect(perk(page, 'Genovara').getByRole('button', { expanded: false })).toBeVisible();
  await expect(perk(page, 'Genovara')).toContainText('Unlocked');
  // The count was 4 before the unlock and stays 4. For the same coach the store discount remains
  // locked.
  await expect(count).toContainText('4');
  await expect(perk(page, '5% Store Discount').getByRole('button', { name: 'Locked' })).toBeVisible();
});

test('Lucia reads the perks in Spanish, in as many columns as fit', async ({ page, signIn }) => {
  await signIn(LUCIA);
  await page.goto('/perks');
  await perk(page, 'Equipación Bronce').getByRole('button', { name: 'Desbloquear' }).click();
  await page.getByRole('button', { name: 'Confirmar desbloqueo' }).click();
  await page.getByRole('button', { name: 'Recoger mi equipación Bronce' }).click();
  await expect(page.getByRole('dialog')).toBeHidden();

  const blocks = page.locator('app-perk-block');
  // Blocks in one column share their left edge, so the number of different x values is the number
  // of columns: four blocks at two x positions make 2.
  const columns = () => blocks.evaluateAll((all) => new Set(all.map((one) => one.getBoundingClientRect().x)).size);
  for (const [width, count] of [
    [1400, 4],
    [800, 2],
    [390, 1],
  ] as const) {
    await page.setViewportSize({ width, height: 900 });
    // Polled, because the layout may settle a moment after the window has been resized.
    await expect.poll(columns).toBe(count);
    await expect.poll(() => overflowsSideways(page)).toBe(false);
  }
  await page.getByRole('button', { name: 'Más sobre las ventajas' }).click();
  await expect(page).toHaveURL('/perks/faq');
});
