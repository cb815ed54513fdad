/*
 * Gives browser tests one way to find and operate the day page. Its locators go by accessible
 * role, and its steps build on them: a session comes from the store, is opened by its address, and
 * is acted on through its menu.
 */
import type { Locator, Page } from '@playwright/test';
import { MARTA } from '../backend/account/people.ts';
import type { Store } from '../backend/kit/store.ts';
import { type Session, sessionsBetween } from '../backend/schedule/sessions.ts';
import { DAY_PAGE } from './addresses.ts';
import { expect } from './test.ts';

export const button = (within: Page | Locator, name: string | RegExp) =>
  within.getByRole('button', { name, exact: true });
export const dialog = (page: Page, name: string | RegExp) => page.getByRole('dialog', { name });
export const dateHeading = (page: Page) => page.getByRole('main').getByRole('heading', { level: 1 });
export const sessionHeading = (page: Page) => page.getByRole('article').getByRole('heading', { level: 2 }).first();

/** Returns the sessions of a day in May 2026. */
export function sessionsOn(store: Store, date: number, athlete = MARTA): Session[] {
  // Pads the date to two digits, so 5 gives 2026-05-05, which serves as both ends of the range.
  const day = `2026-05-${String(date).padStart(2, '0')}`;
  return sessionsBetween(store, athlete.id, day, day);
}

export async function openSession(page: Page, { id, day, title }: Session): Promise<void> {
  await page.goto(`${DAY_PAGE}?day=${day}&sessionId=${id}`);
  // Waiting for the title keeps later steps from acting before this session is shown.
  await expect(sessionHeading(page)).toHaveText(title);
}

export async function chooseInMenu(page: Page, entry: string | RegExp): Promise<void> {
  await button(page, 'Session menu').click();
  await button(page.getByRole('dialog'), entry).click();
}
