/*
 * Browser tests of an athlete's notifications: the bell and its panel on a wide page, the list
 * behind the "You" button on a phone, and what reading does to the day pages. Marta is signed in
 * before each test, and notes are written straight into the store, often while the page is already
 * open. The first group empties her list and leaves one unread message, so its counts start from
 * 1; the second works with the notes the store already has. Tests that wait for news on an open
 * page install a clock before loading it, then jump ahead 20 seconds instead of waiting.
 */
import { DANIEL, MARTA } from '../backend/account/people.ts';
import { openConversation } from '../backend/notifications/conversations.ts';
import { addMessage } from '../backend/coaching/session-news.ts';
import type { Context } from '../backend/kit/context.ts';
import { notifications, notify, unreadOf } from '../backend/notifications/notifications.ts';
import { sessions } from '../backend/schedule/sessions.ts';
import { HOME, QUIET_PAGE } from './addresses.ts';
import { sessionsOn } from './day-page.ts';
import { accessibilityFindings, expect, installClock, overflowsSideways, PHONE, test } from './test.ts';

/**
 * Finds the session by day and title, so the tests depend on no fixed id. If the store had no such
 * session, reading the id would throw here, before a note is written.
 */
function tempoRunIn({ store }: Context): number {
  return store.ownedBy(sessions, MARTA.id).find(({ day, title }) => day === '2026-05-12' && title === 'Tempo Run')!.id;
}

/**
 * Goes around the page: the note is only in the store until an open page next asks for news. Each
 * note refers to the same session, so the tests can tell them apart by their text alone.
 */
function writeNote(context: Context, note: string): void {
  notify(context, MARTA.id, {
    notificationType: 'SESSION_COACH_NOTE',
    referenceId: tempoRunIn(context),
    notificationData: { coachFullName: 'Daniel Okafor', sessionDate: '2026-05-12', sessionTitle: 'Tempo Run', note },
  });
}

test.describe('in the frame', () => {
  test.beforeEach(async ({ backend: { context }, signIn }) => {
    const { store } = context;
    // The exact counts below need a known start. With the list emptied, the coach's message that
    // follows is the one unread entry.
    for (const { notificationId } of store.ownedBy(notifications, MARTA.id))
      store.remove(notifications, notificationId);
    const conversation = openConversation(store, MARTA.id, DANIEL.id);
    addMessage(
      context,
      conversation,
      { participantId: DANIEL.id, participantType: 'COACH' },
      '<p>How is the calf?</p>',
    );
    await signIn(MARTA);
  });

  test('notes arrive while the page is open, and are counted, filtered and read', async ({ page, backend }) => {
    // The clock has to be in place before the page loads, so that the timers the page sets up obey
    // the jump further down.
    await installClock({ page });
    await page.goto(QUIET_PAGE);
    // The unread count is part of the button's name, so the pattern fixes only the beginning. The
    // same locator then fits with 2 unread, with 1 and with none.
    const bell = page.getByRole('button', { name: /^Notifications/ });
    await expect(bell).toHaveAccessibleName('Notifications 1 unread');

    // The note carries markup that would run a script if it were inserted as HTML. The row's
    // pattern further down allows only white space between "Strong finish." and "Today @", so the
    // tag must not show as text either.
    writeNote(backend.context, 'Strong finish.<img src="x" onerror="throw 1">');
    await page.clock.fastForward(20_000);
    await expect(bell).toHaveAccessibleName('Notifications 2 unread');

    await bell.click();
    const panel = page.getByRole('dialog', { name: 'Notifications' });
    const notes = panel.getByRole('article');
    await notes.filter({ hasText: 'How is the calf?' }).click();
    await expect(panel.getByLabel('Messages')).toContainText('How is the calf?');
    // Opening the message also marks it as read: 2 − 1 leaves the note.
    await expect(bell).toHaveAccessibleName('Notifications 1 unread');
    expect(await accessibilityFindings(page)).toEqual([]);
    await page.keyboard.press('Escape');
    await expect(bell).toBeFocused();

    await bell.click();
    await panel.getByLabel('Show').selectOption('Unread');
    // A list with one pattern demands exactly one row, so this also proves that the message just
    // read is filtered out.
    await expect(notes).toHaveText([/Coach Daniel added a note\s*May 12 Tempo Run\s*Strong finish\.\s*Today @/]);
    await notes.click();
    await expect(page).toHaveURL(new RegExp(`daily-workout\\?sessionId=${tempoRunIn(backend.context)}`));
    await expect(panel).toBeHidden();
    await expect(bell).toHaveAccessibleName('Notifications');
  });

  test('a long list keeps its place when many notes arrive at once', async ({ page, backend }) => {
    // 59 notes and the message from the setup make the 60 expected below.
    for (let index = 1; index <= 59; index++) writeNote(backend.context, `Note ${index}.`);
    await installClock({ page });
    await page.goto(QUIET_PAGE);
    const bell = page.getByRole('button', { name: /^Notifications/ });
    await expect(bell).toHaveAccessibleName('Notifications 60 unread');
    await bell.click();
    const notes = page.getByRole('dialog', { name: 'Notifications' }).getByRole('article');
    await expect(notes.first()).toContainText('Note 59.');
    await expect(notes).toHaveCount(60);

    // "Note 9." fits neither "Note 19." nor "Note 59.", because the 9 must follow the space. With
    // the newest on top, the 50 notes from 59 down to 10 stand above this row.
    const read = notes.filter({ hasText: 'Note 9.' }).getByRole('button').first();
    await read.focus();
    // Measured after focusing, since focusing may scroll the list. The 25 notes written next go in
    // above the row, which may then move by less than a pixel.
    const before = await read.boundingBox();
    for (let index = 60; index <= 84; index++) writeNote(backend.context, `Note ${index}.`);
    await page.clock.fastForward(20_000);
    await expect(notes).toHaveCount(85);
    await expect(read).toBeFocused();
    expect(Math.abs((await read.boundingBox())!.y - before!.y)).toBeLessThan(1);
  });

  test.describe('on a phone', () => {
    test.use(PHONE);

    test('the footer menu shows the notes, opens a conversation and marks all read', async ({ page, backend }) => {
      writeNote(backend.context, 'Strong finish.');
      await page.goto(QUIET_PAGE);
      // The setup of the outer group runs here too, so its message and this note make 2.
      await page.getByRole('button', { name: 'You 2 unread' }).click();
      await page.getByRole('button', { name: 'Notifications' }).click();
      const sheet = page.getByRole('dialog', { name: 'Notifications' });
      const message = sheet.getByRole('article').filter({ hasText: 'How is the calf?' });

      await message.click();
      await expect(sheet.getByLabel('Messages')).toContainText('How is the calf?');
      expect(await overflowsSideways(page)).toBe(false);
      // A second click on the same message closes its conversation again.
      await message.click();
      await expect(sheet.getByLabel('Messages')).toBeHidden();

      await sheet.getByRole('button', { name: 'Mark All As Read' }).click();
      await expect(sheet.getByRole('img', { name: 'Unread' })).toHaveCount(0);
      // The marks could have vanished on the page alone. The store shows that the reading was
      // saved.
      expect(unreadOf(backend.context.store, MARTA.id)).toEqual([]);

      // An unfinished comment is kept, so closing the list asks no question.
      await message.click();
      const comment = sheet.getByRole('textbox', { name: 'Comment' });
      await comment.pressSequentially('Much better');
      await page.keyboard.press('Escape');
      await expect(page.getByRole('dialog')).toHaveCount(0);
      // With nothing unread the name is just "You". The exact match would fail if a count were
      // still there.
      await page.getByRole('button', { name: 'You', exact: true }).click();
      await page.getByRole('button', { name: 'Notifications' }).click();
      await message.click();
      await expect(comment).toHaveText('Much better');
    });
  });
});

test.describe('beside the day pages', () => {
  // Nothing is cleared in this group: the note and the message the tests look for are in the store
  // from the start.
  test.beforeEach(({ signIn }) => signIn(MARTA));

  test('a note shows on its session, and a message read in the panel is no longer announced there', async ({
    page,
  }) => {
    await page.goto(QUIET_PAGE);
    const bell = page.getByRole('button', { name: /^Notifications/ });
    const notes = page.getByRole('dialog', { name: 'Notifications' }).getByRole('article');
    const message = notes.filter({ hasText: 'Then keep the next one easy' });
    const notice = page.getByRole('main').getByRole('button', { name: /View Comment/i });

    await bell.click();
    await notes.filter({ hasText: 'Hold back at the start' }).click();
    await expect(page.getByRole('main').getByText('Hold back at the start')).toBeVisible();

    await bell.click();
    // This button inside the row leads to the session without reading the message, so the notice
    // must still be there. It goes once the message itself is opened.
    await message.getByRole('button', { name: 'Open the session' }).click();
    await expect(notice).toBeVisible();
    await bell.click();
    await message.click();
    await expect(notice).toBeHidden();
    await expect(bell).toHaveAccessibleName('Notifications');
  });

  for (const width of [390, 1400])
    test(`at ${width} px a note leads to itself again and again, also once its session is done`, async ({
      page,
      backend: { context },
    }) => {
      // The day needs at least two sessions: the completion of the first is lent to the second
      // further down.
      const [done, open] = sessionsOn(context.store, 13);
      await page.setViewportSize({ width, height: 844 });
      await page.goto(QUIET_PAGE);
      const note = page.getByRole('main').getByText('Hold back at the start');
      // Below 576 px the list is reached through the "You" button, so the width of 390 takes one
      // step more than 1400. The note must end up in view, not just exist on the page.
      const openNote = async () => {
        if (width < 576) await page.getByRole('button', { name: /^You/ }).click();
        await page.getByRole('button', { name: /^Notifications/ }).click();
        const entry = page.getByRole('article').filter({ hasText: 'Hold back at the start' });
        await entry.getByRole('button', { name: 'Open the session' }).click();
        await expect(note).toBeInViewport();
      };
      await openNote();
      context.store.put(sessions, { ...open!, completion: done!.completion });
      await page.goto(QUIET_PAGE);
      await openNote();
      // The page isn't loaded again before the last opening, so the same entry must work twice in
      // a row on one page.
      await page.getByRole('button', { name: 'Close Workout Details' }).click();
      await expect(note).toBeHidden();
      await openNote();
    });

  test('the marks on the phone’s sessions follow the notes as they are read and arrive', async ({ page, backend }) => {
    await installClock({ page });
    await page.setViewportSize(PHONE.viewport);
    await page.goto(`${HOME}?minDate=2026-05-12`);
    // One mark is on this day, the other on the next day, which is already loaded beside it.
    const marks = page.locator('main').getByLabel('News from your coach');
    await expect(marks).toHaveCount(2);

    await page.getByRole('button', { name: 'You 2 unread' }).click();
    await page.getByRole('button', { name: 'Notifications' }).click();
    const sheet = page.getByRole('dialog', { name: 'Notifications' });
    await expect(sheet).toBeVisible();
    await sheet.getByRole('article').filter({ hasText: 'Then keep the next one easy' }).click();
    await expect(marks).toHaveCount(1);

    // This note belongs to the Tempo Run of May 12, the day in the address. Its mark must appear
    // without a reload: 1 + 1 = 2.
    writeNote(backend.context, 'Ice it tonight.');
    await page.clock.fastForward(20_000);
    await expect(marks).toHaveCount(2);
  });
});
