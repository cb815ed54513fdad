/*
 * Leads Nora through the chat that works out her scores, on a clock the test controls. The clock
 * is installed before each test, and skipPauses then moves the chat from one numbered bubble to
 * another, so questions are addressed by their position. The tests cover giving up a chat,
 * answering by keyboard, the way back to the checklist and a save that is refused.
 */
import { NORA } from '../backend/account/people.ts';
import { advanceNora, CHECKLIST, checklist, press } from './checklist.ts';
import { button } from './day-page.ts';
import { answerQuestions, bubble, skipPauses } from './score-chat.ts';
import { accessibilityFindings, expect, installClock, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';

const PAGE = '/onboard/qor-score-assistant?type=';

test.beforeEach(installClock);

// Registers the same test once per window, and the name of the window also decides inside the test
// how the chat is left.
for (const [window, use] of Object.entries({ 'in a wide window': {}, 'on a phone': PHONE }))
  test.describe(window, () => {
    test.use(use);

    test('a chat that was begun is given up only at the member’s word', async ({ page, backend, signIn }) => {
      await advanceNora(backend, 'complete-basic');
      await signIn(NORA);
      await page.goto(CHECKLIST);
      await press(page, 'SwimQor Score');
      await button(page, /^I Need Help/).click();
      await skipPauses(page, 1, 3);
      await button(page, 'Meters').click();
      await skipPauses(page, 3, 5);
      for (const answer of ['Keep Editing', 'Discard']) {
        // On a phone both rounds use the browser's back. In a wide window the first round presses
        // Escape and the second goes back, so both ways out are covered.
        await (window === 'on a phone' || answer === 'Discard' ? page.goBack() : page.keyboard.press('Escape'));
        await button(page, answer).click();
        // Bubble 5 tells whether the chat survived: it is still there after Keep Editing and gone
        // after Discard.
        await expect(bubble(page, 5)).toHaveCount(answer === 'Keep Editing' ? 1 : 0);
      }
      await expect(checklist(page)).toBeVisible();
      await expect(page.getByRole('dialog')).toHaveCount(0);
    });
  });

test.describe('on a phone', () => {
  test.use(PHONE);
  test.beforeEach(({ signIn }) => signIn(NORA));

  test('each question comes into view and takes the focus, and the keyboard leads to the score', async ({ page }) => {
    // Expects the question to have the focus already and to be in view. A single Tab must then
    // reach the given choice, so this works for the first button of a bubble.
    async function answer(question: number, choice: string): Promise<void> {
      await expect(bubble(page, question)).toBeFocused();
      await expect(bubble(page, question)).toBeInViewport({ ratio: 0.99 });
      await page.keyboard.press('Tab');
      await expect(bubble(page, question).getByRole('button', { name: choice })).toBeFocused();
      await page.keyboard.press('Enter');
    }
    await page.goto(`${PAGE}bikeqor`);
    await skipPauses(page, 1, 3);
    await answer(3, 'Miles');
    await skipPauses(page, 3, 5);
    await expect(bubble(page, 5)).toHaveAccessibleName(/your best 15 mile bike effort/);
    await answer(5, '< 00:40:00');
    await skipPauses(page, 5, 8);
    await answer(8, '< 00:30:00');
    await skipPauses(page, 8, 13);

    const closing = bubble(page, 13).locator('p');
    await expect(closing).toHaveText(/^I earned a \d+ BikeQor score!$/);
    // The score is read from the closing line rather than written into the test, and bubble 11 has
    // to name the same one.
    await expect(bubble(page, 11)).toContainText(await closing.locator('b em').innerText());
    await answer(13, 'Take me to my Dashboard');
    await expect(page).toHaveURL('/onboard/landing-page');
  });

  test('the tip opens, and the back arrow returns to the checklist for good', async ({ page }) => {
    // The address before the checklist was opened, which the last step needs to find again.
    const before = page.url();
    await page.emulateMedia({ reducedMotion: 'reduce' });
    await page.goto('/onboard/landing-page');
    await page.goto(`${PAGE}swimqor`);
    await skipPauses(page, 1, 3);
    await page.getByRole('button', { name: 'Meters' }).click();
    await skipPauses(page, 3, 5);
    await page.getByRole('button', { name: 'I need help!' }).click();
    await expect(page.getByText('between 02:15 - 02:45 to swim 100 meters')).toBeInViewport();
    await expect(page.getByRole('button', { name: 'Got it!' })).toBeFocused();
    // Polled, because findings may come and go while the page is still settling.
    await expect.poll(() => accessibilityFindings(page)).toEqual([]);
    expect(await overflowsSideways(page)).toBe(false);

    await page.getByRole('button', { name: 'Back' }).click();
    await expect(page).toHaveURL('/onboard/landing-page');
    // One step back from the checklist must reach the page before it. Had the arrow added a new
    // history entry, this would reopen the assistant.
    await page.goBack();
    await expect(page).toHaveURL(before);
  });

  test('a refused save shows the error and no score, and can be sent again', async ({ page }) => {
    await refuseRequests(page, '**/saverun');
    await page.goto(`${PAGE}runqor`);
    await answerQuestions(page);
    await page.clock.fastForward(2000);

    await expect(page.getByRole('dialog')).toContainText('the request INITIATE_QOR_SCORE_GENERATION');
    // Neither the waiting dots nor a score may remain beside the error.
    await expect(page.locator('lib-bouncing-dots, lib-korvid-details-score')).toHaveCount(0);
    await page.keyboard.press('Escape');
    // From here on the save goes through. Try again resumes at bubble 10, without the questions
    // being answered anew.
    await page.unroute('**/saverun');
    await page.getByRole('button', { name: 'Try again' }).click();
    await skipPauses(page, 10, 11);
  });
});
