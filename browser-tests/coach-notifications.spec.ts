/*
 * Browser tests of the coach's inbox at /coach: its rows, the session and the conversation that a
 * row opens, and what becomes of drafts, selection and scroll position when the coach moves on or
 * news arrives. Each test signs in Daniel and works on the page through the small locators below,
 * while completeRun and the backend's functions put news into the store. An open page is made to
 * ask for it by a focus event on the window. Tests that expect fresh news in the first rows switch
 * the order to "Newest" beforehand.
 */
import type { Page, Route } from '@playwright/test';
import { athleteOf, updateProfile } from '../backend/account/members.ts';
import { DANIEL, LUCIA, MARTA, type Person, PRIYA, TOM } from '../backend/account/people.ts';
import { addMessage, announceChanges } from '../backend/coaching/session-news.ts';
import type { Context } from '../backend/kit/context.ts';
import { conversations, openConversation } from '../backend/notifications/conversations.ts';
import { completeByHand } from '../backend/schedule/completion.ts';
import { sessions, sessionsBetween } from '../backend/schedule/sessions.ts';
import { TEST_TIME } from '../backend/test-store.ts';
import { DAY_PAGE } from './addresses.ts';
import { moveDate } from './moved-date.ts';
import { expect, installClock, PHONE, refuseRequests, test } from './test.ts';

/**
 * The child selector leaves out list items nested deeper inside a row, which would spoil the
 * counts.
 */
const rows = (page: Page) => page.locator('.inbox-rows > li');
/**
 * The exact match keeps "Conversation" apart from "Start a conversation". It has no effect on a
 * regular expression, so those callers anchor their patterns where it matters.
 */
const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });
/**
 * Acting on this locator fails if two editors are on the page, so where a page may have several,
 * the tests add first().
 */
const editor = (page: Page) => page.locator('[contenteditable=true]');
const menuOf = (page: Page, name: string) => button(page, `Menu for ${name}`);

/**
 * The menu is no native select, so it is opened by a click. The option is looked up on the whole
 * page, as it need not be inside the combobox.
 */
async function choose(page: Page, menu: string, name: string): Promise<void> {
  await page.getByRole('combobox', { name: menu }).click();
  await page.getByRole('option', { name, exact: true }).click();
}

/**
 * Takes the first run without a completion from May 13 to 30. An athlete without one makes the
 * caller fail as soon as it reads the result.
 */
function nextRunOf({ store }: Context, athleteId: number) {
  return sessionsBetween(store, athleteId, '2026-05-13', '2026-05-30').find(
    (each) => each.type === 'run' && !each.completion,
  )!;
}

/** Completes the athlete's next run, and adds a comment if there is one. */
function completeRun(context: Context, { id }: Person, comment?: string) {
  const { store } = context;
  const planned = nextRunOf(context, id);
  const done = store.put(
    sessions,
    completeByHand(athleteOf(store, id), planned, planned.plannedSeconds, { warmUp: 1, mainSet: 3 }),
  );
  // Gets the session both as it was and as it is now, which is why the planned one is read before
  // the completed one is stored.
  announceChanges(context, planned, done);
  const author = { participantId: id, participantType: 'MEMBER' } as const;
  // Comes after the completion, so with the newest on top the comment is the first row and the
  // completion the second. Passing the session's id ties the conversation to this session; without
  // it, a conversation belongs to none.
  if (comment) addMessage(context, openConversation(store, id, DANIEL.id, done.id), author, `<p>${comment}</p>`);
  return done;
}

test('the coach answers beside the session, and goes on to the next athlete', async ({ page, signIn, backend }) => {
  const toms = nextRunOf(backend.context, TOM.id);
  // The changed session is only announced, not stored: the test needs the row "Left a note" and
  // nothing more.
  announceChanges(backend.context, toms, { ...toms, athleteNote: 'Hills?' });
  const run = completeRun(backend.context, MARTA, 'Legs were heavy.');
  await signIn(DANIEL);
  await page.goto('/coach');
  await choose(page, 'Order', 'Newest');
  await expect(rows(page).nth(1)).toContainText(`Completed ${run.title}`);
  await button(page, /^Marta Rieger Commented/)
    .first()
    .click();

  const area = page.locator('app-session-area');
  await expect(area).toContainText(run.title);
  await expect(page.getByRole('log')).toContainText('Legs were heavy.');
  await editor(page).fill('Rest tomorrow.');
  // Clicking around in the session must neither close the conversation nor lose the draft, which
  // is sent only afterwards.
  await area.getByRole('heading', { name: run.title }).click();
  await button(page, 'Add').click();
  await expect(page.getByRole('log')).toContainText('Rest tomorrow.');

  await button(page, /^Tom Whitaker Left a note/)
    .first()
    .click();
  // The pace is per mile, Tom's unit. Per kilometre, it would be 6:30.
  await expect(area.getByRole('img', { name: 'Z2 33m @ 10:28' })).toBeVisible();
  // A row about a note opens the session alone, so Marta's conversation must be gone too.
  await expect(page.getByRole('log')).toBeHidden();
  // A page holds 50 unread rows. Marta's comment was read and then left, so its row is gone, while
  // Tom's stays because it is open: 50 − 1 = 49.
  await expect(rows(page)).toHaveCount(49);

  await page.getByRole('link', { name: 'Korvid', exact: true }).first().click();
  await expect(page).toHaveURL(/\/coach$/);
  await expect(area).toContainText('When session notifications are selected');

  // The same page now belongs to Marta. Seeing the answer there shows that it reached the backend
  // and not just the coach's log.
  await signIn(MARTA);
  await page.goto(`/season-planner/training-phase/weekly-summary/daily-workout?day=${run.day}&sessionId=${run.id}`);
  await expect(page.getByText('Rest tomorrow.')).toBeVisible();
});

test('a deleted session says so, and a first message starts a conversation', async ({ page, signIn, backend }) => {
  const run = completeRun(backend.context, TOM);
  // The notification was made before the session is removed, so the inbox has a row whose session
  // no longer exists.
  backend.context.store.remove(sessions, run.id);
  await signIn(DANIEL);
  await page.goto('/coach');
  await choose(page, 'Order', 'Newest');
  await expect(rows(page).first()).toContainText(`Completed ${run.title}`);
  await expect(rows(page).first()).toContainText('Today');
  await button(page, /^Tom Whitaker Completed .* Today/)
    .first()
    .click();
  await expect(page.getByText('Data Unavailable Due To Removal Of Session')).toBeVisible();

  await button(page, 'Account').click();
  await expect(rows(page).filter({ hasText: 'Completed' })).toHaveCount(0);
  const row = rows(page).filter({ hasText: 'Priya' });
  await row.getByRole('button', { name: 'Start a conversation' }).click();
  await expect(page.getByText('Congratulations! A new athlete')).toBeVisible();
  await editor(page).fill('Welcome!');
  // Leaves for another athlete with the welcome still unsent. The editor disappears, and the draft
  // must be back with Priya's row.
  await rows(page).filter({ hasText: 'Bianca' }).click();
  await expect(editor(page)).toBeHidden();
  await row.click();
  await expect(editor(page)).toHaveText('Welcome!');
  await button(page, 'Add').click();
  await expect(page.getByRole('log')).toContainText('Welcome!');
  await page.getByRole('heading', { name: 'Notifications' }).click();
  await expect(page.getByRole('log')).toBeHidden();
  // With a message in it, the conversation's button has changed its name from "Start a
  // conversation" to "Conversation".
  await row.getByRole('button', { name: 'Conversation', exact: true }).click();
  await expect(page.getByRole('log')).toContainText('Welcome!');
});

test('each athlete gets the words written beside their name, also while others are on their way', async ({
  page,
  signIn,
  backend: {
    context: { store },
  },
}) => {
  // The ending and the ignored case cover both "Start a conversation" and "Conversation", so this
  // works before and after the first message.
  const open = (name: string) =>
    rows(page)
      .filter({ hasText: name })
      .first()
      .getByRole('button', { name: /conversation$/i })
      .click();
  // Types at the caret with real key presses, so words already in the editor stay. Filling the
  // editor would replace them.
  const write = async (text: string) => {
    await editor(page).click();
    await page.keyboard.type(text);
  };
  // Gives one list of messages for each conversation of the athlete, so the result shows both what
  // was sent and whether a second conversation was started.
  const wordsTo = ({ id }: Person) =>
    store.ownedBy(conversations, id).map(({ messages }) => messages.map(({ message }) => message));
  const before = wordsTo(TOM);
  await installClock({ page });
  await signIn(DANIEL);
  await page.goto('/coach');
  // Catches the first request whose address ends in "conversation" and keeps it unanswered until
  // the test lets it go. Because of the limit of one, Tom's message passes while Priya's is held.
  const creation = new Promise<Route>((resolve) => void page.route(/conversation$/, resolve, { times: 1 }));
  await open('Priya');
  await write('Welcome!');
  await button(page, 'Add').click();
  const held = await creation;
  // Typed for Priya while her first message is on its way, then deleted. These words stay in the
  // editor's undo history and must not reach anybody else.
  await write('For you alone');
  // Separate the deletion from the typing: the editor undoes all changes within a second together.
  await page.clock.fastForward(2000);
  await editor(page).press('ControlOrMeta+a');
  await page.keyboard.press('Delete');

  await open('Tom');
  await expect(page.getByRole('heading', { name: 'Conversation with Tom' })).toBeVisible();
  // If the two athletes shared one undo history, this would bring Priya's deleted words into Tom's
  // message.
  await editor(page).press('ControlOrMeta+z');
  await write('See the doctor first.');
  await button(page, 'Add').click();
  await expect(page.getByRole('log')).toContainText('See the doctor first.');

  await open('Priya');
  await write('How are you?');
  // Tom's message has gone through, but Priya's first is still held, so her button must be busy
  // again on return.
  await expect(button(page, 'Add')).toHaveAttribute('aria-busy');
  // The first message may go now. The words typed meanwhile must stay in the editor, since the
  // next click sends them.
  await held.continue();
  await expect(page.getByRole('log')).toContainText('Welcome!');
  await button(page, 'Add').click();
  await expect(page.getByRole('log')).toContainText('How are you?');
  // One inner list with two messages means that the second one joined the conversation that the
  // first had created.
  expect(wordsTo(PRIYA)).toEqual([['<p>Welcome!</p>', '<p>How are you?</p>']]);
  // The inner lists must match completely, so Tom's earlier conversations are unchanged and the
  // new one holds nothing but his own sentence.
  expect(wordsTo(TOM)).toEqual(expect.arrayContaining([...before, ['<p>See the doctor first.</p>']]));
});

test('a half-written answer is there in the newest row of its conversation, which stays until it is sent', async ({
  page,
  signIn,
  backend: { context },
}) => {
  const { id } = openConversation(context.store, TOM.id, DANIEL.id);
  const say = (text: string) => {
    const author = { participantId: TOM.id, participantType: 'MEMBER' } as const;
    // Only the id is kept from above: each message is added to the conversation as the store has
    // it at that moment.
    addMessage(context, context.store.get(conversations, id)!, author, `<p>${text}</p>`);
  };
  const message = rows(page).filter({ hasText: /Tom Whitaker\s*Sent a message/ });
  say('Can I swim?');
  await signIn(DANIEL);
  await page.goto('/coach');
  await choose(page, 'Order', 'Newest');
  await message.click();
  await editor(page).fill('Yes, bu');
  say('Or ride?');
  // Stands in for the coach returning to the window, which makes the page ask for news.
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  // The first row has been read but stays while it is open, and the second message adds its own
  // row above it.
  await expect(message).toHaveCount(2);
  await message.first().click();
  await expect(page.getByRole('log')).toContainText('Or ride?');
  await expect(editor(page)).toHaveText('Yes, bu');

  const other = rows(page).filter({ hasText: 'Completed' });
  await other.first().click();
  await expect(editor(page)).toBeHidden();
  // Of the two read rows, the older goes once another row is chosen. The newest stays, because the
  // unsent answer would otherwise have no row to be found in.
  await expect(message).toHaveCount(1);
  await menuOf(page, 'Tom Whitaker').first().hover();
  await button(page, 'Login as Athlete').click();
  await expect(page).toHaveURL(/daily-workout/);
  await page.getByText('Return to Coach Dashboard').first().click();
  await expect(message).toHaveCount(1);
  await page.getByRole('link', { name: 'Athletes' }).click();
  await page.getByRole('link', { name: 'Notifications' }).click();
  await message.click();
  await button(page, 'Add').click();
  await expect(page.getByRole('log')).toContainText('Yes, bu');
  await other.first().click();
  // The answer is sent, so nothing holds the read row any longer once another one is chosen.
  await expect(message).toHaveCount(0);
});

test('another row can be chosen while the session of the last one is still on its way', async ({ page, signIn }) => {
  await signIn(DANIEL);
  await page.goto('/coach');
  // The wait begins before the click, as the request could otherwise be over before anybody
  // listens.
  const login = page.waitForRequest(/proxylogin/);
  // The empty handler neither answers the request nor passes it on, so the first session never
  // arrives. The second choice isn't affected, thanks to the limit of one.
  await page.route(/proxylogin/, () => undefined, { times: 1 });
  await button(page, /Completed Long Run/)
    .first()
    .click();
  await login;
  await button(page, /^Tom Whitaker Completed Endurance Swim/).click();
  await expect(page.locator('app-session-area')).toContainText('Endurance Swim');
  await expect(page.locator('.inbox-rows > .is-active')).toContainText('Tom Whitaker');
});

test('paging, search, flags and read marks work together', async ({ page, signIn }) => {
  await signIn(DANIEL);
  await page.goto('/coach');
  await expect(rows(page)).toHaveCount(50);
  await button(page, 'Next page').click();
  await expect(button(page, 'Next page')).toBeHidden();
  // In the default order, all unread rows of these two athletes are on the first page.
  await expect(rows(page).filter({ hasText: /Marta Rieger|Tom Whitaker/ })).toHaveCount(0);

  const search = page.getByRole('searchbox');
  const session = page.getByRole('region', { name: 'Session' });
  // Measured before the search shrinks the list from 50 rows to 1. Position and size must both
  // stay the same, so the session's region can't depend on the length of the list.
  const place = await session.boundingBox();
  await search.fill('day off');
  await expect(rows(page)).toHaveCount(1);
  expect(await session.boundingBox()).toEqual(place);
  await expect(search).toBeFocused();
  // The button has the same name in each row, so its description has to say whose row it flags.
  await expect(button(page, 'Flag')).toHaveAccessibleDescription('Tom Whitaker');
  await button(page, 'Flag').click();
  await expect(button(page, 'Flag')).toHaveAttribute('aria-pressed', 'true');
  // Flagging a row doesn't count as reading it.
  await expect(page.getByRole('img', { name: 'Unread' })).toBeVisible();
  await button(page, 'Mark All As Read').click();
  const question = page.getByRole('dialog');
  // The search leaves one row in view, but the question gives a number of two digits: it concerns
  // all unread notifications, not just those found.
  await expect(question).toContainText(/This will mark all \d\d unread notifications as read/);
  await question.getByRole('button', { name: 'Confirm' }).click();
  await expect(page.getByText('No Notifications Available.')).toBeVisible();

  await page.reload();
  await expect(page.getByText('No Notifications Available.')).toBeVisible();
  // The flagged row has been marked as read with the others, so it is missing among the unread but
  // must still be found here.
  await choose(page, 'Filter', 'Flagged');
  await expect(rows(page)).toHaveText([/Changed the day off/]);
  await expect(page.getByRole('combobox', { name: 'Order' })).toHaveText('Newest');
});

test('what arrives meanwhile is there when the inbox is seen again, and what is open stays', async ({
  page,
  signIn,
  backend,
}) => {
  await signIn(DANIEL);
  await page.goto('/coach');
  await choose(page, 'Order', 'Newest');
  const open = page.locator('.inbox-rows > .is-active');
  await button(page, /Completed/)
    .first()
    .click();
  // The locator means whichever row is active. Comparing its text afterwards shows that it is
  // still the same row, and not the one that took its place in the list.
  const text = (await open.textContent())!;
  const heading = page.locator('app-session-area').getByRole('heading').first();
  await expect(heading).toBeVisible();

  const run = completeRun(backend.context, LUCIA);
  await page.evaluate(() => window.dispatchEvent(new Event('focus')));
  await expect(rows(page).first()).toContainText(`Completed ${run.title}`);
  await expect(open).toHaveText(text);
  await expect(heading).toBeVisible();
});

test('by keyboard, the focus goes on in what a row opens, and Escape brings it back', async ({ page, signIn }) => {
  await signIn(DANIEL);
  await page.goto('/coach');
  const row = button(page, /Completed/).first();
  await row.press('Enter');
  const session = page.getByRole('region', { name: 'Session', exact: true });
  await expect(session).toBeFocused();
  await expect(session.getByRole('heading').first()).toBeVisible();
  // Moves the focus on from the region itself, so that Escape is tried from a place further along.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Escape');
  await expect(row).toBeFocused();

  const conversation = page.getByRole('region', { name: /^Conversation with/ });
  const icon = rows(page)
    .first()
    .getByRole('button', { name: /conversation/i });
  await icon.press('Enter');
  await expect(conversation).toBeFocused();
  // A second Enter on the icon closes the conversation, and the focus must stay on the icon
  // instead of getting lost with the closed part.
  await icon.press('Enter');
  await expect(conversation).toBeHidden();
  await expect(icon).toBeFocused();
});

test('whichever way a tablet is turned, the session and a half-written answer are in view', async ({
  page,
  signIn,
}) => {
  const [landscape, portrait] = [
    { width: 1024, height: 768 },
    { width: 768, height: 1024 },
  ];
  await page.setViewportSize(landscape);
  await signIn(DANIEL);
  await page.goto('/coach');
  // The 21st match, so the open row is well down the list and isn't in view merely because the
  // list starts at its top.
  await button(page, /Completed/)
    .nth(20)
    .click();
  const open = page.locator('.inbox-rows > .is-active');
  await open.getByRole('button', { name: 'Start a conversation' }).click();
  await editor(page).pressSequentially('Half an ');
  // The first size is already set, so the loop checks the start and then a turn in each direction.
  for (const size of [landscape, portrait, landscape]) {
    await page.setViewportSize(size);
    const heading = page.locator('app-session-area').getByRole('heading').first();
    for (const part of [open, editor(page), heading]) await expect(part).toBeInViewport();
  }
  // Typed without clicking the editor again. "Half an " becomes "Half an answer" only if focus and
  // caret have survived the turns.
  await page.keyboard.type('answer');
  await expect(editor(page)).toHaveText('Half an answer');
  const search = page.getByRole('searchbox');
  // With the focus in the search box, the box is what must remain in view after a turn.
  await search.focus();
  await page.setViewportSize(portrait);
  await expect(search).toBeInViewport();
});

test("an athlete's activity is switched off, and messages still arrive", async ({ page, signIn, backend }) => {
  // The name contains markup, which the question below must show letter for letter.
  updateProfile(backend.context.store, TOM.id, { lastName: '<b>W</b>' });
  await signIn(DANIEL);
  await page.goto('/coach');
  await button(page, /^Menu for Tom/)
    .last()
    .hover();
  await button(page, 'Turn Off Notifications').click();
  await expect(page.getByRole('dialog')).toContainText('This will turn off all notifications for Tom <b>W</b>.');
  const saved = page.waitForResponse(/toggle\/false/);
  await button(page, 'Confirm').click();
  // The run may be completed only after the setting is saved, or its completion could still be
  // announced.
  await saved;

  completeRun(backend.context, TOM, 'Done.');
  await choose(page, 'Order', 'Newest');
  await expect(rows(page).first()).toContainText('Commented on');
  // Normally the completion would be the second row, right below the comment. With Tom's activity
  // off, another athlete's row stands there.
  await expect(rows(page).nth(1)).not.toContainText('Tom');
});

test('the coach logs in as an athlete and returns, and stays the coach when refused', async ({ page, signIn }) => {
  await signIn(DANIEL);
  await page.goto('/coach');
  const menu = menuOf(page, 'Marta Rieger').first();
  await menu.hover();
  await button(page, 'Login as Athlete').click();
  await expect(page).toHaveURL(/daily-workout/);
  await page.getByText('Return to Coach Dashboard').first().click();
  await expect(page).toHaveURL(/\/coach$/);

  await refuseRequests(page, /proxylogin/);
  // The menu opened by hovering before; here it has to open by keyboard.
  await menu.press('Enter');
  await button(page, 'Login as Athlete').click();
  await expect(page.getByRole('dialog')).toContainText('Oops!');
  await expect(page.locator('.inbox-rows > .is-active')).toHaveCount(0);
  // Null means the key isn't in the browser's storage: after the refusal, the page must not take
  // the coach for an athlete.
  expect(await page.evaluate(() => localStorage.getItem('CoachRunAs'))).toBeNull();
});

test('after an athlete, the inbox is as it was left, but not on a new visit', async ({ page, signIn }) => {
  await signIn(DANIEL);
  await page.goto('/coach');
  await choose(page, 'Filter', 'All');
  await button(page, 'Next page').click();
  await expect(button(page, 'Previous page')).toBeVisible();
  // The last of Tom's rows on the second page. Finding it in view afterwards takes the same
  // filter, the same page and the right scroll position together.
  const row = rows(page).filter({ hasText: 'Tom Whitaker' }).last();
  // Takes the way back as an argument, so the browser's back button and the link on the page are
  // held to the same result: the same row, with the same text, in view.
  const visitAthlete = async (comeBack: () => Promise<unknown>) => {
    const text = await row.innerText();
    await row.getByRole('button', { name: /^Menu for/ }).hover();
    await button(page, 'Login as Athlete').click();
    await expect(page).toHaveURL(/daily-workout/);
    await comeBack();
    await expect(row).toBeInViewport();
    expect(await row.innerText()).toBe(text);
  };
  const returnToPortal = () => page.getByText('Return to Coach Dashboard').first().click();
  await visitAthlete(() => page.goBack());
  await visitAthlete(returnToPortal);
  await expect(button(page, 'Previous page')).toBeVisible();

  const search = page.getByRole('searchbox');
  await search.fill('whitaker');
  await expect(rows(page).filter({ hasNotText: 'Whitaker' })).toHaveCount(0);
  await visitAthlete(returnToPortal);
  await expect(search).toHaveValue('whitaker');
  await expect(rows(page).filter({ hasNotText: 'Whitaker' })).toHaveCount(0);
  // Going through the links counts as a new visit, so search, page and filter are back at their
  // start: 50 rows, unread only.
  for (const name of ['Athletes', 'Notifications']) await page.getByRole('link', { name, exact: true }).click();
  await expect(rows(page)).toHaveCount(50);
  await expect(page.getByRole('combobox', { name: 'Filter' })).toHaveText('Unread');
  await button(page, 'Logout').first().click();
  await expect(page).toHaveURL('/login');
  // After the logout this single key may be left, so nothing remembered about the inbox passes to
  // whoever logs in next.
  expect(await page.evaluate('Object.keys(sessionStorage)')).toEqual(['hasLeft']);
});

test('what the coach opens in another tab neither follows a preview nor ends what is being written', async ({
  page,
  context,
  signIn,
  backend,
}) => {
  const run = completeRun(backend.context, MARTA, 'Legs were heavy.');
  await signIn(DANIEL);
  await page.goto('/coach');
  await choose(page, 'Order', 'Newest');
  await button(page, /^Marta Rieger Commented/)
    .first()
    .click();
  const session = page.locator('app-session-area').getByText(run.title);
  await expect(session).toBeVisible();
  await editor(page).fill('Rest tom');

  const other = await context.newPage();
  // The new tab shares the login with the first one but needs the test's date set for itself,
  // before it loads anything.
  await moveDate(other, TEST_TIME);
  await other.goto('/');
  // The first tab is showing an athlete's session. The second must nevertheless start as the
  // coach.
  await expect(other).toHaveURL('/coach');
  await other.goto('/coach/coachAthletes');
  await button(other, 'Login as Athlete').first().click();
  await expect(other).toHaveURL(/season-planner/);
  await expect(session).toBeVisible();
  // The other tab is now logged in as an athlete, and this one goes on writing: "Rest tom" and
  // "orrow." must become one message, sent by the coach.
  await editor(page).press('End');
  await editor(page).pressSequentially('orrow.');
  await button(page, 'Add').click();
  await expect(page.getByRole('log')).toContainText('Rest tomorrow.');

  await other.goto(`${DAY_PAGE}?day=${run.day}`);
  await editor(other).first().fill('Half a note');
  // The reverse case: loading the inbox again must not disturb what is being written in the
  // athlete's tab.
  await page.goto('/coach');
  await expect(rows(page)).toHaveCount(50);
  await expect(editor(other).first()).toHaveText('Half a note');
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a session opens right below its row, and the page alone scrolls', async ({ page, signIn }) => {
    await signIn(DANIEL);
    await page.goto('/coach');
    // Simulates browsers that don't keep the page still when something above disappears.
    await page.addStyleTag({ content: '* { overflow-anchor: none }' });
    const completed = rows(page).filter({ hasText: 'Completed' });
    await completed
      .first()
      .getByRole('button', { name: /Completed/ })
      .tap();
    const heading = page.locator('app-session-area').getByRole('heading').first();
    await expect(heading).toBeInViewport();
    await completed
      .nth(2)
      .getByRole('button', { name: /Completed/ })
      .tap();
    // The row that was read before has disappeared from the list above this one.
    const row = completed.nth(1);
    // Polled, because the page may still be scrolling. A y of 0 puts the top of the row at the top
    // of the screen, with its session right below.
    await expect.poll(async () => Math.round((await row.boundingBox())!.y)).toBe(0);
    await expect(heading).toBeInViewport();
    await row.getByRole('button', { name: 'Start a conversation' }).tap();
    // A tap in the session must not close the conversation just started.
    await heading.tap();
    await expect(editor(page)).toBeVisible();
    await menuOf(page, 'Tom Whitaker').first().tap();
    await expect(button(page, 'Login as Athlete')).toBeVisible();
    // Opening another row's menu doesn't choose that row.
    await expect(row).toHaveClass(/is-active/);
  });

  test('the open session stays where it is when others arrive, and a page turned back begins at its top', async ({
    page,
    signIn,
    backend,
  }) => {
    await signIn(DANIEL);
    await page.goto('/coach');
    await button(page, /Completed/)
      .first()
      .tap();
    await expect(page.locator('app-session-area').getByRole('heading').first()).toBeInViewport();
    await button(page, 'Next page').tap();
    await expect(button(page, 'Previous page')).toBeVisible();
    await button(page, 'Previous page').tap();
    await expect(button(page, 'Previous page')).toBeHidden();
    // The page was turned at the bottom of the list or in its middle, so turning back must also
    // bring the top into view.
    await expect(rows(page).first()).toBeInViewport();

    await page.addStyleTag({ content: '* { overflow-anchor: none }' });
    await choose(page, 'Order', 'Newest');
    await button(page, /Completed/)
      .nth(2)
      .tap();
    const open = page.locator('.inbox-rows > .is-active');
    const placeOf = async () => Math.round((await open.boundingBox())!.y);
    // The row has to rest at the top before the news arrives, or the comparison at the end would
    // prove nothing.
    await expect.poll(placeOf).toBe(0);
    const run = completeRun(backend.context, LUCIA);
    await page.evaluate(() => window.dispatchEvent(new Event('focus')));
    await expect(rows(page).first()).toContainText(`Completed ${run.title}`);
    // Read once, without polling: the new row is already in the list above, and the open one must
    // not have been pushed down by it.
    expect(await placeOf()).toBe(0);
  });
});
