/*
 * Lets an athlete and a coach take turns in one browser page, with a new sign-in at each change of
 * person. What one of them writes reaches the other only through the back end, so each step checks
 * what the one before has stored. The texts are constants because they are entered in one step and
 * looked for in a later one.
 */
import type { Page } from '@playwright/test';
import { DANIEL, SAM } from '../backend/account/people.ts';
import { DAY_PAGE } from './addresses.ts';
import { addBlankRun } from './coach-wizard.ts';
import { button, dialog, sessionHeading } from './day-page.ts';
import { expect, test } from './test.ts';

const TITLE = 'Around the lake';
const COOL_DOWN = 'Walk home along the shore';
const QUESTION = 'Keep it easy. How is the knee?';
const ANSWER = 'Much better, thank you.';

const messages = (page: Page) => page.getByRole('log', { name: 'Messages' });
const inbox = (page: Page) => page.locator('.inbox-rows > li');

async function write(page: Page, text: string): Promise<void> {
  await button(page, 'Add').scrollIntoViewIfNeeded();
  await page.getByRole('textbox', { name: 'Comment' }).fill(text);
  await button(page, 'Add').click();
  // Waits until the message appears in the log, so that the caller does not leave the page while
  // it is still being sent.
  await expect(messages(page)).toContainText(text);
}

test('an athlete chooses a coach, gets a session and a message from him, and answers', async ({ page, signIn }) => {
  test.setTimeout(180_000);

  await test.step('she chooses him', async () => {
    await signIn(SAM);
    await page.goto('/coaches');
    await page.getByRole('listitem').filter({ hasText: 'Daniel Okafor' }).getByRole('link').click();
    await button(page, 'Add Coach').click();
    await button(page, 'Confirm').click();
    // Serves as the sign that the choice has taken effect, before the next step signs in someone
    // else.
    await expect(button(page, 'Add Testimonial +')).toBeVisible();
  });

  await test.step('he finds her in his list, and writes a session and a message as her', async () => {
    await signIn(DANIEL);
    await page.goto('/coach/coachAthletes');
    const athletes = page.locator('tbody > tr');
    // Checks the full list first, so that the single row below is known to come from the search.
    await expect(athletes).toHaveCount(34);
    await page.getByRole('searchbox').fill('becker');
    // An array demands exactly as many rows as it has entries. Only after that does `athletes`
    // stand for one row, which the button lookup on the next line needs.
    await expect(athletes).toHaveText([/Sam Becker/]);
    await button(athletes, 'Login as Athlete').click();

    const monday = page.getByRole('region', { name: 'May 18' });
    await button(monday, 'Day menu').click();
    await button(dialog(page, 'May 18'), 'Add Session').click();
    await addBlankRun(page, TITLE, COOL_DOWN);
    await button(dialog(page, 'Session Added'), 'View Session(s)').click();
    await button(dialog(page, 'SUCCESS'), 'DISMISS').click();
    // An open dialog would catch the click on the session behind it.
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await monday.locator('.session', { hasText: TITLE }).click();
    await expect(sessionHeading(page)).toHaveText(TITLE);
    await write(page, QUESTION);

    await button(page, 'Return to Coach Dashboard').click();
    await expect(page).toHaveURL('/coach/coachAthletes');
    await expect(athletes.filter({ hasText: 'Sam Becker' })).toBeVisible();
    // The athlete's token must be gone, or the coach would still be acting for her. It is polled
    // because the address may change before the storage does.
    await expect.poll(() => page.evaluate(() => localStorage.getItem('accessToken'))).toBeNull();
  });

  await test.step('she reads both, and answers', async () => {
    await signIn(SAM);
    await page.goto(DAY_PAGE);
    const bell = page.getByRole('button', { name: /^Notifications/ });
    // The text has to match the whole name, so exactly one message is unread. Once she has read
    // it, the same check below expects the name without any number.
    await expect(bell).toHaveAccessibleName('Notifications 1 unread');
    await bell.click();
    const note = dialog(page, 'Notifications').getByRole('article').filter({ hasText: QUESTION });
    await button(note, 'Open the session').click();
    await expect(sessionHeading(page)).toHaveText(TITLE);
    await expect(page.locator('app-session-title')).toContainText('10m');
    await expect(page.getByRole('main')).toContainText(COOL_DOWN);
    await button(page, /^Coach added a comment/).click();
    await expect(messages(page)).toContainText(QUESTION);
    await expect(bell).toHaveAccessibleName('Notifications');
    await write(page, ANSWER);
  });

  await test.step('his inbox shows her answer, and nothing of what he did in her name', async () => {
    await signIn(DANIEL);
    await page.goto('/coach');
    await expect(inbox(page)).toHaveCount(50);
    await page.getByRole('searchbox').fill('becker');
    // Three rows in all and one for each kind of news leave no room for a fourth, such as an entry
    // for the session or message that he wrote while logged in as her.
    await expect(inbox(page)).toHaveCount(3);
    for (const news of ['Is now your athlete', 'Races soon', 'Commented on'])
      await expect(inbox(page).filter({ hasText: news })).toHaveCount(1);
    await button(page, new RegExp(`^Sam Becker Commented on ${TITLE}`)).click();
    await expect(page.locator('app-session-area')).toContainText(TITLE);
    // `slice` cuts off the final question mark, which would act as an operator in the expression.
    // The `s` flag lets `.*` run across line breaks, and the order requires the question to stand
    // before the answer.
    await expect(messages(page)).toContainText(new RegExp(`${QUESTION.slice(0, -1)}.*${ANSWER}`, 's'));
  });
});
