import type { Page } from '@playwright/test';
import { DANIEL, MARTA, type Person } from '../backend/account/people.ts';
import { DAY_PAGE, PLANNER, WEEK_PAGE } from './addresses.ts';
import { button, openSession, sessionsOn } from './day-page.ts';
import { expect, loseAnswers, test } from './test.ts';

const SERVICE = /\/(athletesvcs|dipsvc|geneticsvcs|analyticsSvc|vantrix|korvidSvcs)\//;

/**
 * Converts a value to the other form in which the service may send it: numbers and flags as strings or the reverse,
 * null for an empty list, and empty fields left out.
 */
function otherForm(value: unknown): unknown {
  if (typeof value === 'number' || typeof value === 'boolean') return String(value);
  if (value === 'true' || value === 'false') return value === 'true';
  if (typeof value === 'string') return /^(0|-?[1-9]\d{0,14})$/.test(value) ? Number(value) : value;
  if (Array.isArray(value)) return value.length ? value.map(otherForm) : null;
  const fields = Object.entries(value ?? {}).filter(([, inner]) => inner !== null && inner !== '');
  return value && { ...Object.fromEntries(fields.map(([name, inner]) => [name, otherForm(inner)])), notYetKnown: 'x' };
}

async function answerInOtherForms(page: Page): Promise<void> {
  await page.route(SERVICE, async (route) => {
    const response = await route.fetch();
    const isJson = response.headers()['content-type']?.includes('json') && response.ok();
    const text = isJson && (await response.text());
    await route.fulfill({ response, ...(text && { json: otherForm(JSON.parse(text)) }) });
  });
}

const shownOn = (page: Page) => page.getByRole('main').innerText();

/** Waits until the page no longer changes, and returns its text. */
async function settledText(page: Page): Promise<string> {
  let before = '';
  await expect(async () => {
    const now = await shownOn(page);
    const isCalm = now === before && !(await page.locator('main :is(.spinner, [aria-busy=true])').count());
    before = now;
    expect(isCalm && now.length > 40).toBe(true);
  }).toPass({ intervals: [500] });
  return before;
}

for (const [name, path, member] of [
  ['a completed run', `${DAY_PAGE}?day=5/12/2026`, MARTA],
  ['a planned ride', `${DAY_PAGE}?day=5/16/2026`, MARTA],
  ['the weeks', WEEK_PAGE, MARTA],
  ['the season', PLANNER, MARTA],
  ['the threshold history', '/threshold-history', MARTA],
  ['the preferences', '/user/user-profile/preferences', MARTA],
  ["the coach's athletes", '/coach/coachAthletes', DANIEL],
] as [string, string, Person][]) {
  test(`${name} looks the same in whatever form the answers come`, async ({ page, signIn }) => {
    await signIn(member);
    await page.goto(path);
    const untouched = await settledText(page);
    await answerInOtherForms(page);
    await page.reload();
    await expect.poll(() => shownOn(page)).toBe(untouched);
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  });
}

test('changes that are answered with nothing are saved', async ({ page, signIn, backend: { context } }) => {
  await signIn(MARTA);
  await openSession(page, sessionsOn(context.store, 14)[0]!);
  await page.route(/partialUpdate|addmynotes|conversation-message$/, async (route) => {
    await route.fulfill({ response: await route.fetch(), body: '' });
  });
  await Promise.all([page.waitForResponse(/dayDetails/), button(page, 'Indoor').click()]);
  await button(page, 'Athlete Notes').click();
  await page.getByRole('textbox', { name: 'Athlete Notes' }).fill('Tired legs');
  await button(page, 'Add').click();
  await expect(button(page, 'Edit note')).toBeFocused();
  await page.reload();
  await expect(button(page, 'Indoor')).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByText('Tired legs')).toBeAttached();
});

test('what was added is found when the answer is lost, and not added again', async ({ page, signIn }) => {
  await signIn(MARTA);
  await loseAnswers(page, /\/bikes$|updatetestimonial/);
  await page.goto('/user/user-profile/my-bikes');
  await button(page, 'Add Bike +').click();
  await page.getByLabel('Name your bike').fill('Racer');
  await page.getByLabel('Total Bike Weight (kg)').fill('7.5');
  await button(page, 'Save').click();
  await expect(page.getByText('Saved')).toBeVisible();
  await expect(page.getByRole('listitem').filter({ hasText: 'Racer' })).toHaveCount(1);

  await page.goto('/coaches/coach-profile');
  await button(page, 'Add Testimonial +').click();
  await page.getByRole('dialog').getByRole('textbox').fill('Patient & exact');
  await button(page.getByRole('dialog'), 'Add').click();
  await expect(page.getByText('Testimonial Submitted for Review')).toBeVisible();
});
