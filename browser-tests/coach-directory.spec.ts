/*
 * Checks the directory of coaches, the profiles behind it and the testimonials on them. What the
 * addresses show depends on the member: SAM, who has no coach, gets the list, while MARTA gets her
 * own coach's profile. The tests follow a filter through the profiles and back, add a coach, and
 * write a testimonial. Refused and made-up answers are set up as routes before the page asks for
 * them.
 */
import type { Page } from '@playwright/test';
import { HELEN } from '../backend/account/further-people.ts';
import { DANIEL, MARTA, SAM, TOM } from '../backend/account/people.ts';
import { inboxOf } from '../backend/coaching/coach-notifications.ts';
import { QUIET_PAGE } from './addresses.ts';
import { button, dialog } from './day-page.ts';
import { accessibilityFindings, expect, refuseRequests, test } from './test.ts';

const heading = (page: Page) => page.getByRole('main').getByRole('heading', { level: 1 });

test('an athlete without a coach filters, pages through the profiles and adds one', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(SAM);
  await page.goto('/coaches/coach-profile');
  const profiles = page.getByRole('link', { name: 'View Profile' });
  await expect(profiles).toHaveCount(11);
  expect(await accessibilityFindings(page)).toEqual([]);

  await button(page, 'Get Connected, Risk Free').click();
  await expect(dialog(page, 'KORVID COACH CONNECT')).toContainText('is not set up');
  await button(page, 'Dismiss').click();
  // A piece from the middle of "Daniel Okafor", across the space and in small letters, is enough
  // to find him.
  await page.getByPlaceholder('Coach Name').fill('el oka');
  await expect(profiles).toHaveCount(1);
  await page.getByRole('combobox', { name: 'Gender' }).click();
  await page.getByRole('option', { name: 'Female' }).click();
  await expect(page.getByText('Gender - Female')).toBeVisible();
  // The name alone left one coach, so an empty result shows that the name and the gender apply
  // together.
  await expect(page.getByText('Sorry no coach found')).toBeVisible();
  await button(page, 'Reset').click();
  await expect(profiles).toHaveCount(11);
  await expect(page.getByPlaceholder('Coach Name')).toBeEmpty();
  await expect(page.getByText('Gender - Female')).toBeHidden();

  await page.getByRole('listitem').filter({ hasText: 'Daniel Okafor' }).getByRole('link').click();
  await button(page, 'Next Coach').click();
  await expect(heading(page)).not.toHaveText('Daniel Okafor');
  // Going one coach on and one back must end at the same profile, so both buttons follow the same
  // order.
  await button(page, 'Prev Coach').click();
  await expect(heading(page)).toHaveText('Daniel Okafor');
  // Writing a testimonial is offered for one's own coach; the button appears below once he has
  // been added.
  await expect(button(page, 'Add Testimonial +')).toBeHidden();

  await button(page, 'Add Coach').click();
  await expect(page.getByText('Are you sure you want to add Daniel Okafor as your coach?')).toBeVisible();
  await button(page, 'Confirm').click();
  await expect(button(page, 'Add Testimonial +')).toBeVisible();
  await expect(button(page, 'Add Coach')).toBeHidden();
  // Adding him must also tell the coach, so his inbox is read straight from the store.
  expect(inboxOf(backend.context.store, DANIEL.id)).toContainEqual(
    expect.objectContaining({ memberId: SAM.id, notificationType: 'ATHLETE_ASSIGNED' }),
  );
});

test('a filter leads through the profiles, and is there again on the way back but not on a new visit', async ({
  page,
  signIn,
}) => {
  await signIn(SAM);
  await page.goto('/coaches');
  const profiles = page.getByRole('link', { name: 'View Profile' });
  await expect(profiles).toHaveCount(11);
  const names = page.locator('.coaches h2');
  await page.getByRole('combobox', { name: 'Gender' }).click();
  // Names match regardless of case and in part, so without the exact option "Male" would find
  // "Female" too.
  await page.getByRole('option', { name: 'Male', exact: true }).click();
  // The names are read without waiting, so the filter must have taken effect first.
  await expect(profiles).not.toHaveCount(11);
  const men = await names.allTextContents();

  await profiles.first().click();
  for (const [place, name] of men.entries()) {
    // The first profile was opened from the list; Next is pressed from the second name on.
    if (place) await button(page, 'Next Coach').click();
    await expect(heading(page)).toHaveText(name);
  }
  // The back end has one more male coach, but the directory leaves him out, as he takes no athletes.
  await expect(button(page, 'Next Coach')).toBeDisabled();
  // The list is reached by its link after a reload at the last profile, and the filter must still
  // be there.
  await page.reload();
  await page.getByRole('link', { name: 'Back to Coach List' }).click();
  await expect(names).toHaveText(men);
  await profiles.first().click();
  await expect(heading(page)).toHaveText(men[0]!);
  await page.goBack();
  await expect(names).toHaveText(men);
  // Leaving for a page outside the directory ends the filter, so a new visit starts with all
  // eleven.
  await page.goto(QUIET_PAGE);
  await page.goto('/coaches');
  await expect(profiles).toHaveCount(11);
});

test('an athlete reads the testimonials of her coach, and writes one that outlasts a refusal', async ({
  page,
  signIn,
}) => {
  await signIn(MARTA);
  await page.goto('/coaches');
  const testimonials = page.locator('app-coach-testimonials li');
  await expect(testimonials).toHaveCount(3);
  await expect(page.locator('.pictures img')).toHaveCount(4);
  await button(page, 'Show More').click();
  await expect(testimonials).toHaveCount(5);
  expect(await accessibilityFindings(page)).toEqual([]);

  await refuseRequests(page, /updatetestimonial/);
  await button(page, 'Add Testimonial +').click();
  // Without any text there is nothing to send.
  await expect(button(page, 'Add')).toBeDisabled();
  await page.getByPlaceholder('Say something...').fill('Very good');
  await button(page, 'Add').click();
  await button(dialog(page, /Oops/), 'Close').click();

  await page.unroute(/updatetestimonial/);
  await button(page, 'Add Testimonial +').click();
  // The refused text must be waiting in the form when it is opened again.
  await expect(page.getByPlaceholder('Say something...')).toHaveValue('Very good');
  await button(page, 'Add').click();
  await expect(page.getByText('Testimonial Submitted for Review')).toBeVisible();
});

test("another coach's address never shows the own coach, nor a testimonial's markup", async ({ page, signIn }) => {
  await signIn(TOM);
  // No coach has this number. The page must say so, and not fall back on the coach TOM already
  // has.
  await page.goto('/coaches/coach-profile?coachId=99999');
  await expect(heading(page)).toHaveText('Coach not found');

  // The message carries a link as markup, which must appear on the page as plain characters and
  // not become a link.
  const response = [{ statusCode: '10', athleteName: 'Eve', message: '<a href="/x">Best</a>' }];
  await page.route(/testimonials$/, (route) => route.fulfill({ json: { body: { response } } }));
  await page.goto(`/coaches/coach-profile?coachId=${HELEN.id}`);
  await expect(page.getByText('<a href="/x">Best</a>')).toBeVisible();
  // HELEN is not his coach, so TOM cannot write a testimonial for her.
  await expect(button(page, 'Add Testimonial +')).toBeHidden();
});
