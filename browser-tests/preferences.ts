/*
 * Gives browser tests their handles on the preferences page: its address, locators for cards and
 * groups, and the steps for editing and choosing. The locators go by role and accessible name.
 */
import type { Locator, Page } from '@playwright/test';
import { button } from './day-page.ts';

export const PREFERENCES = '/user/user-profile/preferences';

export const card = (page: Page, name: 'Training' | 'User' | 'Notification' | 'Data') =>
  page.getByRole('form', { name: `${name} Preferences` });

/**
 * The returned locator is resolved anew at each use, so it stays valid when the card redraws
 * itself for editing.
 */
export async function edit(page: Page, name: Parameters<typeof card>[1]): Promise<Locator> {
  await button(card(page, name), 'Edit').click();
  return card(page, name);
}

export async function pick(within: Locator, field: string | RegExp, option: string): Promise<void> {
  await within.getByRole('combobox', { name: field, exact: true }).click();
  // Options are sought on the whole page, because a list need not be drawn inside the field's
  // container.
  await within.page().getByRole('option', { name: option, exact: true }).click();
}

export const weekday = (page: Page, name: string) => page.getByRole('group', { name, exact: true });

/** Returns a list to which each request that saves preferences adds its name, such as "saveprofile". */
export function recordWrites(page: Page): string[] {
  const writes: string[] = [];
  page.on('request', (request) => {
    const [, what] = /\/([\w-]*preferences?|saveprofile)\b/.exec(request.url()) ?? [];
    // Reads can share an address with writes, hence the check for POST.
    if (what && request.method() === 'POST') writes.push(what);
  });
  return writes;
}
