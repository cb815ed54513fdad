/*
 * Drives the app in a browser and checks what becomes of half-written notes and comments when
 * something comes between: midnight, a reload, a refused or unanswered request, a moved session, a
 * lost sign-in or a swipe. The tests share a pattern: take a session from the back end's store,
 * sign in, type into a field, disturb the page, then compare the field with what was typed or
 * stored. The browser and the test look at the same store, so a test can change a record behind
 * the page's back. Requests are often held by the test itself, so that the disturbance falls at a
 * known moment.
 */
import type { Page, Route } from '@playwright/test';
import { DANIEL, MARTA, TOM } from '../backend/account/people.ts';
import type { Context } from '../backend/kit/context.ts';
import { conversationAbout, openConversation } from '../backend/notifications/conversations.ts';
import { type Session, sessions } from '../backend/schedule/sessions.ts';
import { DEFAULT_DEMO_PASSWORD } from '../backend/server.ts';
import { revokeTokens } from '../backend/sign-in/tokens.ts';
import { TEST_TIME } from '../backend/test-store.ts';
import { button, dateHeading, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { moveDate, returnNextDay } from './moved-date.ts';
import { expect, loseAnswers, PHONE, refuseRequests, test } from './test.ts';
import { composeWord, swipe } from './touch.ts';

const box = (page: Page) => page.getByRole('textbox', { name: 'Athlete Notes' });
/**
 * The note's box is a form field and is checked by its value. The comment's is an editable
 * element, so it is checked by its text and its paragraphs.
 */
const comment = (page: Page) => page.getByRole('textbox', { name: 'Comment' });

/**
 * Expects a session without a stored note. Once a note is stored, the box is opened by "Edit note"
 * instead.
 */
async function openNote(page: Page, session: Session) {
  await openSession(page, session);
  await button(page, 'Athlete Notes').click();
}

/** Starts a conversation about the session, opens the session, and waits for the conversation's messages. */
async function openThread(page: Page, { store }: Context, session: Session) {
  // With the conversation already in the store, the callers catch the request that ends in
  // conversation-message. Tests that start without one can also catch the request that ends in
  // conversation.
  openConversation(store, MARTA.id, DANIEL.id, session.id);
  // The wait begins before the page is opened, because an answer that came during openSession
  // would otherwise be missed.
  const loaded = page.waitForResponse(/conversation-messages$/);
  await openSession(page, session);
  await loaded;
}

test('a note that is finished after midnight goes to its session, and can be seen there', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const [session] = sessionsOn(context.store, 13);
  // The clock is installed before the sign-in, so the page starts one minute before midnight.
  await page.clock.install({ time: '2026-05-13T23:59:00' });
  await signIn(MARTA);
  await openNote(page, session!);
  await box(page).pressSequentially('Late run, felt ');
  // Two minutes on from 23:59 it is 00:01 on May 14, and the timers due in between have fired
  // while the note is half-written.
  await page.clock.runFor(120_000);
  await box(page).pressSequentially('really good');
  await expect(sessionHeading(page)).toHaveText(session!.title);
  await button(page, 'Add').click();
  const note = page.getByText('Late run, felt really good');
  await expect(note).toBeVisible();
  // Timers that fall due within two seconds of saving get their turn before the store is read.
  await page.clock.runFor(2000);
  // The store holds the note percent-encoded, so a space is %20 there and the text must be decoded
  // before it is compared.
  expect(decodeURI(context.store.get(sessions, session!.id)!.athleteNote!)).toBe('Late run, felt really good');
  await page.reload();
  // The page's clock already says May 14, so the 13 shows that the reload kept the day that was on
  // show.
  await expect(dateHeading(page)).toContainText('13');
});

test('a note that could not be saved is still there after a night under the message', async ({
  page,
  backend: { context },
  signIn,
}) => {
  await signIn(MARTA);
  await openNote(page, sessionsOn(context.store, 13)[0]!);
  await box(page).fill('Late run');
  await refuseRequests(page, /addmynotes/);
  await button(page, 'Add').click();
  // The failure must be on show before the night passes, or the test would not cover a message
  // that stays open overnight.
  await page.getByRole('dialog').waitFor();
  // The array is evaluated in order, so the wait for the answer begins before the return that
  // causes the request. The pattern also proves that the page asks for May 13 again, although the
  // next day has come.
  await Promise.all([page.waitForResponse(/dayDetails.*05-13/), returnNextDay(page)]);
  await page.keyboard.press('Escape');
  await expect(box(page)).toHaveValue('Late run');
  await expect(dateHeading(page)).toContainText('13');
});

test('comments sent by keyboard keep the focus, also one that fails, which is still there after a night', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const [session] = sessionsOn(context.store, 13);
  const add = button(page, 'Add');
  await signIn(MARTA);
  await openSession(page, session!);
  await comment(page).click();
  await page.keyboard.type('Late run');
  await add.focus();
  // The second Enter follows at once, as from an impatient user. The single message in the store
  // below shows that it does not send the comment twice.
  for (const key of ['Enter', 'Enter']) await page.keyboard.press(key);
  await expect(page.getByRole('log')).toContainText('Late run');
  // The focus has gone from the button back to the field, which is why the next comment can be
  // typed without a click.
  await expect(comment(page)).toBeFocused();
  expect(conversationAbout(context.store, MARTA.id, session!.id)!.messages).toHaveLength(1);

  await page.keyboard.type('Felt good');
  await refuseRequests(page, /conversation-message$/);
  await add.press('Enter');
  await page.getByRole('dialog').waitFor();
  await Promise.all([page.waitForResponse(/dayDetails.*05-13/), returnNextDay(page)]);
  await page.keyboard.press('Escape');
  // After a failure the focus is on the button that was pressed, not in the field as after a
  // success, so the comment can be sent again at once.
  await expect(add).toBeFocused();
  await expect(comment(page)).toHaveText('Felt good');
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
  // The mouse button stays down for 200 ms, so the box loses the focus well before the click is
  // complete. If the page moved on to the 14th in that gap, the click would lead to the 13th. The
  // expected 12 shows that it still counts from the day on show.
  await button(page, 'Previous day').click({ delay: 200 });
  await expect(dateHeading(page)).toContainText('12');
  // One more second of timers must not move the page off the chosen day either.
  await page.clock.runFor(1000);
  await expect(dateHeading(page)).toContainText('12');
});

test('a comment stays with its session when that is moved elsewhere, until its field is left', async ({
  page,
  backend: { context },
  signIn,
}) => {
  // The first session is moved away below, and the second is what the page can show on May 13
  // afterwards.
  const [session, other] = sessionsOn(context.store, 13);
  await signIn(MARTA);
  await openSession(page, session!);
  await comment(page).click();
  await page.keyboard.type('Legs are ');
  // Changes only the store. The page still shows the session on May 13 until it reads the day
  // again.
  context.store.put(sessions, { ...session!, day: '2026-05-15' });
  const reading = page.waitForResponse(/dayDetails/);
  // The focus event makes the page read the day again, as on a return to the window. Typing goes
  // on only after that answer, so the page knows of the move while the field is still in use.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await reading;
  await page.keyboard.type('heavy');
  await expect(comment(page)).toHaveText('Legs are heavy');
  await expect(sessionHeading(page)).toHaveText(session!.title);

  // A click on the heading takes the focus out of the field. Only then does the page give up the
  // moved session and show the other one.
  await sessionHeading(page).click();
  await expect(sessionHeading(page)).toHaveText(other!.title);
  // The constant still holds the old day, so the new one is given here. The text is found there
  // again, so it belongs to the session and not to the day.
  await openSession(page, { ...session!, day: '2026-05-15' });
  await expect(comment(page)).toHaveText('Legs are heavy');
});

test('a newer note is shown, and replaced only at the member’s word', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const [session] = sessionsOn(context.store, 13);
  // A function, so that each check reads the store anew.
  const note = () => context.store.get(sessions, session!.id)!.athleteNote;
  await signIn(MARTA);
  await openNote(page, session!);
  await box(page).fill('Felt');
  await page.reload();
  await button(page, 'Athlete Notes').click();
  await expect(box(page)).toHaveValue('Felt');
  // Another note gets into the store after the page has read the session, so the page sends "Felt"
  // without knowing of it.
  context.store.put(sessions, { ...session!, athleteNote: 'A%20long%20note' });
  await button(page, 'Add').click();
  await expect(page.getByRole('status').getByText('A long note')).toBeVisible();
  // The first press only brings up the newer note, and the store stays as it was.
  expect(note()).toBe('A%20long%20note');

  // Escape just leaves the box and keeps the text, while Cancel gives the draft up. That is why
  // "Edit note" then starts from the stored note and not from "Felt".
  await box(page).press('Escape');
  await expect(box(page)).not.toBeFocused();
  await expect(box(page)).toHaveValue('Felt');
  await button(page, 'Cancel').click();
  await expect(box(page)).toBeHidden();
  await button(page, 'Edit note').click();
  await expect(box(page)).toHaveValue('A long note');
  await box(page).fill('Felt');
  // The member has now seen the newer note, so the same text that was held back before replaces
  // it.
  await button(page, 'Add').click();
  await expect(button(page, 'Edit note')).toBeFocused();
  expect(note()).toBe('Felt');
});

// In both cases the page is reloaded before it gets an answer. They differ in whether the back end
// received the comment, and in both it must end up stored exactly once.
for (const [ending, hasArrived] of [
  ['is in its box again after a reload', false],
  ['that has arrived all the same is not', true],
] as const)
  test(`a comment on its way ${ending}`, async ({ page, backend: { context }, signIn }) => {
    const [session] = sessionsOn(context.store, 13);
    await signIn(MARTA);
    await openThread(page, context, session!);
    await comment(page).click();
    // The leading "- " turns the lines into a list, and each line break starts another item. The
    // last break leaves an empty item, which is missing from the stored text expected below.
    await page.keyboard.type('- Slept well\nLegs heavy\n');
    const onItsWay = new Promise<void>((resolve) => {
      // The page's request is never answered here. With hasArrived, route.fetch first passes it to
      // the back end and waits for the answer, so the comment is stored although the page hears
      // nothing.
      const hold = async (route: Route) => {
        if (hasArrived) await route.fetch();
        resolve();
      };
      // Only one request is held, so the comment that is sent again after the reload gets through.
      void page.route(/conversation-message$/, hold, { times: 1 });
    });
    await button(page, 'Add').click();
    await onItsWay;
    await page.reload();
    // A comment that did not arrive is back in the field and is sent by hand. One that did arrive
    // shows up in the log, and its draft must be gone, or it could be sent twice.
    if (!hasArrived) {
      await expect(comment(page)).toContainText('Legs heavy');
      await button(page, 'Add').click();
    }
    await expect(page.getByRole('log')).toContainText('Legs heavy');
    await expect(comment(page)).toHaveText('');
    const { messages } = conversationAbout(context.store, MARTA.id, session!.id)!;
    expect(messages.map(({ message }) => message)).toEqual(['<ul><li>Slept well</li><li>Legs heavy</li></ul>']);
  });

test('a sign-in that ends as a comment is sent takes along nothing half-written, in any tab', async ({
  page,
  context: browser,
  backend: { context },
  signIn,
}) => {
  await signIn(MARTA);
  const other = await browser.newPage();
  // The second tab shares the browser context and with it the sign-in. Its date is set before it
  // opens its first page.
  await moveDate(other, TEST_TIME);
  const texts = [
    [page, 'Legs heavy'],
    [other, 'Slept well'],
  ] as const;
  // The place in texts is also the place among the day's sessions, so the two tabs write about
  // different sessions and their drafts can be told apart.
  const open = async (tab: Page, place: number) => openSession(tab, sessionsOn(context.store, 13)[place]!);
  for (const [place, [tab, text]] of texts.entries()) {
    await open(tab, place);
    await comment(tab).click();
    await tab.keyboard.type(text);
  }
  // The sign-in ends in the back end only, and neither tab knows until a request is refused. Just
  // the first tab sends something, yet both must reach the login page.
  revokeTokens(context.store, MARTA.id);
  await button(page, 'Add').click();
  for (const [tab] of texts) await expect(tab).toHaveURL(/login/);
  await page.getByRole('textbox', { name: 'Email' }).fill(MARTA.email);
  await page.getByRole('textbox', { name: 'Password' }).fill(DEFAULT_DEMO_PASSWORD);
  await button(page, 'Login').click();
  // Signing in on the first tab is enough to bring back both, each with its own text.
  for (const [place, [tab, text]] of texts.entries()) {
    await expect(tab).toHaveURL(/daily-workout/);
    await open(tab, place);
    await expect(comment(tab)).toHaveText(text);
  }
});

test('a refused comment comes back in front of the cursor', async ({ page, backend: { context }, signIn }) => {
  await signIn(MARTA);
  await openSession(page, sessionsOn(context.store, 13)[0]!);
  // The handler is resolve itself, so the route is handed to the test and the request stays open
  // until the test fulfills it.
  const request = new Promise<Route>((resolve) => void page.route(/conversation$/, resolve));
  await comment(page).click();
  await page.keyboard.type('Thanks');
  await page.keyboard.press('Control+Enter');
  const sending = await request;
  await page.keyboard.type('See you!');
  // Puts the cursor between "you" and the exclamation mark. The refused "Thanks" must return as a
  // paragraph of its own without moving it, so that " soon" still lands there and gives "See you
  // soon!".
  await page.keyboard.press('ArrowLeft');
  await sending.fulfill({ status: 400, json: {} });
  await page.getByRole('dialog').waitFor();
  await page.keyboard.press('Escape');
  await page.keyboard.type(' soon');
  await expect(comment(page).getByRole('paragraph')).toHaveText(['Thanks', 'See you soon!']);
});

test('words that were given up can be written again, though they had been stored', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const [session] = sessionsOn(context.store, 13);
  await signIn(MARTA);
  await openThread(page, context, session!);
  await comment(page).click();
  await page.keyboard.type('Thanks');
  await loseAnswers(page, /conversation-message$/, { times: 1 });
  // While the messages cannot be read, the page has no way to learn that its comment was stored
  // after all.
  await page.route(/conversation-messages$/, (route) => route.abort());
  await button(page, 'Add').click();
  await expect(page.getByText('Message not sent.')).toBeVisible();
  await page.keyboard.press('Escape');
  // Deleting the returned text is how the member gives the words up. What is typed next counts as
  // a new comment, though it reads the same.
  await comment(page).press('ControlOrMeta+a');
  await page.keyboard.press('Delete');
  await page.unroute(/conversation-messages$/);
  await page.keyboard.type('Thanks');
  await button(page, 'Add').click();
  // One is the comment whose answer was lost, the other the new one. A count of 1 would mean that
  // the second was taken for a repeat of the first.
  await expect(page.getByRole('log').getByText('Thanks')).toHaveCount(2);
});

// Each row gives the end of the test's title, the request to hold, the way it ends, and the
// message expected. A status of 400 is a clear refusal. In the other row the back end gets the
// message but the page sees a broken connection, so it may not claim a failure.
for (const [outcome, request, end, text] of [
  [
    'was refused names the athlete that it was for',
    /conversation$/,
    (sending: Route) => sending.fulfill({ status: 400, json: {} }),
    /Your message to Tom was not sent\.$/,
  ],
  [
    'may have arrived is not told as failed',
    /conversation-message$/,
    (sending: Route) => sending.fetch().then(() => sending.abort()),
    /^No answer came, so we don't know/,
  ],
] as const)
  test(`after the coach has gone on, a message that ${outcome}`, async ({ page, backend: { context }, signIn }) => {
    await signIn(DANIEL, TOM);
    await openSession(page, sessionsOn(context.store, 13, TOM)[0]!);
    await comment(page).click();
    await page.keyboard.type('Well done');
    // Keeps the page from settling the matter by reading the conversation.
    await page.route(/conversation-messages$/, (route) => route.abort());
    const sent = new Promise<Route>((resolve) => void page.route(request, resolve));
    await button(page, 'Add').click();
    const sending = await sent;
    // The coach leaves while the request is still open. It is ended only when the dashboard shows
    // its rows, so the message has to appear away from the session it concerns.
    await button(page, 'Return to Coach Dashboard').click();
    await expect(page.getByRole('row', { name: /Marta Rieger/ })).toBeVisible();
    await end(sending);
    await expect(page.getByRole('alert').getByText(text)).toBeVisible();
  });

test.describe('on a phone', () => {
  test.use(PHONE);

  test('comments of one word are sent by the first press, though the keyboard still composes the word', async ({
    page,
    backend: { context },
    signIn,
  }) => {
    await signIn(MARTA);
    await openSession(page, sessionsOn(context.store, 13)[0]!);
    // The second round starts in a field that was emptied in the middle of composing. Letters left
    // over from "Thanks" would spoil the exact match for "Great".
    for (const word of ['Thanks', 'Great']) {
      await comment(page).tap();
      await composeWord(page, word);
      await button(page, 'Add').tap();
      await expect(page.getByRole('log').getByText(word, { exact: true })).toBeVisible();
      await expect(comment(page)).toHaveText('');
    }
  });

  test('a comment that is refused while the next one is composed comes back, and neither loses nor doubles letters', async ({
    page,
    backend: { context },
    signIn,
  }) => {
    await signIn(MARTA);
    await openSession(page, sessionsOn(context.store, 13)[0]!);
    const request = new Promise<Route>((resolve) => void page.route(/conversation$/, resolve));
    await comment(page).tap();
    await composeWord(page, 'Thanks');
    await button(page, 'Add').tap();
    const sending = await request;
    await comment(page).tap();
    await page.keyboard.type('See ');
    // The word is still being composed when the refusal arrives, so "Thanks" has to be put in
    // front without disturbing it.
    await composeWord(page, 'you');
    await sending.fulfill({ status: 400, json: {} });
    await page.getByRole('dialog').waitFor();
    await page.keyboard.press('Escape');
    await expect(comment(page).getByRole('paragraph')).toHaveText(['Thanks', 'See you']);

    // From here on requests reach the back end, so the next press sends both paragraphs.
    await page.unroute(/conversation$/);
    await button(page, 'Add').tap();
    await expect(page.getByRole('log')).toContainText('See you');
    await comment(page).tap();
    await composeWord(page, 'Soon');
    // Nothing of the comment just sent may come back with the next composed word.
    await expect(comment(page)).toHaveText('Soon');
  });

  test('a swipe to another session leaves a half-written note behind, and takes no further letter along', async ({
    page,
    backend: { context },
    signIn,
  }) => {
    // Takes the first two sessions without a completion. The swipe to the left is expected to lead
    // from one to the other.
    const [session, other] = sessionsOn(context.store, 13).filter(({ completion }) => !completion);
    await signIn(MARTA);
    await openNote(page, session!);
    await box(page).pressSequentially('Felt');
    await sessionHeading(page).scrollIntoViewIfNeeded();
    await swipe(sessionHeading(page), 'left', 100);
    await expect(sessionHeading(page)).toHaveText(other!.title);
    // Typed without choosing a field. The letters must reach neither note: the second box stays
    // empty, and the first still holds "Felt" and not "Feltgood".
    await page.keyboard.type('good');
    await expect(box(page)).toHaveValue('');
    await swipe(sessionHeading(page), 'right', 100);
    await expect(box(page)).toHaveValue('Felt');
  });
});
