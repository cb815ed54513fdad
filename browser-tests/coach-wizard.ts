/*
 * Steps through the coach's wizard for adding or editing sessions, so that specs can share its
 * lookups and clicks. `addBlankRun` builds on the smaller helpers and goes from the first step to
 * the final button.
 */
import type { Page } from '@playwright/test';
import { button } from './day-page.ts';

export const wizard = (page: Page) => page.locator('app-coach-add-session');
/**
 * Matches exactly, so that PLANNED doesn't find PLANNED TIME as well.
 */
export const stepper = (page: Page, name: string) => page.getByRole('group', { name, exact: true });

export async function choose(page: Page, list: string, entry: string): Promise<void> {
  await page.getByRole('combobox', { name: list }).click();
  await page.getByRole('option', { name: entry }).click();
}

/**
 * Stays inside the wizard, as the inline editor has a LEVEL of its own.
 */
export async function raise(page: Page, name: string, times: number): Promise<void> {
  const more = wizard(page).getByRole('group', { name, exact: true }).getByRole('button', { name: 'More' });
  for (let count = 0; count < times; count++) await more.click();
}

/** Chooses discipline and type in the wizard's first step, and goes to the step with the main details. */
export async function startSession(page: Page, discipline: string, kind: string): Promise<void> {
  await choose(page, 'Select Discipline', discipline);
  await choose(page, 'Select Session Type', kind);
  await button(wizard(page), 'Next').click();
}

export async function addBlankRun(page: Page, title: string, coolDown = ''): Promise<void> {
  await startSession(page, 'Run Session', 'Blank Session');
  await raise(page, 'PLANNED TIME', 2);
  await button(wizard(page), 'Next').click();
  await page.getByPlaceholder('Session Title').fill(title);
  await wizard(page).getByRole('textbox', { name: 'Cooldown' }).fill(coolDown);
  await button(wizard(page), 'Next').click();
  // Leaves the outcome unchecked, so a test can also use this where saving is meant to fail.
  await button(wizard(page), 'Create Session').click();
}
