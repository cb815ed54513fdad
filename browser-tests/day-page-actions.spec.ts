/*
 * Turns a table of actions on the day page into one test per row. The loop at the end signs in,
 * opens the day or session, and performs the action twice: first with its request refused, when
 * the schedule must stay as it was, and then for real, when the page's text and the back end's
 * store are compared with the row. A row therefore holds functions that can be repeated once the
 * dialogs are closed. The helpers above the table build such functions or fill in the dialogs.
 */
import type { Page } from '@playwright/test';
import { DANIEL, MARTA } from '../backend/account/people.ts';
import type { Store } from '../backend/kit/store.ts';
import { dataFiles } from '../backend/recordings/data-files.ts';
import { sampleFile } from '../backend/recordings/sample-file.ts';
import { type Session, sessionsBetween } from '../backend/schedule/sessions.ts';
import { DAY_PAGE } from './addresses.ts';
import { addBlankRun } from './coach-wizard.ts';
import { button, chooseInMenu, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { expect, refuseRequests, test } from './test.ts';

interface Action {
  name: string;
  asCoach?: true;
  /** The date in May, and the session's position on that day. Without a position, the page of the day is opened. */
  on: [date: number, place?: number];
  /**
   * Runs before the schedule is recorded, so what it changes belongs to the starting point and not
   * to the action.
   */
  prepare?: (page: Page) => Promise<void>;
  /**
   * Serves twice: to refuse the request and, later, to wait for its response. A pattern that also
   * fits another request of the page could end that wait too early.
   */
  request: RegExp;
  /** The page's own error message, if it shows one in place of the back end's. */
  refusal?: string;
  perform: (page: Page) => Promise<void>;
  /** What the page says or shows afterwards. */
  shown: (string | RegExp)[];
  /** Returns what the back end stores afterwards, and what it should store. */
  stored: (on: (date: number) => Session[], store: Store) => [actual: unknown, expected: unknown];
}

const REFUSAL = 'Not <b>today</b>.';
const titles = (list: Session[]) => list.map(({ title }) => title);
/**
 * Dialogs open on top of one another, and the last in the document is the one in front.
 */
const press = (page: Page, name: string | RegExp) => button(page.getByRole('dialog').last(), name).click();

/** Returns a function that chooses an entry of the session menu, and then presses one button after the other. */
const presses =
  (entry: string, ...answers: (string | RegExp)[]) =>
  async (page: Page) => {
    await chooseInMenu(page, entry);
    // The menu stays open beneath the question but is hidden from assistive technology, hence
    // includeHidden. Without this wait the last dialog could still be the menu, and the first
    // answer would be looked for there.
    if (answers.length) await expect(page.getByRole('dialog', { includeHidden: true })).toHaveCount(2);
    for (const name of answers) await press(page, name);
  };

/**
 * May 18, 2026 is a Monday without sessions. The move is an action of its own, and also prepares
 * the day that is restored further down.
 */
const moveToMonday = presses('Move Session', 'May 18, 2026', 'Move Session');

async function addRun(page: Page): Promise<void> {
  await page.getByRole('combobox', { name: 'Type' }).selectOption('Run');
  await page.getByRole('combobox', { name: 'Location' }).last().selectOption('Home');
  await page.getByRole('textbox', { name: 'Time Of Day' }).fill('11:05');
  await page.getByRole('textbox', { name: 'Planned Time' }).fill('00:45');
  await page.getByRole('textbox', { name: 'Main Set' }).fill('Around the lake');
  await press(page, 'Confirm');
}

async function upload(page: Page, file: ReturnType<typeof sampleFile>): Promise<void> {
  await page.getByLabel('Data file', { exact: true }).setInputFiles(file);
  await press(page, 'Upload');
}

async function performAssessment(page: Page): Promise<void> {
  await chooseInMenu(page, 'Perform Assessment');
  await button(page, 'Save & Add Assessment').click();
}

/**
 * The expected values start from one sample schedule: on May 14 Easy Run and Leg Strength, on May
 * 18 nothing. No row may see what another has stored, or the lists for May 18 would grow.
 */
const ACTIONS: Action[] = [
  {
    name: 'move',
    on: [14, 0],
    request: /schedule\/move/,
    perform: moveToMonday,
    shown: ['Move Complete', 'Leg Strength'],
    stored: (on) => [[on(14), on(18)].map(titles), [['Leg Strength'], ['Easy Run']]],
  },
  {
    name: 'copy',
    on: [14, 0],
    request: /schedule\/copy/,
    perform: presses('Copy Session', 'May 18, 2026', 'Copy Session'),
    shown: ['Copy Complete', 'Easy Run'],
    stored: (on) => [[on(14), on(18)].map(titles), [['Easy Run', 'Leg Strength'], ['Easy Run']]],
  },
  {
    name: 'start time',
    on: [14, 0],
    request: /partialUpdate/,
    perform: async (page) => {
      await chooseInMenu(page, /^Edit Start Time/);
      await page.getByRole('textbox', { name: 'Time', exact: true }).fill('11:45');
      await press(page, 'Save');
    },
    shown: [/Easy Run\s*11:45 [ap]m/],
    // The twelve-hour clock leaves open which half of the day is meant. 11:45 am is minute 705 and
    // 11:45 pm is minute 1425; both leave 705 when divided by 720.
    stored: (on) => [on(14).find(({ type }) => type === 'run')!.startMinute % 720, 705],
  },
  {
    name: 'location',
    on: [14, 0],
    request: /partialUpdate/,
    // The choice in the menu sends the request by itself, without a button to confirm. Nothing is
    // listed as shown, so the stored value alone decides.
    perform: async (page) => {
      await button(page, 'Session menu').click();
      await page.getByRole('combobox', { name: 'Location' }).selectOption('Current');
    },
    shown: [],
    stored: (on) => [on(14)[0]!.location, 'CURRENT'],
  },
  {
    name: 'upload',
    on: [13, 1],
    request: /schedule\/receive/,
    perform: async (page) => {
      await chooseInMenu(page, 'Upload Data File');
      await upload(page, sampleFile('bike', { minutes: 20 }));
    },
    shown: ['Upload Done', 'Threshold Intervals', 'Actual'],
    // Rounding to minutes forgives a few seconds in the recording. A session left without
    // completion counts as 0 and fails.
    stored: (on) => [Math.round((on(13).find(({ type }) => type === 'bike')!.completion?.seconds ?? 0) / 60), 20],
  },
  {
    name: 'unlink',
    on: [12, 0],
    request: /unlinkFiles/,
    perform: presses('Unlink Data File'),
    shown: ['Tempo Run', 'Outdoor'],
    stored: (on) => [on(12)[0]!.completion, undefined],
  },
  {
    name: 'complete by hand',
    on: [13, 2],
    request: /partialUpdate/,
    perform: async (page) => {
      await chooseInMenu(page, 'Manually Complete');
      await page.getByRole('textbox', { name: 'Duration' }).fill('00:25:00');
      await page.getByRole('combobox', { name: 'Warm Up' }).selectOption('Completed as Written');
      await page.getByRole('combobox', { name: 'Main Set' }).selectOption('100% of Intensity');
      await press(page, 'Manually Complete');
    },
    shown: ['Core Strength', /25m|25:00/],
    stored: (on) => [on(13)[2]!.completion?.seconds, 1500],
  },
  {
    name: 'perform an assessment',
    on: [15, 0],
    request: /replace-session-with-assessment/,
    refusal: 'Perform Assessment Failed.',
    perform: performAssessment,
    shown: ['CSS Test'],
    stored: (on) => [titles(on(15)), ['CSS Test - 400/200', 'Easy Ride']],
  },
  {
    name: 'revert an assessment',
    on: [15, 0],
    // Waits for the new heading, so that the assessment is in the schedule before the loop records
    // it for comparison.
    prepare: async (page) => {
      await performAssessment(page);
      await expect(sessionHeading(page)).toContainText('CSS Test');
    },
    request: /schedule\/restore/,
    perform: presses('Revert to Original Session', 'Confirm'),
    shown: ['Endurance Swim'],
    stored: (on) => [titles(on(15)), ['Endurance Swim', 'Easy Ride']],
  },
  {
    name: 'add to an empty day',
    on: [18],
    request: /schedule\/add$/,
    perform: async (page) => {
      await button(page, 'Add Session').click();
      await addRun(page);
    },
    shown: ['Added New Session', 'Around the lake'],
    stored: (on) => [on(18).map(({ type, plannedSeconds }) => [type, plannedSeconds]), [['run', 2700]]],
  },
  {
    name: 'upload to an empty day',
    on: [4],
    request: /schedule\/receive/,
    perform: async (page) => {
      await button(page, 'Add a Data File').click();
      await upload(page, sampleFile('run', { kind: 'tcx', day: '2026-05-04' }));
    },
    shown: ['Upload Done', 'not linked to a session yet', /Add a Data File\s*Review Unlinked Files/],
    // The file has no session to show for it, so the store's files are counted instead of
    // sessions.
    stored: (_on, store) => [store.between(dataFiles, MARTA.id, '2026-05-04', '2026-05-04').length, 1],
  },
  {
    name: 'make a session of an unlinked file',
    on: [11],
    request: /createsessionfromfile/,
    perform: async (page) => {
      await button(page, 'Review Unlinked Files').click();
      await page.getByRole('dialog').getByText('Bike').click();
      await press(page, 'Create Session');
    },
    shown: ['BIKE Session'],
    stored: (on) => [on(11).map(({ origin }) => origin), ['file']],
  },
  {
    name: 'move all',
    asCoach: true,
    on: [14, 0],
    request: /schedule\/move/,
    perform: presses('Move All Sessions', 'May 18, 2026', /^Move/),
    shown: ['Move Complete', 'No sessions scheduled for today'],
    stored: (on) => [[on(14), on(18)].map(titles), [[], ['Easy Run', 'Leg Strength']]],
  },
  {
    name: 'copy all',
    asCoach: true,
    on: [14, 0],
    request: /schedule\/copy/,
    perform: presses('Copy All Sessions', 'May 18, 2026', /^Copy/),
    shown: ['Copy Complete'],
    stored: (on) => [
      [on(14).length, titles(on(18))],
      [2, ['Easy Run', 'Leg Strength']],
    ],
  },
  {
    name: 'add',
    asCoach: true,
    on: [15, 0],
    request: /schedule\/add$/,
    perform: async (page) => {
      await chooseInMenu(page, 'Add Session');
      await addBlankRun(page, 'Around the lake');
    },
    shown: ['Session created successfully', 'Around the lake'],
    stored: (on) => [
      on(15)
        .map(({ type }) => type)
        .sort(),
      ['bike', 'run', 'swim'],
    ],
  },
  {
    name: 'restore the day',
    asCoach: true,
    on: [14, 0],
    // The heading and the message both have to appear before the loop goes on, or the schedule
    // recorded there might still lack the move.
    prepare: async (page) => {
      await moveToMonday(page);
      await expect(sessionHeading(page)).toHaveText('Leg Strength');
      await page.getByText('Move Complete').waitFor();
    },
    request: /schedule\/restore/,
    perform: presses('Restore Sessions', 'Confirm'),
    shown: ['Restored'],
    stored: (on) => [[on(14), on(18)].map(titles), [['Easy Run', 'Leg Strength'], []]],
  },
  {
    name: 'replace',
    asCoach: true,
    on: [14, 0],
    request: /partialUpdate/,
    perform: async (page) => {
      await chooseInMenu(page, 'Replace');
      await page.getByRole('combobox', { name: 'Zone' }).selectOption('Zone-3');
      await page.getByRole('combobox', { name: 'Session' }).selectOption('Tempo Run');
      await page.getByRole('combobox', { name: 'Warmup Impact' }).selectOption({ index: 2 });
      await press(page, 'Confirm');
    },
    shown: [/Tempo Run\s*\d/],
    stored: (on) => [titles(on(14)), ['Tempo Run', 'Leg Strength']],
  },
  {
    name: 'delete',
    asCoach: true,
    on: [14, 0],
    request: /schedule\/delete/,
    perform: presses('Delete Session', 'Confirm'),
    shown: ['Delete Complete', 'Leg Strength'],
    stored: (on) => [titles(on(14)), ['Leg Strength']],
  },
  {
    name: 'delete a session with a file, which only unlinks it',
    asCoach: true,
    on: [12, 0],
    request: /unlinkFiles/,
    perform: presses('Delete Session', 'Confirm'),
    shown: ['Unlink Complete', 'Tempo Run'],
    // The same menu entry as in the row before sends another request here, because the session has
    // a file: the session remains, without its completion.
    stored: (on) => [on(12).map(({ title, completion }) => [title, completion]), [['Tempo Run', undefined]]],
  },
];

async function closeDialogs(page: Page): Promise<void> {
  const question = page.getByRole('dialog').filter({ hasText: 'Discard what you have entered?' });
  // How many dialogs are open differs from action to action, and Escape may bring up the question
  // about discarding entries. Each attempt deals with one of them and then counts; a failing count
  // makes toPass try again after 20 milliseconds.
  await expect(async () => {
    if (await question.isVisible()) await button(question, 'Discard').click();
    else await page.keyboard.press('Escape');
    expect(await page.getByRole('dialog').count()).toBe(0);
  }).toPass({ intervals: [20] });
}

for (const { name, asCoach, on, prepare, request, refusal = REFUSAL, perform, shown, stored } of ACTIONS) {
  test(`${asCoach ? 'coach' : 'athlete'}: ${name}, refused and then done`, async ({ page, backend, signIn }) => {
    const { store } = backend.context;
    const [date, place] = on;
    await (asCoach ? signIn(DANIEL, MARTA) : signIn(MARTA));
    // Compared with undefined because 0 is a valid place, the first session of the day.
    if (place === undefined) await page.goto(`${DAY_PAGE}?day=5/${date}/2026`);
    else await openSession(page, sessionsOn(store, date)[place]!);
    await prepare?.(page);
    // The range covers every date in the table, so a move that took effect despite the refusal
    // would be noticed at its source and at its target.
    const schedule = () => sessionsBetween(store, MARTA.id, '2026-05-01', '2026-05-24');
    const before = schedule();

    await refuseRequests(page, request, REFUSAL);
    await perform(page);
    await expect(page.getByText(refusal)).toBeVisible();
    await closeDialogs(page);
    // Whole sessions are compared, not titles alone, so a refused action may not leave even a
    // changed start time behind.
    expect(schedule()).toEqual(before);

    await page.unroute(request);
    // The wait starts before the action, so a quick response is not missed. The store is read
    // after the response, which matters where the row lists no text to wait for.
    await Promise.all([page.waitForResponse(request), perform(page)]);
    for (const text of shown) await expect(page.locator('body')).toContainText(text);
    const [actual, expected] = stored((day) => sessionsOn(store, day), store);
    expect(actual).toEqual(expected);
  });
}
