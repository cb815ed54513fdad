/*
 * Finds and operates the onboarding checklist for browser tests, and can also take NORA through
 * the same steps by direct requests. The locators build on each other, from the checklist to a
 * card to its button, and press is the common way into a card's dialog. Because press and
 * skipProgress run the page's clock, a test must have installed it beforehand. Most helpers return
 * once the dialogs have reached a known state, but some leave the outcome of a save to the caller.
 */
import type { Page } from '@playwright/test';
import { NORA } from '../backend/account/people.ts';
import { listedRaces } from '../backend/schedule/season/listed-races.ts';
import type { Backend } from '../backend/server.ts';
import { issueToken } from '../backend/sign-in/tokens.ts';
import { button, dialog } from './day-page.ts';
import { expect } from './test.ts';

export const CHECKLIST = '/onboard/getting-started';

export const checklist = (page: Page) => page.locator('.checklist');
/** Returns a card, even if its section is folded. */
export const card = (page: Page, title: string) =>
  checklist(page).locator('li', { has: page.getByText(title, { exact: true }) });

/** Presses a card's button, once all finished sections are folded. Their folding could move the card away. */
export async function press(page: Page, title: string): Promise<void> {
  // No name is given, since the button's text changes with the state of the card. This works as
  // long as the card has a single button.
  const control = card(page, title).getByRole('button');
  // While a tip in the card is closing, the card has a second button.
  await expect(control).toHaveCount(1);
  // A card whose turn has not come shows a disabled button, so this also waits until the page has
  // taken in the step before.
  await expect(control).toBeEnabled();
  // Has to cover the delay after which a finished section folds; the next line then confirms that
  // none is still open.
  await page.clock.runFor(3000);
  await expect(checklist(page).locator('[open] > summary.is-good')).toHaveCount(0);
  await control.click();
}

/**
 * Searches the open dialog, and a part of the label is enough: "Longest" finds a longer label that
 * contains it.
 */
const field = (page: Page, name: string) => page.getByRole('dialog').getByRole('textbox', { name });

/** Signs up a new member, from the sign-up page to the checklist. */
export async function signUp(page: Page, email: string): Promise<void> {
  await page.goto('/sign-up');
  await page.getByRole('textbox', { name: 'Enter Email' }).fill(email);
  await page.getByRole('textbox', { name: 'Create Password' }).fill('Chosen-123');
  await button(page, 'Register').click();
  await button(page, 'Slide 4 of 4').click();
  await button(page, 'Get Started').click();
  await expect(dialog(page, 'EMAIL VERIFICATION')).toContainText(email);
  await button(page, 'Got it!').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

/**
 * Expects the dialog to be open and does not wait for the result of Save, so a caller can go on to
 * either a success or a refusal.
 */
export async function fillInPersonalInfo(page: Page, town: string): Promise<void> {
  await field(page, 'First Name').fill('Kim');
  await field(page, 'Last Name').fill('Lee');
  await page.getByRole('combobox', { name: 'Location' }).fill(town);
  await page.getByRole('option', { name: town }).first().click();
  await button(page, 'Save').click();
}

export async function fillInBody(page: Page, values: Record<string, string>): Promise<void> {
  await press(page, 'Physical Attributes');
  await page.getByText('Female', { exact: true }).click();
  // The keys of the values are labels of text boxes. Typing key by key lets the field handle each
  // character, where fill would set the whole value at once.
  for (const [name, value] of Object.entries(values)) await field(page, name).pressSequentially(value);
  await button(page, 'Save').click();
  for (const name of ['Next', 'Next', 'Let’s Get Started!']) await button(page, name).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

export async function typeScore(page: Page, title: string, threshold: string): Promise<void> {
  await press(page, title);
  await button(page, /^Manually Enter/).click();
  await button(page, /^Enter a recent/).click();
  // The three words cover the different labels of this field, so one helper serves several scores.
  // Exactly one text box may match, or Playwright refuses to type.
  await page
    .getByRole('dialog')
    .getByRole('textbox', { name: /Threshold|CSS|Pace/ })
    .pressSequentially(threshold);
  await field(page, 'Longest').pressSequentially('010000');
  await button(page, 'Save').click();
  await button(page, 'Continue').click();
}

/** Adds a listed A race of the autumn, and returns it. */
export async function addOlympicRace(page: Page) {
  // Days are written year first, so comparing them as text gives calendar order. The distance must
  // agree with the Olympic choice below, otherwise the race would not be among the options.
  const race = listedRaces('2026-05-13').find(({ day, distance }) => distance.id === 2 && day > '2026-08-30')!;
  // The dialog keeps its name through these steps; each one marks an option and goes on with
  // Continue.
  const choose = async (title: RegExp) => {
    await button(dialog(page, 'ADD A RACE'), title).click();
    await button(page, 'Continue').click();
  };
  await press(page, 'Add a Race');
  await choose(/^Triathlon\b/);
  await choose(/^Olympic\b/);
  await page.getByRole('combobox', { name: 'Select Race' }).click();
  await page.getByRole('option', { name: race.name }).click();
  await button(page, 'Continue').click();
  await choose(/^Schedule Priority A\b/);
  await button(page, 'Add Race').click();
  await expect(card(page, 'Added a Race')).toContainText(`${race.name} on `);
  return race;
}

/**
 * The order of the keys is the order in which advanceNora sends the requests, so a new step
 * belongs at its place in the sequence.
 */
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

/** Sends Nora's onboarding requests without the screens, up to and including the one whose name begins with `last`. */
export async function advanceNora({ server, context }: Backend, last: string): Promise<void> {
  // The token is issued directly, so NORA need not sign in on the page before her requests are
  // accepted.
  const headers = { authorization: `Bearer ${issueToken(context, NORA.id)}` };
  for (const [request, body] of Object.entries(ANSWERS)) {
    const url = `/athletesvcs/onboard/user/${request}`;
    // Each step must succeed before the next is sent, so a broken step fails here and not later on
    // some screen.
    expect((await server.inject({ method: 'POST', url, headers, payload: { body } })).statusCode).toBe(200);
    // The first match ends the loop: "complete" would stop at complete-basic-profile, so the
    // longer "complete-registration" is needed to reach the end. A name that matches nothing sends
    // all requests.
    if (request.startsWith(last)) return;
  }
}

/** Advances the clock past the stages of the progress dialog, to the dialog that follows it. */
export async function skipProgress(page: Page): Promise<void> {
  await expect(page.getByRole('dialog', { name: 'Generating Perivane' })).toBeVisible();
  await page.clock.runFor(21_000);
  // After 21 seconds either of two dialogs may be on show. Three more seconds must bring the
  // second one, whichever it was.
  await expect(page.getByRole('dialog', { name: /Optimization Complete|start training/ })).toBeVisible();
  await page.clock.runFor(3000);
  await expect(page.getByRole('dialog', { name: /start training/ })).toBeVisible();
}
