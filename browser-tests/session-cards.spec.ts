/*
 * Tests the page of a single day: targets and terms of a planned session, the indoor switch, the
 * athlete's note and the conversation with the coach. Each test signs in, opens a day through
 * openDay and moves on to its other sessions with the page's own button. Several tests refuse a
 * request first and repeat it afterwards, to see that nothing is lost or wrongly kept. Markup that
 * would run a script is sent through notes and messages, and must arrive without effect.
 */
import type { Page } from '@playwright/test';
import { DANIEL, MARTA } from '../backend/account/people.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';

/**
 * The image runs its script as soon as it fails to load, the link when it is tapped. Both leave
 * isHacked on the window, where the tests look for it.
 */
const HOSTILE = '<img src=x onerror="window.isHacked=1"><a href="javascript:window.isHacked=1">tap</a>';

/**
 * The day is written as month/day/year, and the title is that of the session shown first. Waiting
 * for its heading means that callers act on a loaded day.
 */
async function openDay(page: Page, day: string, title: string) {
  await page.goto(`/season-planner/training-phase/weekly-summary/daily-workout?day=${day}`);
  await expect(page.getByRole('heading', { name: title })).toBeVisible();
}

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

async function dismiss(page: Page, message: string) {
  await expect(page.getByRole('dialog')).toContainText(message);
  await page.keyboard.press('Escape');
}

test('a planned ride tells its targets in the chosen measure, and explains its terms', async ({ page, signIn }) => {
  await signIn(MARTA);
  await openDay(page, '5/13/2026', 'Threshold Swim');
  await page.getByRole('button', { name: /^Next session/ }).click();

  const bars = page.getByRole('group', { name: 'Workout profile' }).getByRole('img');
  const zone2 = page.getByRole('table', { name: 'Time in zones' }).getByRole('row', { name: /^Z2/ });
  const target = zone2.locator('b');
  // The range in watts is kept only to see that it changes with the measure.
  const watts = await target.innerText();
  await button(page, 'HR').click();
  await expect(target).not.toHaveText(watts);
  // Move the pointer away. The focus may scroll the page, and a bar under the pointer would show its tooltip, too.
  await page.mouse.move(0, 0);
  await bars.first().press('ArrowRight');
  await expect(bars.nth(1)).toBeFocused();
  // The target is read again here, so the tooltip of the second bar must name the range in heart
  // rate, no longer the one in watts.
  await expect(page.getByRole('tooltip').last()).toContainText(`-${await target.innerText()}-`);

  await button(page, 'High Cadence').press('Enter');
  await expect(page.getByRole('dialog', { name: 'High Cadence' })).toContainText('spin at 105 to 115 rpm');
  await button(page, 'Close').click();
  // Closing the explanation gives the focus back to the term that opened it, which matters to
  // those who use the keyboard.
  await expect(button(page, 'High Cadence')).toBeFocused();
  expect(await accessibilityFindings(page)).toEqual([]);
});

test('the indoor switch goes back when it is refused, and stays when it is saved', async ({ page, signIn }) => {
  await signIn(MARTA);
  await openDay(page, '5/14/2026', 'Easy Run');
  await refuseRequests(page, /partialUpdate/);
  await button(page, 'Indoor').click();
  await dismiss(page, 'Not possible today.');
  await expect(button(page, 'Outdoor')).toHaveAttribute('aria-pressed', 'true');

  await page.unrouteAll();
  // The reload has to wait for the day's new details, or it could overtake the saving of the
  // switch.
  await Promise.all([page.waitForResponse(/dayDetails/), button(page, 'Indoor').click()]);
  await page.reload();
  await expect(button(page, 'Indoor')).toHaveAttribute('aria-pressed', 'true');
});

test('a note outlasts a failed save, and reaches the coach cleaned', async ({ page, signIn }) => {
  await signIn(MARTA);
  await openDay(page, '5/14/2026', 'Easy Run');
  await button(page, 'Athlete Notes').click();
  const box = page.getByRole('textbox', { name: 'Athlete Notes' });
  // The umlaut and the percent sign show whether the text survives its encoding on the way to the
  // backend and back.
  const note = `Müde, 100% ${HOSTILE}`;
  await expect(button(page, 'Add')).toBeDisabled();
  await box.fill(note);
  await page.route(/addmynotes/, (route) => route.fulfill({ status: 500 }));
  await button(page, 'Add').click();
  await dismiss(page, 'Your note was not saved.');
  // The failed save must leave the text in the box, so that the second Add can send it without
  // retyping.
  await expect(box).toHaveValue(note);

  await page.unrouteAll();
  await button(page, 'Add').click();
  await expect(button(page, 'Edit note')).toBeFocused();

  // The coach now looks at the athlete's day, and sees the note without the button to edit it.
  await signIn(DANIEL, MARTA);
  await openDay(page, '5/14/2026', 'Easy Run');
  await button(page, 'Athlete Notes').click();
  const shown = page.getByText('Müde, 100%');
  // The link's text may stay, but its target and the image must be gone.
  await expect(shown.locator('a')).not.toHaveAttribute('href');
  await expect(shown.locator('img')).toHaveCount(0);
  await expect(button(page, 'Edit note')).toBeHidden();
  expect(await page.evaluate(() => 'isHacked' in window)).toBe(false);
});

test('athlete and coach write to each other about a session', async ({ page, signIn }) => {
  const messages = page.getByRole('log', { name: 'Messages' });
  const field = page.getByRole('textbox', { name: 'Comment' });
  async function openConversation() {
    await openDay(page, '5/14/2026', 'Easy Run');
    await button(page, 'Add').scrollIntoViewIfNeeded();
    await field.click();
  }

  await signIn(MARTA);
  await openConversation();
  // Typing goes to whatever has the focus, so the word after Bold is only entered if the button
  // gives the focus back to the field.
  await page.keyboard.type('May I go ');
  await button(page, 'Bold').click();
  await page.keyboard.type('longer');
  await button(page, 'Add').click();
  await expect(messages.locator('strong')).toHaveText('longer');

  // The new conversation belongs to this session alone, and is found again without a reload.
  await page.getByRole('button', { name: /^Next session/ }).click();
  await expect(page.getByText('There are currently no comments')).toBeVisible();
  await page.getByRole('button', { name: /^Next session/ }).click();
  await expect(messages).toContainText('May I go longer');

  await signIn(DANIEL, MARTA);
  await openConversation();
  await expect(messages.locator('strong')).toHaveText('longer');
  // The message is replaced on its way, after the editor has handled it. So the markup reaches the
  // backend as it is, and the page that shows it is put to the test.
  await page.route(/conversation-message$/, (route) =>
    route.continue({ postData: { ...route.request().postDataJSON(), message: `<p>Ten minutes. ${HOSTILE}</p>` } }),
  );
  await page.keyboard.type('Ten minutes.');
  await button(page, 'Add').click();
  await expect(messages).toContainText('Ten minutes.');

  await signIn(MARTA);
  await openDay(page, '5/14/2026', 'Easy Run');
  await expect(messages).toContainText('Ten minutes.');
  await expect(messages.locator('img, [href^=javascript]')).toHaveCount(0);
  expect(await page.evaluate(() => 'isHacked' in window)).toBe(false);
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a ride with heart rate alone is told by heart rate, and keeps its file when its place changes', async ({
    page,
    signIn,
  }) => {
    await signIn(MARTA);
    await openDay(page, '5/1/2026', 'Endurance Swim');
    await page.getByRole('button', { name: /^Next session/ }).tap();
    await expect(button(page, 'HR')).toHaveAttribute('aria-pressed', 'true');
    const zones = page.getByRole('table', { name: 'Time in zones' });
    await zones.getByRole('img', { name: /^Z2/ }).tap();
    await expect(page.getByRole('tooltip')).toContainText('Heart Rate Range');
    const times = await zones.innerText();

    await button(page, 'Open Workout Details').tap();
    // The button that is not pressed is tapped, whichever place the ride has, so the tap is
    // certain to change it.
    await Promise.all([
      page.waitForResponse(/partialUpdate/),
      page.getByRole('group', { name: 'Indoor or outdoor' }).getByRole('button', { pressed: false }).tap(),
    ]);
    expect([await accessibilityFindings(page), await overflowsSideways(page)]).toEqual([[], false]);
    await page.reload();
    // The times were read with innerText, so they are compared with innerText as well; the text
    // content would have other white space. Equal times after the reload show that the recorded
    // file is still there.
    await expect(zones).toHaveText(times, { useInnerText: true });
  });
});
