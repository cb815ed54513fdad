/*
 * Browser tests of the forms for personal data: basic information, the step-by-step page, physical
 * attributes, and the consent and welcome pages. Nora is signed in before each test. Many tests
 * collect the request bodies with sentTo, let one save fail, repeat it without filling the form
 * again, and compare what was sent both times. A recurring theme is the measurement system: it
 * follows the chosen town or a button, and changing it empties date, height and weight because
 * their meaning depends on it.
 */
import type { Page } from '@playwright/test';
import { saveContactDetails } from '../backend/account/contact.ts';
import { accountOf, athleteOf } from '../backend/account/members.ts';
import { NORA } from '../backend/account/people.ts';
import { accessibilityFindings, expect, refuseRequests, test } from './test.ts';

/**
 * Gives the browser a position in Austin and the permission to read it, so the page can fill in
 * the town without a question.
 */
const AUSTIN = { geolocation: { latitude: 30.27, longitude: -97.74 }, permissions: ['geolocation'] };
const PICTURE = { name: 'me.png', mimeType: 'image/png' };

/**
 * Exact names matter here: "Save" is also the beginning of "Save & Continue", and "Height" that of
 * "Height, feet".
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const field = (page: Page, name: string) => page.getByLabel(name, { exact: true });

/**
 * The comma in the final check tells a chosen place, such as "Austin, ...", from the bare text
 * that was typed.
 */
async function chooseTown(page: Page, town: string): Promise<void> {
  await field(page, 'Location').fill(town);
  await page.getByRole('option', { name: town }).first().click();
  await expect(field(page, 'Location')).toHaveValue(new RegExp(`^${town}.*,`));
}

/** Returns a list that is filled with the bodies of the page's requests to a URL with this ending. */
function sentTo(page: Page, ending: string): object[] {
  // The list keeps growing after it is returned, so call this before the first save. Bodies are
  // added when a request leaves, which is why refused saves are in the list too.
  const bodies: object[] = [];
  page.on('request', (request) => request.url().endsWith(ending) && bodies.push(request.postDataJSON().body));
  return bodies;
}

test.beforeEach(({ signIn }) => signIn(NORA));

test.describe('basic information', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/basic-info');
    await field(page, 'First Name').fill('Nora');
    await field(page, 'Last Name').fill('Berg');
  });

  test('saves the town on show, and in the EU only after consent', async ({ page, backend }) => {
    const sent = sentTo(page, 'save-basic-info');
    await chooseTown(page, 'Austin');
    await expect(button(page, 'Save')).toBeEnabled();
    // Typing replaces the chosen Austin. While suggestions are open no error appears, but leaving
    // the field without a choice shows one and blocks saving, so the earlier town cannot be saved
    // unseen.
    await field(page, 'Location').fill('Freib');
    await expect(page.getByRole('option', { name: 'Freiburg' }).first()).toBeVisible();
    await expect(page.getByText('Unable to find your location.')).toBeHidden();
    await field(page, 'Location').blur();
    await expect(page.getByText('Unable to find your location.')).toBeVisible();
    await expect(button(page, 'Save')).toBeDisabled();
    await chooseTown(page, 'Freiburg');

    const consent = page.getByRole('dialog', { name: 'Consent to transfer data' });
    await button(page, 'Save').click();
    await expect(consent).toBeVisible();
    expect(await accessibilityFindings(page)).toEqual([]);
    // Escape leaves this dialog open: the Close button is still there to be clicked on the next
    // line.
    await page.keyboard.press('Escape');
    await consent.getByRole('button', { name: 'Close' }).click();
    await expect(consent).toBeHidden();
    // Closing the dialog gave no consent, so saving has to ask again.
    await button(page, 'Save').click();
    await button(page, 'I agree').click();

    await expect(page).toHaveURL('/onboard/getting-started');
    // Exactly one body is expected, which shows that the attempt without consent sent nothing.
    expect(sent).toMatchObject([{ lastName: 'Berg', country: 'DE', euConsentAgreed: 1, memberId: NORA.id }]);
    expect(accountOf(backend.context.store, NORA.id).euConsentAgreed).toBe(1);
    // A precision of 0 accepts a latitude less than half a degree away from 48, enough to tell
    // Freiburg from Austin.
    expect(athleteOf(backend.context.store, NORA.id).home?.latitude).toBeCloseTo(48, 0);
  });

  test('takes a town by hand, and keeps it through a failed save', async ({ page }) => {
    const sent = sentTo(page, 'save-basic-info');
    await field(page, 'Location').fill('Niwot');
    await button(page, 'Enter manually').click();
    await expect(field(page, 'City or Town')).toBeFocused();
    // The blanks around the name are there on purpose; the body below must hold it without them.
    await field(page, 'City or Town').fill(' Niwot ');
    await field(page, 'Country').selectOption('US');
    // For this US address the state is still missing, and Save stays disabled until it is filled
    // in.
    await expect(button(page, 'Save')).toBeDisabled();
    await field(page, 'State or Principality').fill('CO');

    await button(page, 'Return to location search').click();
    // The search has its own text, and that text alone is not a chosen place. The entries made by
    // hand are kept meanwhile, as they are not typed again before the save.
    await expect(field(page, 'Location')).toHaveValue('Niwot');
    await expect(button(page, 'Save')).toBeDisabled();
    await button(page, 'Enter manually').click();

    await refuseRequests(page, '**/save-basic-info');
    await button(page, 'Save').click();
    await expect(page.getByText('Unable to save basic information.')).toBeVisible();
    await page.unrouteAll();
    await page.keyboard.press('Escape');
    await expect(page.getByRole('dialog')).toBeHidden();
    await button(page, 'Save').click();
    await expect(page).toHaveURL('/onboard/getting-started');
    const names = { firstName: 'Nora', lastName: 'Berg', defaultLanguageCode: 'en', memberId: NORA.id };
    // The first entry belongs to the refused attempt. toEqual compares the whole body: no search
    // result was picked, hence no geocode results, and the US town asks for no consent.
    expect(sent[1]).toEqual({
      ...names,
      city: 'Niwot',
      state: 'CO',
      country: 'US',
      geocodeResults: [],
      euConsentAgreed: 0,
    });
  });

  test('uploads the picked picture, also at the second try', async ({ page }) => {
    // A screenshot of 8 by 8 pixels serves as a real PNG, so no image file is needed, and its
    // width identifies the picture at the end.
    const buffer = await page.screenshot({ clip: { x: 0, y: 0, width: 8, height: 8 } });
    await button(page, 'ADD PROFILE IMAGE').click();
    await expect(page.getByText('Privacy & Visibility of Information')).toBeVisible();
    await expect(button(page, 'Save & Continue')).toBeDisabled();
    // The file chooser must be awaited before the click that opens it.
    const chooser = page.waitForEvent('filechooser');
    await button(page, 'Choose an image').click();
    await (await chooser).setFiles({ ...PICTURE, buffer });

    await refuseRequests(page, '**/member/upload');
    await button(page, 'Save & Continue').click();
    await expect(page.getByText('Oops! Something Went Wrong')).toBeVisible();
    await page.unrouteAll();
    await page.keyboard.press('Escape');
    await expect(page.getByText('Oops! Something Went Wrong')).toBeHidden();
    await button(page, 'Save & Continue').click();
    await expect(page.getByRole('dialog')).toBeHidden();
    // A natural width of 8 shows that the browser loaded the uploaded picture and not a
    // placeholder or a broken image.
    await expect(page.getByAltText('User Image')).toHaveJSProperty('naturalWidth', 8);
  });
});

test.describe('the step-by-step page', () => {
  test.use(AUSTIN);

  test('follows the town with its units, goes on after a failure, and remembers the entries', async ({ page }) => {
    const sent = sentTo(page, 'save-basic-profile');
    await page.goto('/onboard/basic-personal-info');
    await expect(field(page, 'Location')).toHaveValue(/^Austin/);
    await field(page, 'First Name').fill(' Nora ');
    // 30 February has the right format but does not exist. The height of 47 is one inch below the
    // minimum of 48.
    await field(page, 'Date of Birth').fill('02/30/1990');
    await field(page, 'Height').fill('47');
    await expect(page.getByText('Date of birth is incorrect MM/DD/YYYY')).toBeVisible();
    await expect(button(page, 'Something’s not right')).toBeDisabled();
    // Boulder uses the same units as Austin, so the height stays and is still judged in inches.
    await chooseTown(page, 'Boulder');
    await expect(page.getByText('between 48 inches and 88 inches')).toBeVisible();

    await chooseTown(page, 'Freiburg');
    // Freiburg switches to metric units. A 47 that meant inches must not be read as centimetres,
    // so the entries are emptied.
    await expect(field(page, 'Height')).toHaveValue('');
    await expect(field(page, 'Date of Birth')).toHaveValue('');
    await button(page, 'Female').click();
    await field(page, 'Date of Birth').pressSequentially('04071990');
    await field(page, 'Height').fill('170');
    // A decimal comma is accepted, and the body carries 60.5 with a point.
    await field(page, 'Weight').fill('60,5');
    await field(page, 'Weight').press('Enter');

    // The refusal hits the status request and not the profile, so the first try already sends the
    // profile.
    await refuseRequests(page, '**/onboarding-status/**');
    await button(page, 'Continue').click();
    await button(page, 'I Agree').click();
    await expect(page.getByRole('alert')).toHaveText('Not possible today.');
    await page.unrouteAll();
    await button(page, 'Continue').click();
    await button(page, 'I Agree').click();
    await expect(page).toHaveURL('/onboard/performance/swim');
    const body = { firstName: 'Nora', gender: 'F', birthDate: '04/07/1990', height: '170', weight: '60.5' };
    // Both tries must send the same profile, with the blanks around the first name removed. The
    // length of two is checked as well.
    expect(sent).toMatchObject(Array(2).fill({ ...body, paymentDetails: { country: 'DE', zip: '' } }));

    await page.goto('/onboard/basic-personal-info');
    // The browser still reports Austin, but the saved town wins over the position.
    await expect(field(page, 'Location')).toHaveValue(/^Freiburg/);
    await expect(field(page, 'Date of Birth')).toHaveValue('04/07/1990');
    await expect(field(page, 'Weight')).toHaveValue('60.5');
  });
});

test.describe('a position that takes long', () => {
  test.use({ geolocation: { latitude: 48, longitude: 7.85 }, permissions: ['geolocation'] });

  test('leaves units and entries alone, while a chosen town still brings its own', async ({ page }) => {
    // Replaces the browser's position lookup before the page's own scripts run. Calls are queued
    // until the test dispatches position-found and are then passed to the real function, so the
    // test decides when the answer comes. The bind is needed because the browser's function does
    // not work without its object.
    await page.addInitScript(() => {
      const { geolocation } = navigator;
      const find = geolocation.getCurrentPosition.bind(geolocation);
      const asked: (() => void)[] = [];
      geolocation.getCurrentPosition = (...how) => void asked.push(() => find(...how));
      addEventListener('position-found', () => asked.forEach((answer) => answer()));
    });
    await page.goto('/onboard/basic-personal-info');
    await field(page, 'Height').fill('70');
    await field(page, 'Date of Birth').pressSequentially('04071990');
    // The entries are in place before the position arrives, the order that this test is about.
    await page.evaluate(() => dispatchEvent(new Event('position-found')));
    await expect(field(page, 'Location')).toHaveValue(/^Freiburg/);
    // The position fills in the town but must not change units under a height already typed: 70
    // stays 70.
    await expect(field(page, 'Height')).toHaveValue('70');
    await expect(field(page, 'Date of Birth')).toHaveValue('04/07/1990');
    await chooseTown(page, 'Basel');
    // A town chosen by the member does bring its units, and so empties the height.
    await expect(field(page, 'Height')).toHaveValue('');
  });
});

test('the consent page notes the agreement and leads to the basics', async ({ page }) => {
  await page.goto('/onboard/eu-consent');
  await button(page, 'Agree & Continue').click();
  await expect(page).toHaveURL('/onboard/basic-personal-info');
  // The agreement is kept in the browser's local storage, from where it is read here.
  expect(await page.evaluate(() => localStorage['korvid.onboardinguser'])).toContain('"euConsentAgreed":1');
});

test('the welcome page passes its query on', async ({ page }) => {
  await page.goto('/onboard/onboard?prevPath=sign-up&type=30');
  await expect(page.locator('.onboard-welcome_special')).toBeVisible();
  await page.getByRole('link', { name: 'Get Started' }).click();
  // Both parameters arrive unchanged, and the link adds redirect=true.
  await expect(page).toHaveURL('/onboard/sign-up?prevPath=sign-up&type=30&redirect=true');
});

test('physical attributes are judged in the chosen system, and sent in it', async ({ page, backend }) => {
  const sent = sentTo(page, 'save-physical-attributes');
  // An address in the US makes the dialog start with feet, inches and pounds.
  saveContactDetails(backend.context.store, NORA.id, { accountAddress: { city: 'Austin', countryCode: 'US' } });
  await page.goto('/onboard/getting-started');
  await page.getByRole('listitem').filter({ hasText: 'Physical Attributes' }).getByRole('button').last().click();
  const dialog = page.getByRole('dialog', { name: 'PHYSICAL ATTRIBUTES' });
  const messages = dialog.locator('.messages');

  await dialog.getByRole('radio', { name: 'Female' }).check();
  await field(page, 'Date of Birth').pressSequentially('02301990');
  // Six inches without feet is far below four feet, so the height is refused although one of its
  // fields is filled.
  await field(page, 'Height, inches').fill('6');
  await expect(dialog.getByText('Date of birth is incorrect MM/DD/YYYY')).toBeVisible();
  await expect(messages).toHaveText('Please enter a height between 4 feet and 7 feet 4 inches.');
  await field(page, 'Height, feet').fill('5');
  await field(page, 'Weight').fill('0');
  // With 5 feet 6 inches the height is valid, and the weight's message takes the place of the
  // height's.
  await expect(messages).toHaveText('Please enter a weight between 75 lbs and 450 lbs');
  expect(await accessibilityFindings(page)).toEqual([]);

  await button(page, 'Metric').click();
  await expect(field(page, 'Date of Birth')).toHaveValue('');
  await expect(field(page, 'Weight')).toHaveValue('');
  // After the switch the emptied fields must not be reported as errors at once.
  await expect(dialog.getByText(/incorrect|Please enter/)).toHaveCount(0);
  // The date is focused and left empty, which counts as passed over, so the message about required
  // fields is due.
  await field(page, 'Date of Birth').focus();
  await field(page, 'Height').fill('170');
  await field(page, 'Weight').fill('60,5');
  await expect(messages).toHaveText('Please enter required fields.');
  await expect(button(page, 'Save')).toBeDisabled();
  await field(page, 'Date of Birth').pressSequentially('04071990');
  // Metric is already chosen. Pressing it again must not empty the form, which the first body
  // below confirms.
  await button(page, 'Metric').click();

  await refuseRequests(page, '**/save-physical-attributes');
  await button(page, 'Save').click();
  await expect(page.getByText('Unable to save physical attributes.')).toBeVisible();
  await page.unrouteAll();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Unable to save physical attributes.')).toBeHidden();
  await button(page, 'Standard').click();
  await field(page, 'Date of Birth').pressSequentially('07041990');
  await field(page, 'Height, feet').fill('5');
  // 5 feet 10 inches are sent as one number: 5 * 12 + 10 = 70.
  await field(page, 'Height, inches').fill('10');
  await field(page, 'Weight').fill('150');
  await button(page, 'Save').click();
  await expect(dialog).toBeHidden();

  const same = { memberId: NORA.id, gender: 'f' };
  // The first body is from the refused save. Female was ticked just once, so the gender has to
  // survive the change of system, while the measures go out in the system chosen at that moment.
  expect(sent).toEqual([
    { ...same, preferredMeasurementSystem: 'metric', birthDate: '04/07/1990', height: 170, weight: 60.5 },
    { ...same, preferredMeasurementSystem: 'standard', birthDate: '07/04/1990', height: 70, weight: 150 },
  ]);
});
