/*
 * Drives the onboarding checklist in a browser, against a back end whose store and mails the tests
 * can read. Some tests first bring a member to a chosen stage, by replayed requests or by writing
 * to the store; then they sign in and work through the cards. The helpers in checklist.ts find and
 * press those cards. Results are checked on the screen and, where it matters what was kept or
 * sent, in the store or among the mails.
 */
import { accountOf, accounts, athleteOf, athletes } from '../backend/account/members.ts';
import { DANIEL, INES, MARTA, NORA, TOM } from '../backend/account/people.ts';
import { DAY_PAGE } from './addresses.ts';
import {
  addOlympicRace,
  advanceNora,
  card,
  CHECKLIST,
  checklist,
  fillInPersonalInfo,
  press,
  skipProgress,
} from './checklist.ts';
import { button, dialog } from './day-page.ts';
import { accessibilityFindings, expect, installClock, refuseRequests, test } from './test.ts';

// The helpers press and skipProgress run the page's clock forward, so it has to be installed
// before a test opens its first page.
test.beforeEach(installClock);

test('Nora resumes at the right card, whose tip opens beside its button only', async ({ page, signIn, backend }) => {
  // Four requests are sent, from the basic info up to the swim, which leaves the bike as the
  // current card and the run waiting behind it.
  await advanceNora(backend, 'saveswim');
  await signIn(NORA);
  await page.goto('/');
  await expect(page.getByRole('heading', { name: 'BikeQor Score is up next.' })).toBeVisible();
  await expect(card(page, 'SwimQor Score').locator('.ring')).toHaveText(/^\d+$/);
  await expect(button(card(page, 'RunQor Score'), 'UP NEXT')).toBeDisabled();
  // Gives the finished section time to fold, which is what hides its Personal Info card.
  await page.clock.runFor(3000);
  await expect(card(page, 'Personal Info')).toBeHidden();
  expect(await accessibilityFindings(page)).toEqual([]);

  const tip = page.getByText('If you’re new to cycling');
  await card(page, 'BikeQor Score').getByText('Enter bike performance level').click();
  await expect(tip).toBeVisible();
  await button(page, 'Got it!').click();
  await press(page, 'BikeQor Score');
  await button(page, /^Manually Enter/).click();
  await button(dialog(page, 'BIKEQOR SCORE'), 'Back').click();
  await expect(page.getByText('How would you like to calculate your BikeQor score?')).toBeVisible();
  // The text beside the button opened the tip earlier. Going through the button and back again
  // must not bring it up a second time.
  await expect(tip).toHaveCount(0);
});

test('a failed status and a failed completion say so, and can be tried again', async ({ page, signIn, backend }) => {
  async function dismissAndRetry(message: string): Promise<void> {
    // The list with one pattern demands exactly one dialog, so a second message stacked on the
    // first would fail here.
    await expect(page.getByRole('dialog')).toHaveText([new RegExp(message)]);
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await button(checklist(page), /^Try again/i).click();
  }
  await advanceNora(backend, 'saverun');
  await signIn(NORA);
  // The status stays refused until the route is lifted, while the completion is aborted once. The
  // run is saved but the registration is not complete, so the page sends the completion itself as
  // soon as a retry has fetched the status.
  await refuseRequests(page, '**/landing-page-status');
  await page.route('**/complete-registration/*', (route) => route.abort(), { times: 1 });
  await page.goto(CHECKLIST);
  await expect(page.getByText('Unable to fetch landing page status.')).toBeVisible();
  await page.unroute('**/landing-page-status');
  await dismissAndRetry('Unable to fetch landing page status.');
  await dismissAndRetry('We encountered an unexpected issue.');

  await skipProgress(page);
  await button(page, 'Connect Additional Devices/Apps').click();
  await expect(page).toHaveURL('/user/devices');
});

test('Nora connects Polar, names her coach and adds a race', async ({ page, signIn, backend }) => {
  await advanceNora(backend, 'complete-registration');
  await signIn(NORA);
  await page.goto(CHECKLIST);
  await expect(page.getByRole('link', { name: 'Take me to my training' })).toBeVisible();

  await press(page, 'Connect a Device');
  await button(page, 'Polar').click();
  await button(page, /^Connect Device$/i).click();
  await button(page, 'Allow').click();
  await expect(card(page, 'Connected a Device')).toContainText('Polar Connected');
  await expect(page).toHaveURL(CHECKLIST);
  // After the reload the cards come from what the back end holds, not from what connecting the
  // device left in the page.
  await page.reload();

  await press(page, 'Add a Coach');
  await button(page, /^I Was Referred/).click();
  await page.getByRole('combobox').fill('Dan');
  await page.getByRole('option', { name: 'Daniel Okafor' }).click();
  await button(page, 'Add Coach').click();
  await expect(card(page, 'My Coach')).toContainText('Coach Daniel Okafor');
  await expect(page.getByRole('dialog')).toHaveCount(0);

  await addOlympicRace(page);
});

test('RESEND writes one mail, whose link completes the card', async ({ page, signIn, backend }) => {
  await signIn(TOM);
  await page.goto(CHECKLIST);
  await press(page, 'Verify Email');
  // The button has turned into SENT! and is pressed as well; the single mail counted below shows
  // that this sends nothing more.
  await button(page, 'SENT!').click();
  await page.reload();
  await expect(card(page, 'Verify Email')).toContainText('Verification email sent');
  expect(backend.mails).toHaveLength(1);

  // The link runs from "http" to the next white space in the mail's text.
  await page.goto(/http\S+/.exec(backend.mails[0]!.text)![0]);
  await expect(page.getByRole('heading', { name: 'Email Verified!' })).toBeVisible();
  await page.getByRole('link', { name: 'Continue' }).click();
  await expect(page).toHaveURL(new RegExp(DAY_PAGE));
  await page.goto(CHECKLIST);
  await expect(card(page, 'Verify Email')).toContainText('Email verified');
});

test('a coach reads why an address cannot be saved for Nora, is not asked for her consent, and saves another', async ({
  page,
  signIn,
  backend,
}) => {
  const { store } = backend.context;
  // Both records are spread before the change, so that just the coach and the consent differ from
  // the seeded member.
  store.put(athletes, { ...athleteOf(store, NORA.id), coachId: DANIEL.id });
  store.put(accounts, { ...accountOf(store, NORA.id), euConsentAgreed: 0 });
  const refusals = [
    [INES, 'A secondary coach cannot change the contact information.'],
    [DANIEL, 'Only the athlete can give the consent'],
  ] as const;
  // The two coaches are refused for different reasons: INES for her role, DANIEL because Freiburg
  // needs a consent that he cannot give.
  for (const [coach, reason] of refusals) {
    await signIn(coach, NORA);
    await page.goto(CHECKLIST);
    await button(dialog(page, 'EMAIL VERIFICATION'), 'Got it!').click();
    await press(page, 'Personal Info');
    await fillInPersonalInfo(page, 'Freiburg');
    await expect(dialog(page, /Oops/)).toContainText(`Unable to save basic information.\n${reason}`);
    await button(dialog(page, /Oops/), 'Close').click();
  }
  // The form is still open for DANIEL, the last of the loop, so no card is pressed. Boulder needs
  // no consent, and the same coach can now save.
  await fillInPersonalInfo(page, 'Boulder');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  expect(athleteOf(store, NORA.id)).toMatchObject({ profile: { firstName: 'Kim' }, home: { city: 'Boulder' } });
});

test('the checklist stands beside Tom’s day, for his coach too, and not beside Marta’s', async ({ page, signIn }) => {
  const sideColumn = page.locator('app-side-column');
  await signIn(MARTA);
  await page.goto(DAY_PAGE);
  await expect(sideColumn).toBeVisible();
  await expect(checklist(page)).toHaveCount(0);

  for (const members of [[TOM], [DANIEL, TOM]] as const) {
    // For the first entry the second argument is undefined and TOM signs in for himself; for the
    // other, DANIEL acts as TOM.
    await signIn(members[0], members[1]);
    await page.goto(DAY_PAGE);
    await expect(card(page, 'Verify Email')).toContainText('RESEND');
    await expect(sideColumn).toHaveCount(0);
  }
  // The page is not reloaded, so the checklist has to react to the narrower window by itself.
  await page.setViewportSize({ width: 575, height: 800 });
  await expect(checklist(page)).toHaveCount(0);
});
