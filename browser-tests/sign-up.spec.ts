/*
 * Takes new members from the sign-up form through the slides to their first page, and checks what
 * the back end has stored about them. The same address and password serve most tests, filled in by
 * `fillIn`, while `register` also sends the form and waits for the slides. Other tests start from
 * Nora, whose registration is not complete, and continue with the coach question or the device
 * step. Several make requests fail or lose their answers, since a registration must neither get
 * stuck nor happen twice.
 */
import type { Page } from '@playwright/test';
import { accountByEmail, athleteOf } from '../backend/account/members.ts';
import { DANIEL, MARTA, NORA } from '../backend/account/people.ts';
import { DAY_PAGE, QUIET_PAGE } from './addresses.ts';
import { card } from './checklist.ts';
import { accessibilityFindings, expect, loseAnswers, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';
import { swipe } from './touch.ts';

const KIM = 'kim@example.technology';
const PASSWORD = 'Chosen-123';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const address = (page: Page) => page.getByRole('textbox', { name: 'Enter Email' });
const password = (page: Page) => page.getByRole('textbox', { name: 'Create Password' });

async function fillIn(page: Page, email = KIM): Promise<void> {
  await address(page).fill(email);
  await password(page).fill(PASSWORD);
}

/**
 * Ends when the slides have opened, so it suits just those cases where the registration is
 * expected to succeed.
 */
async function register(page: Page): Promise<void> {
  await fillIn(page);
  await button(page, 'Register').click();
  await expect(page).toHaveURL(/\/onboard\/education-slider/);
}

// Keeps the slides from moving by themselves.
test.use({ contextOptions: { reducedMotion: 'reduce' } });

test('a visitor signs up by the partner’s link, and keeps its branding through the slides', async ({
  page,
  signIn,
  backend,
}) => {
  // Marta is signed in first to show that signing up leaves nothing of the member before in the
  // storage.
  await signIn(MARTA);
  await page.goto('/valkor?ref=7');
  await expect(page.getByText('valkor', { exact: true })).toBeVisible();
  await register(page);
  // The `ref=7` of the link is stored as the referring source.
  expect(accountByEmail(backend.context.store, KIM)).toMatchObject({ referralId: 80, referringSourceId: 7 });
  expect(await page.evaluate('JSON.stringify({ ...localStorage })')).not.toMatch(/Chosen-123|marta/i);

  await expect(page.getByText('Transform your raw training data')).toBeVisible();
  expect(await accessibilityFindings(page)).toEqual([]);
  await button(page, 'Slide 4 of 4').click();
  await expect(page.getByText('valkor', { exact: true })).toBeVisible();
  await button(page, 'Get Started').click();
  await expect(page).toHaveURL('/onboard/getting-started');
});

test('a coach’s link makes him the coach, whatever other tabs show, and the start page leads to the checklist', async ({
  page,
  context,
  signIn,
}) => {
  await signIn(MARTA);
  const [membersTab, othersLink] = [await context.newPage(), await context.newPage()];
  await membersTab.goto(QUIET_PAGE);
  await page.goto('/onboard/sign-up/daniel-okafor');
  await expect(membersTab).toHaveURL('/login');
  // A second tab opens another coach's link after the first. The registration must still go to the
  // coach of its own tab, so the link can't be kept in one place for all tabs.
  await othersLink.goto('/onboard/sign-up/helen-marsh');
  await address(othersLink).waitFor();
  // The way through the login and password pages must return to the coach's address, not to the
  // plain sign-up page.
  for (const name of [/Log In/, /Forgot/, /Register for Free/]) await page.getByRole('link', { name }).click();
  await expect(page).toHaveURL('/onboard/sign-up/daniel-okafor');
  // Fails one profile request around the registration, which must succeed all the same.
  await page.route('**/user/profile', (route) => route.abort(), { times: 1 });
  await register(page);
  await page.goto('/');
  await expect(page).toHaveURL('/onboard/getting-started');

  await signIn(DANIEL);
  await page.goto('/coach/coachAthletes');
  await expect(page.getByText(KIM, { exact: true })).toBeVisible();
  await button(page, `Preview of ${KIM}`).click();
  await expect(page.getByRole('dialog').getByRole('heading', { name: KIM })).toBeVisible();
});

test('the form says what is wrong, and a lost connection is not a taken address', async ({ page }) => {
  await page.goto('/sign-up');
  await button(page, 'Show password').click();
  await expect(password(page)).toHaveAttribute('type', 'text');
  await address(page).fill('kim@example');
  await password(page).fill('short');
  // Moving the focus away from the password makes the form show its messages for that field.
  await address(page).focus();
  await expect(page.getByText('Email is invalid.')).toBeVisible();
  await expect(page.getByText(/at least 8 characters long\s+Password must be alphanumeric/)).toBeVisible();
  expect(await accessibilityFindings(page)).toEqual([]);
  // Ten characters taken six times make 60, above the limit of 50.
  await password(page).fill(PASSWORD.repeat(6));
  await expect(page.getByText('at most 50 characters long')).toBeVisible();

  await fillIn(page, MARTA.email);
  await expect(page.getByText('Email is already registered.')).toBeVisible();
  await expect(button(page, 'Register')).toBeDisabled();

  // With the early check cut off, the form can't know that the address is taken and leaves the
  // button enabled. The refusal then has to come from the registration itself.
  await page.route(/onboardEmailCheck/, (route) => route.abort());
  await fillIn(page, NORA.email);
  await button(page, 'Register').click();
  await expect(page.getByRole('alert')).toHaveText('Email is already registered.');

  // 4 characters, 12 times 8, and 3 more make 103, just over the limit of 100.
  await fillIn(page, `kim@${'example.'.repeat(12)}com`);
  await expect(page.getByText('at most 100 characters long')).toBeVisible();

  await page.route('**/user/register', (route) => route.abort(), { times: 1 });
  await fillIn(page);
  await button(page, 'Register').click();
  await expect(page.getByRole('alert')).toHaveText('Unable, to process request, please contact support.');
  await button(page, 'Register').click();
  await expect(page).toHaveURL(/education-slider/);
});

test('who has registered gets in, though the answer was lost', async ({ page }) => {
  await page.goto('/onboard/sign-up');
  // The request reaches the back end and just its answer is lost. The account then exists, so a
  // repeated attempt must lead on instead of reporting a taken address.
  await loseAnswers(page, /\/user\/register$/);
  await register(page);
  await page.goto('/');
  await expect(page).toHaveURL('/onboard/getting-started');
});

test('the coach question completes the registration once, after a failure too', async ({ page, signIn, backend }) => {
  await signIn(NORA);
  await page.goto('/onboard/refer-coach');
  await expect(page.getByRole('heading', { name: 'Almost Done!' })).toBeVisible();
  const body = { gender: 'f', birthDate: '04/07/1990', preferredMeasurementSystem: 'metric', height: 170, weight: 60 };
  // `page.request` doesn't send what the page keeps in local storage, so the token is read out and
  // set as a header by hand.
  const token = await page.evaluate<string>('localStorage.accessToken');
  const saved = await page.request.post('/athletesvcs/onboard/user/save-physical-attributes', {
    headers: { authorization: `Bearer ${token}` },
    data: { body },
  });
  expect(saved.ok()).toBe(true);

  const pickDaniel = async () => {
    await page.getByRole('combobox').fill('oka');
    await page.getByRole('option', { name: 'Daniel Okafor' }).click();
  };
  const finish = button(page, 'Take me to my training!');
  await pickDaniel();
  await expect(finish).toBeVisible();
  // Typing over the name drops the chosen coach. The button must vanish with it, or the old choice
  // could be sent under a different name.
  await page.getByRole('combobox').fill('Somebody Else');
  await expect(finish).toBeHidden();

  await pickDaniel();
  await refuseRequests(page, /complete-registration/);
  await finish.click();
  await expect(page.getByRole('alert')).toHaveText('Not possible today.');
  await page.unroute(/complete-registration/);
  // Two quick clicks after a failed attempt are the hardest case for completing once. The single
  // community mail below shows that the back end did so.
  await finish.dblclick();
  await expect(page).toHaveURL(({ pathname }) => pathname === DAY_PAGE, { timeout: 15_000 });
  expect(athleteOf(backend.context.store, NORA.id).coachId).toBe(DANIEL.id);
  expect(backend.mails.filter(({ subject }) => /community/i.test(subject))).toHaveLength(1);
});

test('a platform with a fixed return address leads from the device step to the checklist', async ({ page, signIn }) => {
  await signIn(NORA);
  await page.goto('/onboard/connections');
  await button(page, 'Polar').click();
  await button(page, 'Allow').click();
  await expect(page).toHaveURL('/onboard/getting-started');
  await expect(card(page, 'Connected a Device')).toContainText('Polar Connected');
  // A dialog that opens by itself waits until those of the connection are closed.
  for (const name of ['OK', 'Close']) await page.getByRole('dialog').last().getByRole('button', { name }).click();
  await expect(page.getByText(`We sent an email to ${NORA.email}.`)).toHaveCount(1);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('the slides follow a finger and end at the checklist', async ({ page }) => {
    await page.goto('/onboard/sign-up');
    await register(page);
    await expect(page.getByText('Transform your raw training data')).toBeVisible();
    // The swipe moves one slide on. With reduced motion the slides don't advance by themselves, so
    // the new text must come from the finger.
    await swipe(page.locator('.carousel'), 'left');
    await expect(page.getByText('Our optimization engine')).toBeVisible();
    expect(await overflowsSideways(page)).toBe(false);
    await button(page, 'Slide 4 of 4').tap();
    await button(page, 'Get Started').tap();
    // On a phone the slides end at the landing page, where a wide window goes to
    // `/onboard/getting-started`.
    await expect(page).toHaveURL('/onboard/landing-page');
  });
});
