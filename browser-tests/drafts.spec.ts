import type { Page, Route } from '@playwright/test';
import { DANIEL, MARTA, TOM } from '../backend/account/people.ts';
import { type Session, sessions } from '../backend/schedule/sessions.ts';
import { button, dateHeading, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { expect, PHONE, test } from './test.ts';
import { swipe } from './touch.ts';

const box = (page: Page) => page.getByRole('textbox', { name: 'Athlete Notes' });
const comment = (page: Page) => page.getByRole('textbox', { name: 'Comment' });

async function openNote(page: Page, session: Session) {
  await openSession(page, session);
  await button(page, 'Athlete Notes').click();
}

test('a note that is finished after midnight goes to its session, and can be seen there', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const [session] = sessionsOn(context.store, 13);
  await page.clock.install({ time: '2026-05-13T23:59:00' });
  await signIn(MARTA);
  await openNote(page, session!);
  await box(page).pressSequentially('Late run, felt ');
  await page.clock.runFor(120_000);
  await box(page).pressSequentially('really good');
  await expect(sessionHeading(page)).toHaveText(session!.title);
  await button(page, 'Add').click();
  const note = page.getByText('Late run, felt really good');
  await expect(note).toBeVisible();
  await page.clock.runFor(2000);
  expect(decodeURI(context.store.get(sessions, session!.id)!.athleteNote!)).toBe('Late run, felt really good');
  await page.reload();
  await expect(dateHeading(page)).toContainText('13');
});

test('a press after midnight, which ends the writing, is meant for the day that was on show', async ({
  page,
  backend: { context },
  signIn,
}) => {
  await page.clock.install({ time: '2026-05-13T23:59:00' });
  await signIn(MARTA);
  await openNote(page, sessionsOn(context.store, 13)[0]!);
  await box(page).fill('Felt');
  await page.clock.runFor(120_000);
  await button(page, 'Previous day').click({ delay: 200 });
  await expect(dateHeading(page)).toContainText('12');
  await page.clock.runFor(1000);
  await expect(dateHeading(page)).toContainText('12');
});

test('a comment stays with its session when that is moved elsewhere, until its field is left', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const [session, other] = sessionsOn(context.store, 13);
  await signIn(MARTA);
  await openSession(page, session!);
  await comment(page).click();
  await page.keyboard.type('Legs are ');
  context.store.put(sessions, { ...session!, day: '2026-05-15' });
  const reading = page.waitForResponse(/dayDetails/);
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await reading;
  await page.keyboard.type('heavy');
  await expect(comment(page)).toHaveText('Legs are heavy');
  await expect(sessionHeading(page)).toHaveText(session!.title);

  await sessionHeading(page).click();
  await expect(sessionHeading(page)).toHaveText(other!.title);
  await openSession(page, { ...session!, day: '2026-05-15' });
  await expect(comment(page)).toHaveText('Legs are heavy');
});

test('a newer note is shown, and replaced only at the member’s word', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const [session] = sessionsOn(context.store, 13);
  const note = () => context.store.get(sessions, session!.id)!.athleteNote;
  await signIn(MARTA);
  await openNote(page, session!);
  await box(page).fill('Felt');
  await page.reload();
  await button(page, 'Athlete Notes').click();
  await expect(box(page)).toHaveValue('Felt');
  context.store.put(sessions, { ...session!, athleteNote: 'A%20long%20note' });
  await button(page, 'Add').click();
  await expect(page.getByRole('status').getByText('A long note')).toBeVisible();
  expect(note()).toBe('A%20long%20note');

  await box(page).press('Escape');
  await expect(box(page)).toBeHidden();
  await button(page, 'Edit note').click();
  await expect(box(page)).toHaveValue('A long note');
  await box(page).fill('Felt');
  await button(page, 'Add').click();
  await expect(button(page, 'Edit note')).toBeFocused();
  expect(note()).toBe('Felt');
});

test('a message that fails after the coach has gone on to another athlete names the one it was for', async ({
  page,
  backend: { context },
  signIn,
}) => {
  await signIn(DANIEL, TOM);
  await openSession(page, sessionsOn(context.store, 13, TOM)[0]!);
  await comment(page).click();
  await page.keyboard.type('Well done');
  const request = new Promise<Route>((resolve) => void page.route(/conversation$/, resolve));
  await button(page, 'Add').click();
  const sending = await request;
  await button(page, 'Return to Coach Dashboard').click();
  await expect(page.getByRole('row', { name: /Marta Rieger/ })).toBeVisible();
  await sending.fulfill({ status: 400, json: {} });
  await expect(page.getByText('Your message to Tom was not sent.')).toBeVisible();
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a swipe to another session leaves a half-written note behind, and takes no further letter along', async ({
    page,
    backend: { context },
    signIn,
  }) => {
    const [session, other] = sessionsOn(context.store, 13).filter(({ completion }) => !completion);
    await signIn(MARTA);
    await openNote(page, session!);
    await box(page).pressSequentially('Felt');
    await sessionHeading(page).scrollIntoViewIfNeeded();
    await swipe(sessionHeading(page), 'left', 100);
    await expect(sessionHeading(page)).toHaveText(other!.title);
    await page.keyboard.type('good');
    await expect(box(page)).toHaveValue('');
    await swipe(sessionHeading(page), 'right', 100);
    await expect(box(page)).toHaveValue('Felt');
  });
});
