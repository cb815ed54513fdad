/*
 * Checks points and rankings in the browser against what the backend calculates. Expected figures
 * come mostly from calling the backend's own functions on the store that also serves the page, so
 * that few totals are written down here. The member is signed in before each test, and one test
 * signs in a second member to see the same board through other eyes. Where an order of events
 * matters, such as a slow answer or a refused one, the tests intercept the requests themselves.
 */
import type { Locator, Page } from '@playwright/test';
import { MARTA, TOM } from '../backend/account/people.ts';
import { leaderboardOf } from '../backend/gamification/leaderboard.ts';
import { BOARDS } from '../backend/gamification/session-board.ts';
import { standingOf } from '../backend/gamification/standing.ts';
import { sessionsBetween } from '../backend/schedule/sessions.ts';
import { DAY_PAGE, HOME, XP_PAGE } from './addresses.ts';
import { accessibilityFindings, expect, PHONE, refuseRequests, test } from './test.ts';

const FIT_PROFILE = `${XP_PAGE}/fit-profile`;

/**
 * Exact matching keeps short names such as Back or First from also finding buttons whose longer
 * names contain them.
 */
const button = (scope: Page | Locator, name: string) => scope.getByRole('button', { name, exact: true });
/**
 * The member's place among the others, in contrast to yourRow, which is the summary at the top of
 * the list that begins with You.
 */
const ownLine = (page: Page) => page.locator('.ranking > [aria-current]');
const yourRow = (page: Page) => page.locator('.ranking > :first-child');
/**
 * Writes points as the boards do, for example 12345 as 12,345.
 */
const grouped = (points: number) => points.toLocaleString('en-US');

test.beforeEach(({ signIn }) => signIn(MARTA));

test('a completed session raises its line, the week, the card and both boards', async ({ page, backend }) => {
  const { context } = backend;
  const before = standingOf(context, MARTA.id);
  // The last argument chooses the season's points. With false, as in a later test, the board is
  // that of all time.
  const season = leaderboardOf(context, MARTA.id, '', true).member.points!;
  // The session must be one of today that has no score yet, or completing it would earn nothing to
  // compare.
  const open = before.sessions.find(({ date, score }) => date === context.today(MARTA.id) && score === undefined)!;
  const figures = page.getByRole('region', { name: 'Weekly Progress' }).locator('b');

  async function openPoints() {
    await page.getByRole('link', { name: 'Total XP' }).click();
    // Reading the texts does not wait, so the second figure has to be visible first. It also
    // guarantees at least one line after the week's total, without which the sum below would
    // throw.
    await expect(figures.nth(1)).toBeVisible();
    const [week, ...lines] = (await figures.allTextContents()).map(Number);
    // The week's total includes the bonuses, and the lines do not. With a total of 120 and lines
    // of 30 and 40, the bonuses must show 50 XP.
    const bonuses = week! - lines.reduce((sum, points) => sum + points);
    await expect(page.getByRole('region', { name: 'Bonuses' }).locator('header b')).toHaveText(`${bonuses} XP`);
    return week!;
  }

  await page.goto(`${DAY_PAGE}?sessionId=${open.sessionId}`);
  const week = await openPoints();
  expect(await accessibilityFindings(page)).toEqual([]);
  await button(page, 'Back').click();

  await page.getByRole('main').getByRole('button', { name: /menu/i }).click();
  await button(page, 'Manually Complete').click();
  const completion = page.getByRole('dialog', { name: 'Manually Complete' });
  await completion.getByLabel('Warm Up').selectOption('Completed as Written');
  // Options count from 0, so this takes the second one.
  await completion.getByLabel('Main Set').selectOption({ index: 1 });
  await button(completion, 'Manually Complete').click();
  // Storing takes a moment, so the backend is polled until its total has risen. The difference
  // read afterwards is what the pages have to show.
  await expect.poll(() => standingOf(context, MARTA.id).attained).toBeGreaterThan(before.attained);
  const earned = standingOf(context, MARTA.id).attained - before.attained;

  // The day is loaded afresh, so the new figures come from the backend and are not left over in
  // the page.
  await page.goto(DAY_PAGE);
  expect(await openPoints()).toBe(week + earned);
  await expect(page.getByRole('listitem').filter({ hasText: `${earned}/${open.maxXp} XP` })).toContainText('5/13');
  await expect(page.getByText(grouped(before.attained + earned), { exact: true })).toBeVisible();
  await page.getByRole('link', { name: 'View Leaderboards' }).click();
  // The board opens with the season, so the earned points are added to the season's figure. After
  // All Time they are added to the total.
  await expect(ownLine(page)).toContainText(`${grouped(season + earned)} XP`);
  await button(page, 'All Time').click();
  await expect(ownLine(page)).toContainText(`${grouped(before.attained + earned)} XP`);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('the points lead to the leaderboard and back to the same week, and to the glossary', async ({ page }) => {
    await page.goto(`${HOME}?minDate=05/20/2026`);
    await page.getByRole('link', { name: 'Total XP' }).click();
    await page.getByRole('link', { name: 'View Leaderboards' }).click();
    await expect(ownLine(page)).toBeVisible();
    await button(page, 'Back').click();
    await expect(page.getByRole('main').getByRole('listitem').first()).toContainText('5/19');
    await button(page, 'Learn about Weekly XP Bonuses').click();
    await expect(page.getByRole('heading', { level: 1 })).toHaveText('Weekly XP Bonuses');
    await button(page, 'Back').click();
    await expect(page.getByRole('main').getByRole('listitem').last()).toContainText('5/17');
    await button(page, 'Back').click();
    // The date's slashes appear in the address in their encoded form, as %2F.
    await expect(page).toHaveURL(/single-day\?minDate=05%2F13%2F2026/);
  });
});

test('the fit profile has the figures of the two boards that it links to', async ({ page }) => {
  for (const name of ['Season XP LeaderBoard', 'All Time XP LeaderBoard']) {
    // The profile is opened again for each board, because the link of the previous round has led
    // away from it.
    await page.goto(FIT_PROFILE);
    const row = page.getByRole('listitem').filter({ hasText: name });
    const percentile = await row.locator('p').innerText();
    const points = await row.locator('b').innerText();
    await row.getByRole('link').click();
    // The profile's text is not grouped and the board's is. From 1234 XP parseInt takes 1234,
    // which becomes 1,234 XP. It stops at the first character that is no digit, so a comma in the
    // profile's text would cut the number short.
    await expect(yourRow(page)).toHaveText(`You${percentile}${grouped(parseInt(points))} XP`);
  }
});

test('a taken user name is refused with the reason, and a free one stands on the board', async ({ page, signIn }) => {
  await page.goto(FIT_PROFILE);
  await button(page, 'Edit user name').click();
  const dialog = page.getByRole('dialog');
  const field = dialog.getByRole('textbox');
  const confirm = button(dialog, 'Confirm');
  await expect(confirm).toBeDisabled();
  // This name belongs to another member. The refusal must give the reason and leave the typed name
  // in the field for correction.
  await field.fill(`Tom_${TOM.id}`);
  await confirm.click();
  await expect(dialog.getByRole('alert')).toHaveText('Update .Lumo User Name Failed. This user name is taken.');
  await expect(field).toHaveValue(`Tom_${TOM.id}`);
  expect(await accessibilityFindings(page)).toEqual([]);

  await field.clear();
  // Typed key by key, so that the field's limit takes effect: of these 14 characters the first 12
  // remain, and the name ends in _1.
  await field.pressSequentially('fast_marta_123');
  await field.press('Enter');
  await expect(page.getByRole('main').getByText('fast_marta_1', { exact: true })).toBeVisible();
  // A second member looks at the board, which proves that the name was stored and is not just
  // shown to its owner.
  await signIn(TOM);
  await page.goto('/leaderboard');
  await expect(page.getByText('fast_marta_1')).toBeVisible();
});

test('the XP board shows the latest choice, however slow an earlier answer is', async ({ page, backend }) => {
  await page.goto('/leaderboard');
  await expect(ownLine(page)).toContainText('Marta Rieger');
  // The handler does nothing, so this request stays open. It can end only by being cancelled, and
  // its answer can arrive neither early nor late.
  await page.route(/ageGroup=true/, () => undefined);
  // The wait is set up before the clicks. A cancellation that came while they were still running
  // would otherwise be missed.
  const cancelled = page.waitForEvent('requestfailed', (request) => request.url().includes('ageGroup'));
  await button(page, 'All Time').click();
  await button(page, 'Filter by').click();
  // The next choice must be made while this request is open, so the test makes sure that it has
  // gone out first.
  await Promise.all([page.waitForRequest(/ageGroup=true/), button(page, 'Age Group').click()]);
  await button(page, 'Like Me').click();
  await cancelled;
  await expect(page.getByRole('dialog')).toBeHidden();
  await expect(page.getByText('Filtered by')).toHaveText('Filtered by All Time, Like Me');
  const { leaderboard } = leaderboardOf(backend.context, MARTA.id, 'likeMe', false);
  // With a list, the number of names and their order have to agree, not just their presence.
  await expect(page.locator('.ranking span.main')).toHaveText(leaderboard.map(({ name }) => name!));

  await refuseRequests(page, /xp-leaderboard/);
  await button(page, 'All Time').click();
  await expect(page.getByRole('alert')).toBeVisible();
  // After a refusal the former ranking must go. Left on show, it would look like the answer to the
  // new choice.
  await expect(ownLine(page)).toBeHidden();
  await page.unrouteAll();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(ownLine(page)).toBeVisible();
});

test('the board of the latest ride has three views, a filter and a reference text', async ({ page, backend }) => {
  const ride = sessionsBetween(backend.context.store, MARTA.id, '2026-05-01', '2026-05-13').findLast(
    ({ type, completion }) => type === 'bike' && completion,
  )!;
  const queries: string[] = [];
  await page.route(/analyticsSvc/, async (route) => {
    queries.push(new URL(route.request().url()).search);
    const response = await route.fetch();
    // The backend's real answer is passed on with one value replaced, so that the badge has a
    // known figure while the rest stays consistent with the store.
    await route.fulfill({ json: { ...((await response.json()) as object), avgScoreDelta: -12 } });
  });
  // Board numbers in the address start at 1 and positions in the list at 0, so the first board has
  // the address 1.
  await page.goto(`/leaderboard/${BOARDS.indexOf(ride.recipe!.stackId) + 1}`);
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(ride.title);

  await button(page, 'First').click();
  await expect(yourRow(page).locator('.badge')).toBeHidden();
  await button(page, 'Average').click();
  await expect(yourRow(page).locator('.badge')).toHaveText('-12');
  await expect(ownLine(page)).toContainText(await page.locator('app-leaderboard .score').innerText());

  await button(page, 'Filter by').click();
  await button(page, 'Everyone').click();
  // The line has to be in the document, but need not be visible. It shows that the longer list for
  // everyone has arrived.
  await expect(page.getByText('#20', { exact: true }).first()).toBeAttached();
  // Two requests in all: the first load and the change of filter. Switching between the views must
  // not ask the backend again.
  expect(queries).toEqual(['?likeMe=true&dateRange=ALL_TIME', '?likeMe=false&dateRange=ALL_TIME']);
  expect(await accessibilityFindings(page)).toEqual([]);
  await page.keyboard.press('Escape');
  await expect(button(page, 'Filter by')).toBeFocused();
  // The view is back at Best, although Average was chosen before the filter was changed.
  await expect(button(page, 'Best')).toHaveAttribute('aria-pressed', 'true');

  await button(page, 'About session scoring.').click();
  await expect(page.getByText('Your training success')).toBeInViewport();
  await button(page, 'Back').click();
  // The filter has outlived the visit to the reference text: Like Me is still absent.
  await expect(page.getByText('Filtered by All Time', { exact: true })).toBeVisible();
});
