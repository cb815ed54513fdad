/*
 * Drives the season planner and the wizard that adds races, and compares what the page shows with
 * what the backend's store holds. Most steps go through small helpers: openWizard reaches the
 * dialog, choose picks a card and continues, and describeRace fills in an own race without
 * continuing. Tests that take the backend's context read races, phases and sessions straight from
 * the store, so a change counts only when it has arrived there. Requests are lost, refused or
 * rewritten in some tests to see what the wizard or a dialog keeps.
 */
import type { Locator, Page } from '@playwright/test';
import { MARTA, TOM } from '../backend/account/people.ts';
import { listedRaces } from '../backend/schedule/season/listed-races.ts';
import { races } from '../backend/schedule/season/races.ts';
import { phasesOf } from '../backend/schedule/season/seasons.ts';
import { sessionsBetween } from '../backend/schedule/sessions.ts';
import { PLANNER, WEEK_PAGE } from './addresses.ts';
import { moveDate, returnNextDay } from './moved-date.ts';
import { accessibilityFindings, expect, installClock, loseAnswers, PHONE, refuseRequests, test } from './test.ts';

const ADD = /race-plan\/add/;
/**
 * The progress display is run through in two halves of 10 seconds: after the first it must still
 * be there, after the second its closing button must show.
 */
const PROGRESS_MS = 20_000;

const button = (within: Page | Locator, name: string | RegExp) => within.getByRole('button', { name, exact: true });
const wizard = (page: Page) => page.getByRole('dialog', { name: 'ADD A RACE' });
/**
 * A card's accessible name goes on after its title, with the distances for example, so only the
 * beginning is matched. The word boundary keeps a title from matching a longer word.
 */
const card = (page: Page, title: string) => button(wizard(page), new RegExp(`^${title}\\b`));
const next = (page: Page) => button(page, 'Continue').click();

async function openWizard(page: Page): Promise<void> {
  await page.goto(WEEK_PAGE);
  await button(page, 'May 2026').click();
  await button(page, 'ADD A RACE').click();
}

/**
 * Each title stands for one step of the wizard, as every pick is followed by Continue:
 * 'Triathlon', 'Olympic' passes two steps.
 */
async function choose(page: Page, ...titles: string[]): Promise<void> {
  for (const title of titles) {
    await card(page, title).click();
    await next(page);
  }
}

/**
 * Typing a location is not enough, an option has to be picked from the list. The calendar opens
 * above the wizard, so its dialog is the last one. Continue is left to the caller, who may first
 * want to see whether it is enabled.
 */
async function describeRace(page: Page, name: string, date: string): Promise<void> {
  await page.getByLabel('Race Name').fill(name);
  await page.getByLabel('Location', { exact: true }).fill('Boul');
  await page.getByRole('option', { name: 'Boulder CO' }).click();
  await page.getByLabel('Date', { exact: true }).click();
  await button(page.getByRole('dialog').last(), date).click();
}

test('a listed A race enters the season with its preparation', async ({ page, signIn, backend: { context } }) => {
  // The race comes from the backend's own list, so the test needs no fixed name. Days are compared
  // as text, which works because year, month and day stand in that order.
  const race = listedRaces(context.today(MARTA.id)).find(
    ({ day, distance }) => distance.id === 2 && day > '2026-08-30',
  )!;
  // The clock has to be replaced before the first page loads, or the timers of the progress
  // display would not obey runFor.
  await installClock({ page });
  await signIn(MARTA);
  await openWizard(page);
  await expect(wizard(page)).toContainText('1/4');
  // The dialog with the calendar is hidden meanwhile, as it would show around the wizard.
  await expect(page.locator('.cdk-global-overlay-wrapper').first()).toHaveCSS('opacity', '0');
  expect(await accessibilityFindings(page)).toEqual([]);
  await choose(page, 'Triathlon');
  await expect(card(page, 'Olympic')).toContainText('Swim: 1.5km / Bike: 40km / Run: 10km');
  await choose(page, 'Olympic');
  await page.getByRole('combobox', { name: 'Select Race' }).click();
  await page.getByRole('option', { name: race.name }).click();
  await next(page);
  await choose(page, 'Schedule Priority A');
  // The answer to this request is lost, but the application finds the new race.
  await loseAnswers(page, /race-plan\/add/);
  await button(page, 'Add Race').click();
  await expect(wizard(page)).toHaveCount(0);
  // The wizard closes although its answer was lost, so only the store can prove that the race was
  // really added.
  await expect.poll(() => context.store.ownedBy(races, MARTA.id).map(({ name }) => name)).toContain(race.name);
  await page.clock.runFor(PROGRESS_MS / 2);
  // Escape halfway through must not close the progress display.
  await page.keyboard.press('Escape');
  await expect(page.getByText('Generating Optimized Race Plan')).toBeVisible();
  await page.clock.runFor(PROGRESS_MS / 2);
  await expect(button(page, 'Take me back to my training')).toBeVisible();
  await page.goBack();
  await expect(button(page, 'Take me back to my training')).toHaveCount(0);

  await page.goto(`${WEEK_PAGE}?minDate=${race.day}&weeks=1`);
  await expect(page.locator('.session.race')).toContainText(race.name);
  await page.getByRole('heading', { level: 1 }).getByRole('button').click();
  await button(page, 'About the phases').click();
  // The flag s lets the pattern run across line breaks between the phase and the race, and i
  // ignores the case of the heading.
  await expect(page.getByRole('dialog')).toContainText(new RegExp(`race prep phase.*${race.name}`, 'is'));
  await page.goto(PLANNER);
  await expect(page.locator('.season .prep-phase').getByRole('link', { name: race.name })).toBeVisible();

  await openWizard(page);
  await choose(page, 'Triathlon', 'Olympic');
  await page.getByRole('combobox', { name: 'Select Race' }).click();
  // Wait for the open list first: without this line, the count of zero below would also hold for a
  // list that has not been filled yet.
  await expect(page.getByRole('option').first()).toBeVisible();
  await expect(page.getByRole('option', { name: race.name })).toHaveCount(0);
});

// One zone is ahead of UTC and one behind it. Midnight of May 24 in Auckland is noon of May 23 in
// UTC, so a day that was converted instead of kept would be stored as the day before.
for (const timezoneId of ['Pacific/Auckland', 'America/Los_Angeles']) {
  test.describe(timezoneId, () => {
    test.use({ timezoneId });

    test('an own duathlon keeps its entries and its day', async ({ page, signIn, backend: { context } }) => {
      await signIn(TOM);
      await openWizard(page);
      await choose(page, 'Duathlon');
      await button(page, 'My Race Isn’t Listed').click();
      // A name made of blanks alone does not count as a name, though location and date are
      // complete.
      await describeRace(page, '  ', 'May 24, 2026');
      await expect(button(page, 'Continue')).toBeDisabled();
      await page.getByLabel('Race Name').fill('Foothills Duathlon');
      await next(page);
      // A leg of zero miles keeps the step closed until Run 2 gets a real distance.
      for (const [leg, miles] of Object.entries({ 'Run 1': '3.1', Bike: '18', 'Run 2': '0' }))
        await page.getByLabel(`${leg} Distance`).fill(miles);
      await expect(button(page, 'Continue')).toBeDisabled();
      await page.getByLabel('Run 2 Distance').fill('2');
      await next(page);

      // Going back twice, from the priorities over the distances to the description, must lose no
      // entry. The two steps forward then need no new input.
      await button(wizard(page), 'Back').click();
      await expect(page.getByLabel('Run 1 Distance')).toHaveValue('3.1');
      await button(wizard(page), 'Back').click();
      await expect(page.getByLabel('Location', { exact: true })).toHaveValue(/^Boulder/);
      await next(page);
      await next(page);
      await choose(page, 'Schedule Priority C');
      await expect(wizard(page)).toContainText(/Boulder, CO, US\s*Date\s*05\/24\/2026/);
      // The wait starts before the click and is awaited after it, so a quick answer cannot slip
      // by.
      const answer = page.waitForResponse(ADD);
      await button(page, 'Add Race').click();
      // The day is sent as midnight UTC in both time zones, and the legs keep their order and
      // their miles as typed.
      expect((await answer).request().postDataJSON()).toMatchObject({
        raceDate: '2026-05-24T00:00:00.000Z',
        segmentDetails: [3.1, 18, 2].map((segmentDistance) => ({ segmentDistance, segmentUnits: 'MILES' })),
      });
      expect(context.store.between(races, TOM.id, '2026-05-24', '2026-05-24')).toHaveLength(1);
    });
  });
}

test('a runner’s wizard explains a closed priority, and survives a failure', async ({ page, signIn }) => {
  // The member source is changed in two places: here in each profile the backend sends, and below
  // in the copy that the browser stored at sign-in. The wizard's page is loaded only afterwards.
  await page.route(/athlete\/.*profile/i, async (route) => {
    const text = await (await route.fetch()).text();
    await route.fulfill({ contentType: 'application/json', body: text.replace('"KORVID"', '"RUNQOR"') });
  });
  await signIn(MARTA);
  await page.evaluate(() => {
    const profile = { ...JSON.parse(localStorage['athleteProfile']), memberSource: 'RUNQOR' };
    localStorage['athleteProfile'] = JSON.stringify(profile);
  });
  await openWizard(page);
  // A runner has one step fewer, and starts with the distance cards instead of the sports.
  await expect(wizard(page)).toContainText('1/3');
  await choose(page, 'Ultra');
  await expect(page.getByLabel('Distance', { exact: true })).toHaveValue('80.47');
  await describeRace(page, 'Ridge Trail', 'May 18, 2026');
  // One more character after a picked place makes the location invalid again, until describeRace
  // picks an option anew.
  await page.getByLabel('Location', { exact: true }).pressSequentially('x');
  await expect(wizard(page)).toContainText('Please enter a valid race location including the country.');
  await expect(button(page, 'Continue')).toBeDisabled();
  await describeRace(page, 'Ridge Trail', 'May 18, 2026');
  await next(page);
  // May 18, 2026 is a Monday. The click is forced because Playwright would otherwise wait for the
  // closed card to become enabled, and the explanation would never appear.
  await card(page, 'Schedule Priority B').click({ force: true });
  await expect(page.getByRole('tooltip').filter({ hasText: 'B Races cannot be added on a Monday.' })).toBeVisible();
  await expect(button(page, 'Continue')).toBeDisabled();
  await page.keyboard.press('Escape');
  await choose(page, 'Sim Only');
  await expect(wizard(page)).not.toContainText('Race Type');

  await refuseRequests(page, ADD);
  await button(page, 'Add Race').click();
  await expect(page.getByRole('dialog', { name: 'A Technical Issue Has Occurred' })).toBeVisible();
  await page.keyboard.press('Escape');
  // After the refusal the wizard stands at its first step again, with the former choice still
  // pressed and the name still filled in.
  await expect(card(page, 'Ultra')).toHaveAttribute('aria-pressed', 'true');
  await next(page);
  await expect(page.getByLabel('Race Name')).toHaveValue('Ridge Trail');
});

test('a deleted A race makes way for development', async ({ page, signIn }) => {
  await signIn(MARTA);
  // For an id that belongs to no phase, the planner shows the same phase that it shows on that
  // date without an id.
  await page.goto(`${PLANNER}?phaseId=99999999`);
  await expect(page.getByRole('heading', { level: 2 })).toHaveText('April 6, 2026 - June 28, 2026');
  expect(await accessibilityFindings(page)).toEqual([]);
  const season = page.getByRole('region', { name: 'Season' });
  await button(season, 'Race menu: Perth Riverside Triathlon').click();
  await button(page, 'Delete Race').click();
  await expect(page.getByRole('dialog')).toContainText('Are you sure you want to delete Perth Riverside Triathlon?');
  await button(page, 'Confirm').click();
  await expect(season.locator('.race-block')).toHaveCount(0);
  // The week of October 26 lies before the deleted race, and must now belong to a development
  // phase.
  await season.getByRole('link', { name: 'Oct 26' }).click();
  await expect(page.getByRole('definition').first()).toHaveText('Development');
});

test('the season follows from phase to phase, unless one was chosen', async ({ page, signIn }) => {
  const phase = page.getByRole('heading', { level: 2 });
  // This is the last evening of the phase that ends on June 28, so the next day already belongs to
  // the following one.
  await moveDate(page, '2026-06-28T21:00:00');
  await signIn(MARTA);
  await page.goto(PLANNER);
  await expect(phase).toHaveText('April 6, 2026 - June 28, 2026');
  await returnNextDay(page);
  await expect(phase).toHaveText(/^June 29, 2026/);

  await page.reload();
  await expect(phase).toHaveText('April 6, 2026 - June 28, 2026');
  await page.getByRole('region', { name: 'Season' }).getByRole('link', { name: 'Oct 26' }).click();
  const chosen = 'August 24, 2026 - November 15, 2026';
  await expect(phase).toHaveText(chosen);
  // The date moves into another phase once more, but a phase picked by its link stays, even after
  // a reload. Going back leaves that choice, and the date decides again.
  await moveDate(page, '2026-06-29T09:00:00');
  await page.reload();
  await expect(phase).toHaveText(chosen);
  await page.goBack();
  await expect(phase).toHaveText(/^June 29, 2026/);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a race is deleted from its dialog, which goes with it', async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto(PLANNER);
    await button(page, /^Nov 09, Perth Riverside Triathlon/).tap();
    await button(page, 'Delete Race').tap();
    await button(page, 'Confirm').tap();
    // Neither the confirmation nor the race's own dialog may stay open, as its race is gone.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    // The season must be drawn before its races are counted, or an empty page would pass.
    await expect(page.locator('.season .week-date').first()).toBeVisible();
    await expect(page.locator('.season .race-block')).toHaveCount(0);
  });

  test('a phase’s preferences change that phase alone', async ({ page, signIn, backend: { context } }) => {
    // The phase has to start after today, so that the current weeks can show at the end that they
    // were left alone.
    const phase = phasesOf(context.store, MARTA.id).find(
      ({ type, start }) => type === 'devel' && start > context.today(MARTA.id),
    )!;
    const typesIn = (from: string, to: string) =>
      new Set(sessionsBetween(context.store, MARTA.id, from, to).map(({ type }) => type));
    await signIn(MARTA);
    await page.goto(`${PLANNER}?phaseId=${phase.id}`);
    await button(page, 'Training preferences').tap();
    // Saturday collides with the long ride and blocks saving; Thursday does not.
    await page.getByLabel('Off Days').selectOption('Saturday');
    await expect(page.getByRole('alert')).toHaveText('Bike Long Session & Off Day cannot be on the same day');
    await expect(button(page, 'Save Changes')).toBeDisabled();
    await page.getByLabel('Off Days').selectOption('Thursday');
    await page.getByLabel('Run Only').check();
    await expect(page.getByLabel('Bike Training Volume')).toBeDisabled();

    await refuseRequests(page, /savephasepreferences/, 'Not now.');
    await button(page, 'Save Changes').click();
    await expect(page.getByRole('alert')).toHaveText('Not now.');
    // The dialog is still open with its entries after the refusal, so the same button can simply
    // be pressed again.
    await page.unroute(/savephasepreferences/);
    await button(page, 'Save Changes').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);

    expect(typesIn(phase.start, phase.end)).toEqual(new Set(['run', 'strength']));
    // getUTCDay counts from Sunday as 0, so 4 is Thursday, the chosen off day. Reading it in UTC
    // keeps the result independent of the machine's time zone.
    expect(
      sessionsBetween(context.store, MARTA.id, phase.start, phase.end).map(({ day }) => new Date(day).getUTCDay()),
    ).not.toContain(4);
    // A week outside the phase still has its swims, although the phase itself is now for running
    // only.
    expect(typesIn('2026-05-18', '2026-05-24')).toContain('swim');
  });
});
