/*
 * Follows two newcomers from their first page to a finished training plan, one who signs up at a
 * desk and Nora on a phone. Both work through the checklist: personal details, body, and three
 * scores, which are either typed or found in a chat with the assistant. Steps build on each other,
 * as each card needs the state the earlier ones saved. The first journey ends in the back end's
 * store and the week page, the second at the start page with its tour.
 */
import type { Page } from '@playwright/test';
import { accountByEmail, athleteOf } from '../backend/account/members.ts';
import { NORA } from '../backend/account/people.ts';
import { DAY_PAGE, START, WEEK_PAGE } from './addresses.ts';
import {
  card,
  checklist,
  fillInBody,
  fillInPersonalInfo,
  press,
  signUp,
  skipProgress,
  typeScore,
} from './checklist.ts';
import { button } from './day-page.ts';
import { answerQuestions, bubble, skipPauses } from './score-chat.ts';
import { accessibilityFindings, expect, installClock, overflowsSideways, PHONE, test } from './test.ts';

const KIM = 'kim@example.com';

test.beforeEach(installClock);

// Each of these tests is a whole journey, and needs more time.
test.slow();

/** Answers the assistant's questions, up to its closing message, and returns the score. */
async function chat(page: Page, title: string): Promise<string> {
  // Starts from the checklist and leaves the chat open at its end. The caller chooses how to leave
  // it, since the way differs between the tests.
  await press(page, title);
  await button(page, /^I Need Help/).click();
  await answerQuestions(page);
  // A click beside the chat, by mistake, must not close it.
  await page.mouse.click(5, 5);
  await skipPauses(page, 10, 13);
  // The score is the first run of digits in bubble 13, the closing message. Without a number
  // there, the test fails here.
  return /\d+/.exec(await bubble(page, 13).innerText())![0];
}

test('a visitor signs up and ends with a plan of their own', async ({ page, backend: { context } }) => {
  const sent: string[] = [];
  // Listens from before the sign-up, so that the count of finishing requests below covers the
  // whole journey.
  page.on('request', (request) => sent.push(request.url()));
  await signUp(page, KIM);

  await button(page.locator('.up-next'), 'START').click();
  await button(page, 'ADD PROFILE IMAGE').click();
  // The wait starts before the click that opens the file chooser, or the event could be missed.
  const chooser = page.waitForEvent('filechooser');
  await page.locator('lib-profile-image-modal > button').click();
  await (await chooser).setFiles('src/assets/img/qorrie-ai-2x.png');
  await button(page, 'Save & Continue').click();
  await expect(card(page, 'Personal Info').locator('img')).toBeAttached();
  await fillInPersonalInfo(page, 'Austin');
  await fillInBody(page, { 'Date of Birth': '07041990', feet: '5', inches: '7', Weight: '140' });

  // At the end of the chat, the score is saved already. Closing the chat therefore completes the card, too.
  const swim = await chat(page, 'SwimQor Score');
  await button(page, 'Close').click();
  await expect(card(page, 'SwimQor Score').locator('.ring')).toHaveText(swim);
  await expect(page.locator('.sidebar .ring-sm').first()).toContainText(swim);
  await typeScore(page, 'BikeQor Score', '200');
  await chat(page, 'RunQor Score');
  await button(page, 'Continue').click();

  await skipProgress(page);
  await button(page, 'Got it!').click();
  await expect(page).toHaveURL(new RegExp(DAY_PAGE));
  await expect(card(page, 'Verify Email')).toContainText('RESEND');
  // The two kinds of request together are sent twice in the whole journey; a repeated one would
  // raise the count.
  expect(sent.filter((url) => /complete-registration|invite\/onboard/.test(url))).toHaveLength(2);
  // The height was entered as 5 feet 7 inches and is stored in inches: 5 × 12 + 7 = 67.
  expect(athleteOf(context.store, accountByEmail(context.store, KIM)!.id)).toMatchObject({
    home: { city: 'Austin' },
    profile: { measurementSystem: 'standard', height: 67 },
  });
  // Sessions of all three disciplines in the week show that the plan was really made.
  await page.goto(WEEK_PAGE);
  for (const discipline of ['swim', 'bike', 'run'])
    await expect(page.locator(`.session.${discipline}`).first()).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('Nora gets her plan, and the menu opens only then', async ({ page, signIn }) => {
    await signIn(NORA);
    await page.goto('/');
    await expect(page).toHaveURL('/onboard/landing-page');
    await button(page, 'Got it!').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    expect(await accessibilityFindings(page)).toEqual([]);
    expect(await overflowsSideways(page)).toBe(false);

    await press(page, 'Personal Info');
    await fillInPersonalInfo(page, 'Freiburg');
    await button(page, 'I agree').click();
    // Height is a single number here, where the first journey had feet and inches.
    await fillInBody(page, { 'Date of Birth': '04071990', Height: '170', Weight: '60' });
    await chat(page, 'SwimQor Score');
    // On the phone the chat is a page with its own address, and it is left by a button to the
    // dashboard.
    await expect(page).toHaveURL('/onboard/qor-score-assistant?type=swimqor');
    await button(page, 'Take me to my Dashboard').click();
    await typeScore(page, 'BikeQor Score', '200');

    await expect(button(card(page, 'RunQor Score'), 'START')).toBeVisible();
    // The click is forced, so Playwright does not wait for the button to be ready for use. One
    // score is still missing, and the press must explain this instead of opening the menu.
    await button(page, /^Track/).click({ force: true });
    await expect(page.getByRole('dialog')).toContainText('Please complete the required Getting Started steps');
    // The reload clears the dialog away, and the journey goes on from the steps saved so far.
    await page.reload();
    await typeScore(page, 'RunQor Score', '0530');

    await skipProgress(page);
    await button(page, 'Explore optional preferences').click();
    await checklist(page).getByRole('link', { name: 'Take me to my training' }).click();
    await expect(page).toHaveURL(START);
    await expect(page.locator('.bubble.tour')).toBeVisible();
  });
});
