/*
 * Checks in a browser that a step back takes away whatever lies uppermost, be it a list, a dialog
 * or a wizard's step, before it leaves the page. The tests count the open dialogs after a step and
 * compare the URL or the day's heading, which shows a step that went too far. The openers in
 * LONG_TEXTS feed one test each, and the rich text test calls one of them by its key. Each test
 * starts signed in as MARTA, and those that need DANIEL sign in a second time.
 */
import type { Locator, Page } from '@playwright/test';
import { DANIEL, MARTA } from '../backend/account/people.ts';
import { DAY_PAGE, HOME, WEEK_PAGE, XP_PAGE } from './addresses.ts';
import { wizard } from './coach-wizard.ts';
import { button, chooseInMenu, dateHeading, dialog } from './day-page.ts';
import { expect, offerUpdate, PHONE, test } from './test.ts';
import { historyOn } from './threshold-history.ts';

const dialogs = (page: Page) => page.getByRole('dialog');

/** Removes the Navigation API, which Safari before 26.2 doesn't have. */
const withoutNavigation = (page: Page) => page.addInitScript(() => Reflect.deleteProperty(window, 'navigation'));

test.beforeEach(({ signIn }) => signIn(MARTA));

for (const api of ['with', 'without'])
  test(`a step back closes the uppermost dialog, and the day stays, ${api} the Navigation API`, async ({ page }) => {
    // The script runs before the page's own at every load from now on, so it has to be registered
    // before goto.
    if (api === 'without') await withoutNavigation(page);
    await page.goto(DAY_PAGE);
    // A slash is %2F in the URL, so day 14 is looked for as 5%2F14. Waiting for it keeps the next
    // click from coming before the day has changed.
    const goTo = async (step: string, day: number) => {
      await button(page, step).click();
      await expect(page).toHaveURL(new RegExp(`5%2F${day}`));
    };
    await goTo('Next day', 14);
    await goTo('Next day', 15);
    await chooseInMenu(page, /^Copy Session/);
    for (const left of [1, 0]) {
      await expect(dialogs(page)).toHaveCount(left + 1);
      await page.goBack();
      await expect(dialogs(page)).toHaveCount(left);
      await expect(page).toHaveURL(/5%2F15/);
    }
    await expect(dateHeading(page)).toContainText('May 15');

    // Open the same day a second time, and then the day after it.
    await goTo('Previous day', 14);
    await goTo('Next day', 15);
    await goTo('Next day', 16);
    // The places now run 13, 14, 15, 14, 15, 16, so two steps back give 15 and 14, and one forward
    // gives 15 again. Each visit to a day has to keep a place of its own.
    await page.goBack();
    await expect(dateHeading(page)).toContainText('May 15');
    await page.goBack();
    await expect(dateHeading(page)).toContainText('May 14');
    await page.goForward();
    await expect(dateHeading(page)).toContainText('May 15');
  });

test('without the Navigation API it makes no new place, which Safari’s next step back would pass over', async ({
  page,
}) => {
  await withoutNavigation(page);
  await page.goto(DAY_PAGE);
  await chooseInMenu(page, /^Copy Session/);
  await expect(dialogs(page)).toHaveCount(2);
  // Replaced once the dialogs are open, so that opening them is not affected. From here a single
  // call empties the page, and the day's heading checked at the end would be missing.
  await page.evaluate(() => (history.pushState = () => document.body.replaceChildren('A new place')));
  for (const left of [1, 0]) {
    await page.goBack();
    await expect(dialogs(page)).toHaveCount(left);
  }
  await expect(dateHeading(page)).toContainText('May 13');
});

test('it closes a list before its dialog, goes through a wizard’s steps, and waits for a save', async ({ page }) => {
  await page.goto(WEEK_PAGE);
  await button(page, 'May 2026').click();
  await button(page, 'ADD A RACE').click();
  const wizard = dialog(page, 'ADD A RACE');
  for (const choice of [/^Triathlon/, /^Olympic/]) {
    await button(wizard, choice).click();
    await button(page, 'Continue').click();
  }
  await page.getByRole('combobox', { name: 'Select Race' }).click();
  await expect(page.getByRole('listbox')).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('listbox')).toHaveCount(0);
  for (const step of [/^Olympic/, /^Triathlon/]) {
    await page.goBack();
    await expect(button(wizard, step)).toBeVisible();
  }
  await page.goBack();
  await expect(wizard).toHaveCount(0);
  await expect(dialogs(page)).toHaveCount(1);

  // Holds the request until the test resolves this promise, so that the step back surely falls
  // within the save. Otherwise the answer could come first.
  const answer = Promise.withResolvers<void>();
  await page.route(/schedule\/copy/, (route) => answer.promise.then(() => route.continue()));
  await page.goto(DAY_PAGE);
  await chooseInMenu(page, 'Copy Session');
  await button(page, 'May 18, 2026').click();
  await button(dialogs(page).last(), 'Copy Session').click();
  await expect(page.getByRole('status', { name: 'Please wait' })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('status', { name: 'Please wait' })).toBeVisible();
  answer.resolve();
  await expect(page.getByText('Copy Complete')).toBeVisible();
  await expect(dialogs(page)).toHaveCount(0);
});

/**
 * Each entry goes to a page, opens a field for a long text and returns its locator. The keys are
 * more than titles: one with “wizard” in it brings the sign-in as DANIEL, and the rich text test
 * looks up its opener by the full key.
 */
const LONG_TEXTS: Record<string, (page: Page) => Promise<Locator>> = {
  'a session of one’s own': async (page) => {
    await page.goto(WEEK_PAGE);
    await button(page.getByRole('region', { name: 'May 14' }), 'Day menu').click();
    await button(dialog(page, 'May 14'), 'Add Session').click();
    return dialog(page, 'Add Session').getByLabel('Main Set');
  },
  'a testimonial': async (page) => {
    await page.goto('/coaches');
    await button(page, 'Add Testimonial +').click();
    return page.getByPlaceholder('Say something...');
  },
  'a coach’s wizard': async (page) => {
    await page.goto(`${DAY_PAGE}?day=2026-05-14`);
    await chooseInMenu(page, 'Edit Session');
    await button(wizard(page), 'Next').click();
    return wizard(page).getByRole('textbox', { name: 'Mainset' });
  },
  'the bio': async (page) => {
    await page.goto('/user/user-profile/athlete-profile-settings');
    const card = page.getByRole('form', { name: 'Athlete Bio' });
    await button(card, 'Edit').click();
    return card.locator('textarea:not([readonly])').first();
  },
  'the notes of a test': async (page) => {
    const { open, button: press } = historyOn(page);
    await open('Swim');
    for (const name of ['Details', 'Notes', 'Edit Notes']) await press(name).first().click();
    return page.getByRole('textbox', { name: 'Notes' });
  },
};

for (const [name, open] of Object.entries(LONG_TEXTS))
  test(`${name}: a long text is thrown away only at its author’s word`, async ({ page, signIn }) => {
    if (name.includes('wizard')) await signIn(DANIEL, MARTA);
    const field = await open(page);
    const place = page.url();
    const isDialog = (await dialogs(page).count()) > 0;
    await field.pressSequentially('Six times up the hill');
    const question = dialogs(page).filter({ hasText: 'Discard what you have entered?' });
    // A waiting update is another way to lose the text, since loading the new version replaces the
    // page. It has to ask the same question.
    await offerUpdate(page);
    await button(page, 'Update App').click();
    await button(question, 'Keep Editing').click();
    // Keep Editing comes first, as the text must survive to be discarded in the second round. In a
    // dialog the first round uses Escape and the second a step back; elsewhere both are steps
    // back.
    for (const answer of ['Keep Editing', 'Discard']) {
      await (isDialog && answer === 'Keep Editing' ? page.keyboard.press('Escape') : page.goBack());
      await button(question, answer).click();
      await expect(question).toHaveCount(0);
      await expect(field).toHaveCount(answer === 'Keep Editing' ? 1 : 0);
    }
    await expect(page).toHaveURL(place);
    // Nothing is left to discard, so that the new version is loaded without a question.
    await Promise.all([page.waitForEvent('load'), button(page, 'Update App').click()]);
  });

test('what was pasted into a rich text counts as written, and what was undone does not', async ({ page, signIn }) => {
  await signIn(DANIEL, MARTA);
  const field = await LONG_TEXTS['a coach’s wizard']!(page);
  await field.click();
  // The event is made by hand, so the browser inserts nothing itself and the text appears only if
  // the page's own code handles the paste.
  await field.evaluate((element) => {
    const clipboardData = new DataTransfer();
    clipboardData.setData('text/plain', 'Six times up the hill');
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  await page.keyboard.press('Escape');
  await button(page, 'Keep Editing').click();
  await field.press('ControlOrMeta+z');
  // Waits for the undo to take effect, since an Escape pressed too early would still bring the
  // question.
  await expect(field).not.toContainText('Six times up the hill');
  await page.keyboard.press('Escape');
  await expect(dialogs(page)).toHaveCount(0);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  for (const api of ['with', 'without'])
    test(`the first page is left only once nothing lies over it, and then by one step, ${api} the Navigation API`, async ({
      page,
    }) => {
      if (api === 'without') await withoutNavigation(page);
      const before = page.url();
      await page.goto(HOME);
      await button(page, 'Day actions').tap();
      await button(dialog(page, 'Day actions'), 'Add Sessions').tap();
      // A planned time doesn't count as a long text: the step back below closes this dialog
      // without a question.
      await dialog(page, 'Add Session').getByLabel('Planned Time').fill('00:45');
      for (const left of [1, 0]) {
        await page.goBack();
        await expect(dialogs(page)).toHaveCount(left);
      }

      // The page writes the chosen day into its URL. An entry of the menu closes the menu and opens another page.
      await button(page, 'Thu 14, May 2026').tap();
      await button(page, 'Track').tap();
      await dialog(page, 'Track').getByRole('link').first().tap();
      await expect(page).not.toHaveURL(/single-day/);
      await page.goBack();
      await expect(page).toHaveURL(/single-day\?minDate=05%2F14%2F2026/);
      // A reload drops what the page held in memory about its places, and one step must still lead
      // out.
      await page.reload();
      await page.goBack();
      await expect(page).toHaveURL(before);
    });

  test('a page’s own arrow leads back the same way, and not round in circles', async ({ page }) => {
    const before = page.url();
    await page.goto(HOME);
    await page.locator('app-day-pager').getByRole('link').first().tap();
    await expect(page).toHaveURL(new RegExp(DAY_PAGE));
    // If the arrow added HOME as a new place, the step back below would return to the day and not
    // to the URL before.
    await button(page, 'Back').tap();
    await expect(page).toHaveURL(HOME);
    await expect(page.locator('app-day-pager')).toBeVisible();
    await page.goBack();
    await expect(page).toHaveURL(before);
  });
});

test('“Back” leads out of the points’ pages, not round in circles', async ({ page }) => {
  await page.goto(WEEK_PAGE);
  await page.goto(`${XP_PAGE}?minDate=05/13/2026&weeks=1`);
  await page.getByRole('link', { name: 'Profile' }).click();
  await expect(page).toHaveURL(/fit-profile/);
  // The places so far are the week, the points and the profile. If this Back opened the points'
  // page anew, the next one would lead to the profile again and never reach the week.
  await button(page, 'Back').click();
  await expect(page).toHaveURL(new RegExp(`${XP_PAGE}\\?`));
  await button(page, 'Back').click();
  await expect(page).toHaveURL(new RegExp(`${WEEK_PAGE}(\\?|$)`));
});
