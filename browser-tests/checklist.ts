import type { Page } from '@playwright/test';
import { NORA } from '../backend/account/people.ts';
import type { Backend } from '../backend/server.ts';
import { issueToken } from '../backend/sign-in/tokens.ts';
import { expect } from './test.ts';

export const CHECKLIST = '/onboard/getting-started';

export const checklist = (page: Page) => page.locator('.checklist');
/** Also finds a card whose section is folded. */
export const card = (page: Page, title: string) =>
  checklist(page).locator('li', { has: page.getByText(title, { exact: true }) });

/** Finished sections fold first, so that the card does not move from under the pointer. */
export async function press(page: Page, title: string): Promise<void> {
  const control = card(page, title).getByRole('button');
  await expect(control).toBeEnabled();
  await page.clock.runFor(3000);
  await expect(checklist(page).locator('[open] > summary.is-good')).toHaveCount(0);
  await control.click();
}

const ANSWERS = {
  'save-basic-info': { firstName: 'Nora', lastName: 'Haugen', city: 'Oslo', country: 'NO', euConsentAgreed: 1 },
  'save-physical-attributes': {
    gender: 'f',
    birthDate: '04/07/1990',
    preferredMeasurementSystem: 'metric',
    height: 170,
    weight: 60,
  },
  'complete-basic-profile': {},
  saveswim: { swimDistance: '100 meters', thresholdValue: '1:44' },
  savebike: { bikeDistance: 'manual', thresholdValue: 180 },
  saverun: { runDistance: '5 kilometers', runDistanceTime: '00:25:00' },
  [`complete-registration/${NORA.id}`]: {},
};

/** Takes Nora through onboarding without the screens, up to and with the request whose name begins so. */
export async function advanceNora({ server, context }: Backend, last: string): Promise<void> {
  const headers = { authorization: `Bearer ${issueToken(context, NORA.id)}` };
  for (const [request, body] of Object.entries(ANSWERS)) {
    const url = `/athletesvcs/onboard/user/${request}`;
    expect((await server.inject({ method: 'POST', url, headers, payload: { body } })).statusCode).toBe(200);
    if (request.startsWith(last)) return;
  }
}

/** Moves the clock over the stages of the progress dialog, to the dialog that follows it. */
export async function skipProgress(page: Page): Promise<void> {
  await expect(page.getByRole('dialog', { name: 'Generating Perivane' })).toBeVisible();
  await page.clock.runFor(21_000);
  await expect(page.getByRole('dialog', { name: /Optimization Complete|start training/ })).toBeVisible();
  await page.clock.runFor(3000);
  await expect(page.getByRole('dialog', { name: /start training/ })).toBeVisible();
}
