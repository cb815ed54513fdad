import type { Page } from '@playwright/test';
import { button } from './day-page.ts';

export const DEVICES = '/user/devices';

export const row = (page: Page, name: string) =>
  page.getByRole('listitem').filter({ has: page.getByText(name, { exact: true }) });

/** Presses the Connect button of a row, and answers on the platform's page. */
export async function connect(page: Page, name: string, answer: 'Allow' | 'Deny' = 'Allow'): Promise<void> {
  await button(row(page, name), /^(Connect|Verbinden)$/).click();
  await page.getByRole('heading', { name: `Connect ${name}` }).waitFor();
  await button(page, answer).click();
}
