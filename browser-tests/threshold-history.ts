import type { Page } from '@playwright/test';

/** Returns helpers that use the threshold history and its flow as a person does. */
export function historyOn(page: Page) {
  const flow = page.getByRole('dialog').first();
  const button = (name: string) => page.getByRole('button', { name, exact: true });
  const field = (label: string) => flow.getByRole('textbox', { name: label });
  const rows = page.locator('tbody > tr:not(.is-details)');

  async function choose(label: string, option: string): Promise<void> {
    await page.getByRole('combobox', { name: label }).click();
    await page.getByRole('option', { name: option }).click();
  }

  async function choosePlace(city: string): Promise<void> {
    await page.getByRole('combobox', { name: 'Location' }).fill(city);
    await page.getByRole('option', { name: city }).first().click();
  }

  return {
    ...{ flow, button, field, rows, choose, choosePlace },

    async open(discipline: string): Promise<void> {
      await page.goto('/threshold-history');
      await button(discipline).click();
    },

    /** Starts an entry, and goes to the step with the weather. The default time is yesterday morning. */
    async begin(method: string, city = 'Freiburg', { date, time } = { date: 12, time: '730' }): Promise<void> {
      await button('Add an entry').click();
      await flow.getByRole('button', { name: method }).click();
      await flow.getByRole('combobox', { name: 'Date' }).click();
      await page.getByRole('gridcell', { name: `May ${date},` }).click();
      await field('Start Time').pressSequentially(time);
      await choosePlace(city);
      await button('Continue').click();
    },

    async fill(values: Record<string, string>): Promise<void> {
      for (const [label, value] of Object.entries(values)) await field(label).fill(value);
    },

    /** Opens an entry's dialog and goes to its last step. */
    async reopen(index = 0, name = 'Edit'): Promise<void> {
      await rows.nth(index).getByRole('button', { name }).click();
      await button('Continue').click();
      await button('Confirm and Continue').click();
    },
  };
}
