/*
 * Fills the store with years of use, then finds the longest frame while a long list is built or
 * left: the coach's athletes, a filter's menu, the login as an athlete, and the notes. The page
 * comes to rest before each measured action, so that work left over from the step before does not
 * count. Each member gets a new visitor at each of two widths.
 */
import type { Page } from '@playwright/test';
import { DANIEL, MARTA } from '../../backend/account/people.ts';
import { QUIET_PAGE } from '../addresses.ts';
import { fillYears } from './full-years.ts';
import { type Bench, comeToRest, type Figures, longestFrame, milliseconds, slowVisitor } from './tools.ts';

const ROW = 'tbody > tr';
const NOTE = 'article.note';

async function timeAthletes(page: Page, origin: string): Promise<Record<string, number>> {
  await page.goto(`${origin}/coach/coachAthletes`);
  const search = page.getByRole('searchbox');
  const menu = page.getByRole('combobox', { name: 'Status' });
  const showAll = async () => {
    await search.clear();
    // Counting from zero, this is the 281st row, so the frames are watched until nearly the whole
    // list is in the document.
    await page.locator(ROW).nth(280).waitFor({ state: 'attached' });
  };
  await page.locator(ROW).first().waitFor();
  // Narrows the list until its second row is gone, so that clearing the search has to bring the
  // rows back.
  await search.fill('rieger');
  await page.locator(ROW).nth(1).waitFor({ state: 'detached' });
  await comeToRest(page);

  const list = await longestFrame(page, showAll);
  await comeToRest(page);
  const filter = await longestFrame(page, async () => {
    await menu.click();
    await page.locator('[role=option]').first().waitFor();
  });
  await page.keyboard.press('Escape');
  await comeToRest(page);
  const login = await longestFrame(page, () => page.locator(`${ROW}:nth-child(2) .btn-default`).click());
  return { 'All athletes after a search': list, "A filter's menu": filter, 'Login as Athlete': login };
}

async function timeNotes(page: Page, origin: string): Promise<Record<string, number>> {
  await page.goto(origin + QUIET_PAGE);
  const openNotes = async () => {
    const menu = page.getByRole('button', { name: /^You/ });
    // isVisible does not wait, so where this menu is not on show the step is skipped.
    if (await menu.isVisible()) await menu.click();
    // The bell is looked up ahead, which keeps the search for it out of the measured action.
    const bell = await page.getByRole('button', { name: /^Notifications/ }).elementHandle();
    await comeToRest(page);
    return longestFrame(page, async () => {
      await bell!.click();
      await page.locator(NOTE).first().waitFor();
    });
  };
  await comeToRest(page, 1000);
  const first = await openNotes();
  await page.keyboard.press('Escape');
  // The notes have to leave the document first, or the second wait for a note could end at once.
  await page.locator(NOTE).first().waitFor({ state: 'detached' });
  return { 'The notes': first, 'The notes again': await openNotes() };
}

/** Measures the longest frame after a press, for a coach with 300 athletes and an athlete with 200 notes. */
export default async function measure(bench: Bench): Promise<Figures> {
  fillYears(bench.backend.context);
  const figures: Figures = {};
  for (const width of [390, 1400]) {
    for (const [member, time] of [
      [DANIEL, timeAthletes],
      [MARTA, timeNotes],
    ] as const) {
      const { page } = await slowVisitor(bench, width, member);
      for (const [name, longest] of Object.entries(await time(page, bench.origin))) {
        figures[`${name} at ${width}`] = { measured: milliseconds(longest), aim: '300 ms' };
      }
      await page.context().close();
    }
  }
  return figures;
}
