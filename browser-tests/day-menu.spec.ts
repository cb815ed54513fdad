/*
 * Drives the day menu of the week page in a browser and then reads the back end's store directly,
 * so a test checks both what the page says and what was kept. Three groups sign in before each
 * test: an athlete, a coach working on that athlete's plan, and the athlete on a phone. A test
 * typically opens a menu entry, makes a choice in the dialog and hands the final step to a helper
 * that has the request refused once before letting it through. The expected titles and counts rest
 * on the sample schedule for the middle of May 2026.
 */
import type { Locator, Page } from '@playwright/test';
import { DANIEL, MARTA } from '../backend/account/people.ts';
import type { Store } from '../backend/kit/store.ts';
import { dataFiles } from '../backend/recordings/data-files.ts';
import { sampleFile } from '../backend/recordings/sample-file.ts';
import { sessionsBetween } from '../backend/schedule/sessions.ts';
import { WEEK_PAGE } from './addresses.ts';
import { addBlankRun } from './coach-wizard.ts';
import { accessibilityFindings, expect, PHONE, refuseRequests, test } from './test.ts';

/**
 * A string name matches any part of the accessible name, whatever its case, so 'May 14' finds the
 * dialog 'Thursday, May 14'. A short name such as 'May 1' would fit 'May 12' as well.
 */
const dialog = (page: Page, name: string | RegExp) => page.getByRole('dialog', { name });
const button = (within: Page | Locator, name: string) => within.getByRole('button', { name, exact: true });
const tickBox = (menu: Locator, name: string) => menu.getByRole('checkbox', { name });
const menuButton = (page: Page, day: string) =>
  page.getByRole('region', { name: day }).getByRole('button', { name: 'Day menu' });

/**
 * The same day serves as both ends of the range. Marta's id is right for the coach's tests too,
 * because the coach signs in to work on her plan.
 */
const sessionsOn = (store: Store, day: string) => sessionsBetween(store, MARTA.id, day, day);
const titlesOn = (store: Store, day: string) => sessionsOn(store, day).map(({ title }) => title);
const unlinkedOn = (store: Store, day: string) =>
  store.between(dataFiles, MARTA.id, day, day).filter(({ sessionId }) => !sessionId);

/**
 * Returns a locator, which is looked up anew at each use. It therefore stays good while the chosen
 * entry changes what the menu shows, and after the menu has been closed and opened again. Callers
 * whose entry leads to another dialog ignore it.
 */
async function openMenu(page: Page, day: string, entry: string): Promise<Locator> {
  await menuButton(page, day).click();
  const menu = dialog(page, day);
  await button(menu, entry).click();
  return menu;
}

async function expectResult(page: Page, title: string): Promise<void> {
  await button(dialog(page, title), 'View Session(s)').click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
}

async function expectError(page: Page, text: string | RegExp): Promise<void> {
  await expect(dialog(page, 'Error')).toContainText(text);
  await button(page, 'Try Again').click();
}

/** Performs an action twice: its request is refused at first, and then succeeds. */
async function refusedThenDone(page: Page, request: RegExp, act: () => Promise<void>, title: string): Promise<void> {
  // The tags are part of the expected text. A page that inserted the message as markup would show
  // 'Not today.' and fail the comparison in expectError.
  await refuseRequests(page, request, 'Not <b>today</b>.');
  await act();
  await expectError(page, 'Not <b>today</b>.');
  await page.unroute(request);
  // The second run starts from whatever the error left on the page, and act has to work from
  // there. Where act is a mere click on Confirm, this also proves that ticks and entries survive a
  // refusal.
  await act();
  await expectResult(page, title);
}

test.describe('an athlete', () => {
  test.beforeEach(async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto(WEEK_PAGE);
  });

  test('moves two sessions by keyboard, and restores their day', async ({ page, backend: { context } }) => {
    const press = async (...keys: string[]) => {
      for (const key of keys) await page.keyboard.press(key);
    };
    await menuButton(page, 'May 14').press('Enter');
    await expect(dialog(page, 'Thursday, May 14')).toBeFocused();
    await press('Tab', 'Tab', 'Enter');
    await expect(page.getByRole('checkbox')).toHaveCount(2);
    await expect(button(page, 'Confirm')).toBeHidden();
    // Ticks the first box, then the second, and goes on to the date field, where Enter opens the
    // calendar. The keys are counted, so a further control in between would shift them.
    await press('Tab', 'Space', 'Tab', 'Space', 'Tab', 'Enter');
    await expect(button(page, 'May 13, 2026')).toBeFocused();
    // One row down in the calendar is one week: from May 13 to May 20. Enter takes that date and
    // hands the focus back to the field.
    await press('ArrowDown');
    await expect(button(page, 'May 20, 2026')).toBeFocused();
    await press('Enter');
    await expect(page.getByRole('combobox', { name: 'Move to' })).toBeFocused();
    expect(await accessibilityFindings(page)).toEqual([]);
    const request = page.waitForRequest(/schedule\/move/);
    await press('Tab', 'Enter');
    expect((await request).postDataJSON().body).toMatchObject({ fromDate: '5/14/2026', toDate: '5/20/2026' });
    await expect(dialog(page, 'Move Complete')).toBeFocused();
    await press('Escape');

    await expect(menuButton(page, 'May 14')).toBeFocused();
    await expect(page.getByRole('region', { name: 'May 14' })).toContainText('No sessions scheduled for today');
    expect(titlesOn(context.store, '2026-05-20')).toEqual(expect.arrayContaining(['Easy Run', 'Leg Strength']));

    const menu = await openMenu(page, 'May 14', 'Restore');
    await expect(menu).toContainText('Restore previously modified sessions for 05/14/26?');
    await refusedThenDone(page, /schedule\/restore/, () => button(menu, 'Confirm').click(), 'Session(s) Restored');
    expect(titlesOn(context.store, '2026-05-14')).toEqual(['Easy Run', 'Leg Strength']);
  });

  test('keeps only the session ticked that could not be copied', async ({ page, backend: { context } }) => {
    const [, strength] = sessionsOn(context.store, '2026-05-14');
    const before = titlesOn(context.store, '2026-05-13');
    // The page sends one copy request per session. Aborting the one for Leg Strength gives the
    // page no answer at all, unlike a refusal, while the other request reaches the back end. The
    // id is sent as text, hence the conversion.
    await page.route(/schedule\/copy/, (route) =>
      route.request().postDataJSON().body.fromSessionId === String(strength!.id) ? route.abort() : route.continue(),
    );
    const menu = await openMenu(page, 'May 14', 'Copy Session(s)');
    await tickBox(menu, 'Easy Run').check();
    await tickBox(menu, 'Leg Strength').check();
    await button(menu, 'Confirm').click();
    await expectError(page, /Easy Run: Copy Complete.*Leg Strength: No answer came/);
    // What was copied loses its tick, so that confirming again sends the remaining session alone.
    // Otherwise Easy Run would be copied twice, and the list of titles at the end would be too
    // long.
    await expect(tickBox(menu, 'Easy Run')).not.toBeChecked();
    await expect(tickBox(menu, 'Leg Strength')).toBeChecked();

    await page.unroute(/schedule\/copy/);
    await button(menu, 'Confirm').click();
    await button(page, 'Send Again').click();
    await expectResult(page, 'Copy Complete');
    // No target date was chosen, so the copies land on May 13, the day the page takes as today.
    // Both lists are sorted because the place within the day is not under test.
    expect(titlesOn(context.store, '2026-05-13').sort()).toEqual([...before, 'Easy Run', 'Leg Strength'].sort());
  });

  test('adds a session, and deletes it without those ticked for a move', async ({ page, backend: { context } }) => {
    await openMenu(page, 'May 14', 'Add Session');
    const form = dialog(page, 'Add Session');
    await form.getByLabel('Type').selectOption('Bike');
    await form.getByLabel('Location').selectOption('Home');
    // Typed key by key and without a colon, so the field has to put the time together itself: 1105
    // becomes 11:05, stored as 665 minutes after midnight.
    await form.getByLabel('Time Of Day').pressSequentially('1105');
    await form.getByLabel('Main Set').fill('To the lake');
    // 2400 reads as 24:00, one minute past the longest time allowed, which brings up the
    // description and keeps Confirm disabled.
    await form.getByLabel('Planned Time').pressSequentially('2400');
    await expect(form.getByLabel('Planned Time')).toHaveAccessibleDescription(
      'Planned time is required 00:00 to 23:59',
    );
    await expect(button(form, 'Confirm')).toBeDisabled();
    expect(await accessibilityFindings(page)).toEqual([]);
    // Two digits alone count as minutes: 45 is stored as 45 × 60 = 2700 seconds.
    await form.getByLabel('Planned Time').fill('45');
    await form.getByLabel('Indoor Session').check();
    await refusedThenDone(page, /schedule\/add/, () => button(form, 'Confirm').click(), 'Session Added');
    const added = sessionsOn(context.store, '2026-05-14').find(({ origin }) => origin === 'athlete');
    expect(added).toMatchObject({ type: 'bike', plannedSeconds: 2700, startMinute: 11 * 60 + 5, indoor: true });

    const menu = await openMenu(page, 'May 14', 'Move Session(s)');
    // This tick belongs to moving. Switching to deletion must not take it along, or confirming
    // would remove Easy Run as well; the hidden Confirm shows that nothing is ticked yet.
    await tickBox(menu, 'Easy Run').check();
    await button(menu, 'Move Session(s)').click();
    await button(menu, 'Delete Session(s)').click();
    await expect(button(menu, 'Confirm')).toBeHidden();
    // Without a name, check() fails if there is more than one box. It passes because the athlete
    // is offered the added session alone for deletion, not the two that were planned.
    await menu.getByRole('checkbox').check();
    const remove = async () => {
      await button(menu, 'Confirm').click();
      await button(dialog(page, 'Confirm'), 'Confirm').click();
    };
    await refusedThenDone(page, /schedule\/delete/, remove, 'Delete Complete');
    expect(titlesOn(context.store, '2026-05-14')).toEqual(['Easy Run', 'Leg Strength']);
  });

  test('unlinks the file of a day’s only session, which is ticked at once', async ({ page, backend: { context } }) => {
    const menu = await openMenu(page, 'May 12', 'Unlink Data File');
    await refusedThenDone(page, /unlinkFiles/, () => button(menu, 'Confirm').click(), 'Unlink Complete');
    // One file was without a session on this day from the start, and the one just unlinked makes
    // two.
    expect(unlinkedOn(context.store, '2026-05-12')).toHaveLength(2);
  });
});

test.describe('a coach', () => {
  test.beforeEach(async ({ page, signIn }) => {
    await signIn(DANIEL, MARTA);
    await page.goto(WEEK_PAGE);
  });

  test('is told which session was deleted and which only lost its file', async ({ page, backend: { context } }) => {
    const menu = await openMenu(page, 'May 13', 'Delete Session(s)');
    await tickBox(menu, 'Core Strength').check();
    await tickBox(menu, 'Threshold Swim').check();
    await button(menu, 'Confirm').click();
    await button(dialog(page, 'Confirm'), 'Confirm').click();
    await expect(dialog(page, 'Schedule Updated')).toContainText(
      /Core Strength: Delete Complete.*Threshold Swim: Unlink Complete/,
    );
    expect(titlesOn(context.store, '2026-05-13')).toEqual(['Threshold Swim', 'Threshold Intervals']);
    expect(unlinkedOn(context.store, '2026-05-13')).toMatchObject([{ discipline: 'swim' }]);
  });

  test('adds a session in the wizard', async ({ page }) => {
    await openMenu(page, 'May 18', 'Add Session');
    await addBlankRun(page, 'Around the lake');
    await button(dialog(page, 'Session Added'), 'View Session(s)').click();
    await button(dialog(page, 'SUCCESS'), 'DISMISS').click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    await expect(page.getByRole('main')).toContainText('Around the lake');
  });

  test('replaces one session with a stack of the zone last chosen', async ({ page, backend: { context } }) => {
    const [run] = sessionsOn(context.store, '2026-05-14');
    const menu = await openMenu(page, 'May 14', 'Replace Session(s)');
    await tickBox(menu, 'Leg Strength').check();
    // Only one session can be replaced at a time, so ticking the second box clears the first. Easy
    // Run is ticked last because the checks below look at the first session of the day.
    await tickBox(menu, 'Easy Run').check();
    await expect(tickBox(menu, 'Leg Strength')).not.toBeChecked();
    await button(menu, 'Confirm').click();

    const form = dialog(page, 'Replace Session');
    const [zone, stack] = [form.getByLabel('Zone'), form.getByLabel('Session', { exact: true })];
    await button(form, 'Confirm').click();
    await expect(form.getByRole('alert')).toHaveText('Please fill out all the fields');
    await zone.selectOption('Zone-2');
    await stack.selectOption({ index: 1 });
    await zone.selectOption('Zone-3');
    await expect(stack).toHaveValue('');
    await stack.selectOption('Tempo Run');
    await form.getByLabel('Warmup Impact').selectOption('Warmup - 4');
    await expect(form.getByRole('alert')).toBeHidden();
    await button(form, 'Raise the level').dblclick();
    expect(await accessibilityFindings(page)).toEqual([]);
    await refusedThenDone(page, /partialUpdate/, () => button(form, 'Confirm').click(), 'Session Replaced');
    expect(sessionsOn(context.store, '2026-05-14')[0]).toMatchObject({
      title: 'Tempo Run',
      startMinute: run!.startMinute,
      recipe: { level: 3, warmUpImpact: 4 },
    });
  });
});

test.describe('data files, by finger', () => {
  test.use(PHONE);

  test.beforeEach(async ({ page, signIn }) => {
    await signIn(MARTA);
    await page.goto(WEEK_PAGE);
  });

  async function review(page: Page, day: string, discipline: string): Promise<Locator> {
    await openMenu(page, day, 'Review Unlinked Files');
    const files = dialog(page, 'Review Unlinked Files');
    await files.getByText(discipline).tap();
    return files;
  }

  // Checks on every call that Confirm waits for a choice. When it runs a second time after a
  // refusal, this also shows that the earlier choice was not carried over.
  async function joinTo(page: Page, entry: string, session: string): Promise<void> {
    await button(page, entry).tap();
    const choice = dialog(page, 'Select A Session To Link File To');
    await expect(button(choice, 'Confirm')).toBeDisabled();
    await choice.getByRole('radio', { name: session }).tap();
    await button(choice, 'Confirm').tap();
  }

  test('an uploaded activity completes the session that it is linked to', async ({ page, backend: { context } }) => {
    const upload = async (file: ReturnType<typeof sampleFile>) => {
      await page.getByLabel('Data file', { exact: true }).setInputFiles(file);
      await button(page, 'Upload').tap();
    };
    const menu = await openMenu(page, 'May 13', 'Upload Data File');
    await expect(button(page, 'Upload')).toBeDisabled();
    // The name ends in .fit but the content is plain text, so the refusal has to come from reading
    // the file and not from its ending.
    await upload({ name: 'notes.fit', mimeType: 'text/plain', buffer: Buffer.from('no activity') });
    await expectError(page, /file/);
    await button(menu, 'Upload Data File').tap();
    await upload(sampleFile('bike'));
    await expectResult(page, 'Upload Done');

    await review(page, 'May 13', 'Bike');
    await expect(button(page, 'Link and Merge')).toBeHidden();
    await refuseRequests(page, /fetchAllIncompleteSessions/, 'No list.');
    await button(page, 'Link to Session').tap();
    await expectError(page, 'No list.');
    await page.unroute(/fetchAllIncompleteSessions/);
    const link = () => joinTo(page, 'Link to Session', 'Threshold Intervals, May 13, 2026');
    await refusedThenDone(page, /schedule\/link/, link, 'Linked To Session');
    const ride = sessionsOn(context.store, '2026-05-13').find(({ type }) => type === 'bike');
    expect(ride?.completion?.recorded?.fileIds).toHaveLength(1);
    expect(unlinkedOn(context.store, '2026-05-13')).toEqual([]);
  });

  test('a second recording is merged into its session', async ({ page, backend: { context } }) => {
    await review(page, 'May 12', 'Run');
    await button(page, 'Link and Merge').tap();
    await expect(page.getByRole('radio')).toHaveCount(1);
    expect(await accessibilityFindings(page)).toEqual([]);
    await button(page, 'Cancel').tap();
    await refusedThenDone(
      page,
      /schedule\/merge/,
      () => joinTo(page, 'Link and Merge', 'Tempo Run'),
      'Linked To Session',
    );
    expect(sessionsOn(context.store, '2026-05-12')[0]?.completion?.recorded?.fileIds).toHaveLength(2);
  });

  test('a file becomes a session of its own', async ({ page, backend: { context } }) => {
    const files = await review(page, 'May 11', 'Bike');
    const create = () => button(files, 'Create Session').tap();
    await refusedThenDone(page, /createsessionfromfile/, create, 'Session Created From File');
    expect(sessionsOn(context.store, '2026-05-11')).toHaveLength(1);
    expect(unlinkedOn(context.store, '2026-05-11')).toEqual([]);
  });

  test('a file is deleted only after a question', async ({ page, backend: { context } }) => {
    const files = await review(page, 'May 11', 'Bike');
    const remove = async (answer: string) => {
      await button(files, 'Delete').tap();
      await button(dialog(page, 'Confirm'), answer).tap();
    };
    // No refusal is in place yet. If Cancel sent the request anyway, the file would be gone and
    // the second call would find nothing to delete.
    await remove('Cancel');
    await refusedThenDone(page, /deletesessionfile/, () => remove('Confirm'), 'File Deleted');
    expect(sessionsOn(context.store, '2026-05-11')).toEqual([]);
    expect(unlinkedOn(context.store, '2026-05-11')).toEqual([]);
  });
});
