/*
 * Checks the coach's list of athletes: narrowing it, leaving it for an athlete and returning, and
 * changing an athlete's switches or the coach's preferences. Before each test DANIEL signs in and
 * the full list of 33 is on show, and the expected counts start from there. Several tests turn on
 * how long a state lasts: filters outlast a sign-out, while search, size and scroll position last
 * for the way back from an athlete. The large list is tested at two widths.
 */
import type { Page } from '@playwright/test';
import { DANIEL } from '../backend/account/people.ts';
import { DEFAULT_DEMO_PASSWORD } from '../backend/server.ts';
import { fillYears } from './bench/full-years.ts';
import { expect, loseAnswers, PHONE, refuseRequests, test } from './test.ts';

const rows = (page: Page) => page.locator('tbody > tr');
/**
 * With a string the whole name must match, so "20" finds that size alone; a pattern ignores the
 * exact option.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
const menu = (page: Page, name: string) => page.getByRole('combobox', { name });
const loginAsMarta = (page: Page) =>
  rows(page).filter({ hasText: 'Marta Rieger' }).getByRole('button', { name: 'Login as Athlete' }).click();

async function choose(page: Page, name: string, option: string | RegExp): Promise<void> {
  await menu(page, name).click();
  await page.getByRole('option', { name: option, exact: true }).first().click();
}

/**
 * Signs in through the form, unlike the signIn fixture, so a test can see which page the coach
 * lands on.
 */
async function signOutAndIn(page: Page): Promise<void> {
  await button(page, 'Logout').first().click();
  await page.getByLabel(/e-?mail/i).fill(DANIEL.email);
  await page.locator('input[type=password]').fill(DEFAULT_DEMO_PASSWORD);
  await button(page, 'Login').click();
}

test.beforeEach(async ({ page, signIn }) => {
  await signIn(DANIEL);
  await page.goto('/coach/coachAthletes');
  // Later checks compare with this number, so the list must be complete before a test begins.
  await expect(rows(page)).toHaveCount(33);
});

test('sizes, search and filters narrow the list, and the filters outlast a sign-out', async ({ page }) => {
  // Ends with 20, the size that the list must return to once the search is cleared. All three are
  // below 33, so each fills its page.
  for (const size of [10, 30, 20]) {
    await button(page, String(size)).click();
    await expect(rows(page)).toHaveCount(size);
  }
  await page.getByRole('searchbox').fill('rieger');
  await expect(rows(page)).toHaveText([/Marta Rieger.*Lakeside Half/]);
  await expect(button(page, 'Login as Athlete')).toHaveAccessibleDescription('Marta Rieger');
  // Redrawing the rows must not take the focus from the coach while he types.
  await expect(page.getByRole('searchbox')).toBeFocused();
  await page.getByRole('searchbox').clear();
  await expect(rows(page)).toHaveCount(20);

  await choose(page, 'Race', /Lakeside Half/);
  await expect(rows(page).filter({ hasNotText: 'Lakeside Half' })).toHaveCount(0);
  await choose(page, 'Status', 'Trial Expired');
  // Choosing a status puts the race back to all races; the one row left is the result of the
  // status without the race.
  await expect(menu(page, 'Race')).toHaveText('All Races');
  await expect(rows(page)).toHaveCount(1);

  await choose(page, 'Status', 'Active');
  await choose(page, 'Product', 'Korvid');
  await choose(page, 'Level', 'Premium Plus');
  await expect(rows(page)).toHaveText([/Premium Plus/, /Premium Plus/]);
  await signOutAndIn(page);
  await expect(page).toHaveURL(/\/coach$/);
  await page.goto('/coach/coachAthletes');
  // The four menus in page order: product, level, status and race. They are back after a new
  // sign-in, and the two rows show that they are applied too.
  await expect(page.getByRole('combobox')).toHaveText(['Korvid', 'Premium Plus', 'Active', 'All Races']);
  await expect(rows(page)).toHaveCount(2);
});

test('after an athlete, the list is as it was left, but not on a new visit', async ({ page }) => {
  const returnToPortal = () => page.getByText('Return to Coach Dashboard').first().click();
  const marta = rows(page).filter({ hasText: 'Marta Rieger' });
  // Both ways back, the browser's and the portal's link, must restore the position.
  for (const comeBack of [() => page.goBack(), returnToPortal]) {
    await loginAsMarta(page);
    await expect(page).toHaveURL(/season-planner/);
    await comeBack();
    await expect(marta).toBeInViewport();
    // Marta's row in view would prove little in a list that starts at the top; the first row out
    // of view shows that the scrolling was restored.
    await expect(rows(page).first()).not.toBeInViewport();
  }

  await button(page, '20').click();
  await expect(rows(page)).toHaveCount(20);
  await page.getByRole('searchbox').fill('rieger');
  await expect(rows(page)).toHaveCount(1);
  await loginAsMarta(page);
  await expect(page).toHaveURL(/season-planner/);
  // The reload drops what the page held in memory, so the state of the list has to survive
  // elsewhere.
  await page.reload();
  await returnToPortal();
  await expect(rows(page)).toHaveText([/Marta Rieger/]);
  await expect(page.getByRole('searchbox')).toHaveValue('rieger');
  await page.getByRole('searchbox').clear();
  // With the search gone, the 20 rows show that the chosen size was restored as well.
  await expect(rows(page)).toHaveCount(20);
  // Going to another page of the portal and back counts as a new visit: the list is at its full 33
  // again, not at 20.
  for (const name of ['Notifications', 'Athletes']) await page.getByRole('link', { name, exact: true }).click();
  await expect(rows(page)).toHaveCount(33);
});

for (const width of [390, 1400])
  test(`at ${width} px a coach of hundreds finds, opens and returns to an athlete far down`, async ({
    page,
    backend,
  }) => {
    fillYears(backend.context);
    await page.setViewportSize({ width, height: 844 });
    // The list was loaded before the athletes were added, so it is fetched again; 250 more make
    // 283.
    await page.reload();
    const search = page.getByRole('searchbox');
    // The search starts while the rows are still being drawn.
    await rows(page).nth(20).waitFor();
    await search.fill('rieger');
    await expect(rows(page)).toHaveText([/Marta Rieger/]);
    await search.clear();
    await expect(rows(page)).toHaveCount(283);

    // The browser's own search finds the athlete and scrolls there.
    const athlete = rows(page).nth(260);
    const name = await athlete.locator('b').first().textContent();
    // The cast is needed because TypeScript's types for window lack find. It selects the text and
    // scrolls to it, as the browser's search does, so the row must really be in the page.
    await page.evaluate((text) => (window as unknown as { find: (text: string) => boolean }).find(text!), name);
    await expect(athlete).toBeInViewport();
    const login = athlete.getByRole('button', { name: 'Login as Athlete' });
    // Hovering first does any scrolling that the click would need, so the position measured next
    // is the one the coach leaves from.
    await login.hover();
    const before = await athlete.boundingBox();
    await login.click();
    await expect(page).toHaveURL(/season-planner/);
    await page.goBack();
    await expect(athlete).toBeInViewport();
    // Allows for rounding, but not for a shift by a row.
    expect(Math.abs((await athlete.boundingBox())!.y - before!.y)).toBeLessThan(2);
    await expect(rows(page)).toHaveCount(283);
  });

test('the switches of the preview change only what was confirmed and saved', async ({ page }) => {
  await button(page, 'Preview of Tom Whitaker').click();
  const activity = page.getByRole('switch', { name: 'Athlete Activity' });
  await activity.click();
  await expect(button(page, 'Confirm')).toBeVisible();
  // Leaving the question without confirming must leave the switch on.
  await page.keyboard.press('Escape');
  await expect(activity).toBeChecked();
  await activity.click();
  await button(page, 'Confirm').click();
  await expect(activity).not.toBeChecked();

  await refuseRequests(page, /setactivityemail/);
  // This switch saves at once, without a question. A refused save puts it back on.
  await page.getByRole('switch', { name: 'Athlete Communication' }).click();
  await expect(page.getByText('Oops!')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('switch', { name: 'Athlete Communication' })).toBeChecked();

  await page.unroute(/setactivityemail/);
  // Here the back end does save but the page gets no answer, so it cannot tell. After the message
  // the switch must show the saved state, which is off, unlike after the refusal above.
  await loseAnswers(page, /setactivityemail/);
  await page.getByRole('switch', { name: 'Athlete Communication' }).click();
  await expect(page.getByText("we don't know whether this was saved")).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.getByRole('switch', { name: 'Athlete Communication' })).not.toBeChecked();
});

test('the preferences set the landing page and the weeks of an athlete', async ({ page }) => {
  await button(page, 'Global preferences').click();
  await button(page, 'Edit').click();
  await button(page, 'Athletes Page').click();
  // The last arrow raises the number of weeks by one step; the athlete's planner must then show
  // three.
  await page.locator('lib-left-right-arrow-change-value button').last().click();
  await button(page, 'Save').click();
  // The dialog closes once the preferences are saved, so the sign-out cannot overtake the request.
  await expect(page.getByRole('dialog')).toBeHidden();

  await signOutAndIn(page);
  await expect(page).toHaveURL(/coachAthletes$/);
  await loginAsMarta(page);
  await expect(page.locator('app-week-bar')).toHaveCount(3);
  await page.getByText('Return to Coach Dashboard').first().click();
  await expect(page).toHaveURL(/coachAthletes$/);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test("the coach opens an athlete's day and returns", async ({ page }) => {
    await loginAsMarta(page);
    // On a phone the athlete opens on a single day, not on the season planner as on a wide screen.
    await expect(page).toHaveURL(/single-day/);
    await page.locator('app-footer-menu').getByRole('button').last().click();
    await page.getByText('Return to Coach Dashboard').last().click();
    await expect(page).toHaveURL(/coachAthletes$/);
    await expect(rows(page)).toHaveCount(33);
  });
});
