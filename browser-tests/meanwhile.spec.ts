/*
 * Checks what becomes of a page when something happens between two steps: an answer is lost or
 * late, another device or a coach changes the data, the day ends, or a coach moves on to another
 * athlete. The tests hold back, abort or refuse requests by routes, write directly to the
 * backend's store, shift the page's time, and tell the page that it is being looked at again by a
 * focus event. They then compare the page with the store. Routes and waits are mostly set up
 * before the step that triggers them, or the event would be missed.
 */
import type { Locator, Page } from '@playwright/test';
import { accountByEmail, athleteOf } from '../backend/account/members.ts';
import { DANIEL, MARTA, TOM } from '../backend/account/people.ts';
import { volumeOf } from '../backend/account/training-choices.ts';
import { sampleFile } from '../backend/recordings/sample-file.ts';
import { notify } from '../backend/notifications/notifications.ts';
import { sessions } from '../backend/schedule/sessions.ts';
import { TEST_TIME } from '../backend/test-store.ts';
import { DAY_PAGE, HOME, QUIET_PAGE, WEEK_LIST, WEEK_PAGE, XP_PAGE } from './addresses.ts';
import { button, chooseInMenu, dateHeading, dialog, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { moveDate } from './moved-date.ts';
import { edit, PREFERENCES } from './preferences.ts';
import { expect, installClock, loseAnswers, offerUpdate, refuseRequests, test } from './test.ts';

// Tests of what happens between two steps: a lost or slow answer, a change made elsewhere, the next day.

const seenAgain = (page: Page) => page.evaluate(() => window.dispatchEvent(new Event('focus')));

/**
 * Moves Date.now on by whole days and then lets the page notice it. Each call wraps the function
 * that it finds, so calls add up: one night and then four make five days. The shift lives in the
 * page and is gone after a reload.
 */
async function passNight(page: Page, count = 1): Promise<void> {
  await page.evaluate((nights) => {
    const now = Date.now;
    Date.now = () => now() + nights * 86_400_000;
  }, count);
  await seenAgain(page);
}

/** Lets an acting coach switch from another athlete to Marta. */
async function goOnToMarta(page: Page): Promise<void> {
  await button(page, 'Return to Coach Dashboard').click();
  await button(page.getByRole('row', { name: /Marta Rieger/ }), 'Login as Athlete').click();
  // The weeks have to be on show before a caller goes on. Until then the change of athlete may
  // still be under way.
  await expect(page.getByRole('region', { name: 'May 14' })).toBeVisible();
}

test('a session that never arrived is not told as added, and one that did is not added twice', async ({
  page,
  backend: { context },
  signIn,
}) => {
  // Read from the store, because the page's own word is what is being tested. Sessions without a
  // main set drop out of the list.
  const added = () => sessionsOn(context.store, 14).flatMap(({ texts }) => texts?.mainSet ?? []);
  const form = dialog(page, 'Add Session');
  const add = async (mainSet: string) => {
    await form.getByLabel('Main Set').fill(mainSet);
    await button(form, 'Confirm').click();
  };
  await signIn(MARTA);
  await page.goto(WEEK_PAGE);
  await button(page.getByRole('region', { name: 'May 14' }), 'Day menu').click();
  await button(dialog(page, 'May 14'), 'Add Session').click();
  await form.getByLabel('Type').selectOption('Run');
  await form.getByLabel('Location').selectOption('Home');
  await form.getByLabel('Time Of Day').fill('11:05');
  await form.getByLabel('Planned Time').fill('00:45');

  for (const [mainSet, reachesBackEnd] of [
    ['First', false],
    ['Second', true],
  ] as const) {
    await page.route(
      /schedule\/add$/,
      async (route) => {
        // In this round the backend carries the request out and its answer is thrown away. In the
        // other it hears nothing. The page sees the same broken connection both times and cannot
        // tell the cases apart.
        if (reachesBackEnd) await route.fetch();
        await route.abort();
      },
      { times: 1 },
    );
    await add(mainSet);
    await expect(dialog(page, 'Error')).toContainText("we don't know whether this was saved");
    await button(page, 'Try Again').click();
  }
  // Had Try Again sent the session by itself, First would be here too. It leads back to the form,
  // which the next round fills with Second.
  expect(added()).toEqual(['Second']);

  // The form still holds Second, which was stored although its answer was lost. Confirming it
  // again brings up a question, and Cancel must leave the stored one as it is.
  await button(form, 'Confirm').click();
  await button(page, 'Cancel').last().click();
  await add('First');
  await button(page, 'Send Again').click();
  await expect(dialog(page, 'Session Added')).toBeVisible();
  // The full list proves both sides: First was added after the member agreed to send it again, and
  // Second is there once.
  expect(added()).toEqual(['Second', 'First']);
});

test('what was stored is not told as failed because its answer was lost', async ({ page, backend, signIn }) => {
  await signIn(MARTA);
  await openSession(page, sessionsOn(backend.context.store, 14)[0]!);
  // Set before the clicks, so that it covers both changes: the switch to indoors and the note.
  // Both reach the store, and the page has to find that out instead of reporting an error.
  await loseAnswers(page, /partialUpdate|addmynotes/);
  await button(page, 'Indoor').click();
  await button(page, 'Athlete Notes').click();
  await page.getByRole('textbox', { name: 'Athlete Notes' }).fill('Windy');
  await button(page, 'Add').click();
  await expect(button(page, 'Edit note')).toBeVisible();
  await expect(button(page, 'Indoor')).toHaveAttribute('aria-pressed', 'true');
  await expect(page.getByRole('dialog')).toHaveCount(0);
});

test('a completion whose dialog was left is on the page once it is stored', async ({ page, backend, signIn }) => {
  const session = sessionsOn(backend.context.store, 13).find(({ type }) => type === 'bike');
  // The clock must be in place before the page loads, since the test later moves its timers on by
  // hand.
  await installClock({ page });
  await signIn(MARTA);
  await openSession(page, session!);
  await chooseInMenu(page, 'Manually Complete');
  const form = dialog(page, 'Manually Complete');
  await form.getByLabel('Warm Up').selectOption({ index: 1 });
  await form.getByLabel('Main Set').selectOption({ index: 1 });
  // The member confirms the time that is shown, even if the coach has changed the plan meanwhile.
  backend.context.store.put(sessions, { ...session!, plannedSeconds: 3600 });
  // A gate for the request: the route below waits for this promise, and calling answer lets the
  // request go on. The test thus decides when the backend hears of the completion.
  const { promise: held, resolve: answer } = Promise.withResolvers<void>();
  await page.route(/partialUpdate/, (route) => held.then(() => route.continue()));
  await button(form, 'Manually Complete').click();
  // Eleven seconds pass for the page's timers without a real wait. The request is still held, so
  // the dialog is closed while the outcome is open.
  await page.clock.runFor(11_000);
  await button(form, 'Close').click();
  await expect(form).toBeHidden();
  answer();
  await expect(page.getByText('Your change has been saved.')).toBeVisible();
  await button(page, 'Close').first().click();
  await expect(page.locator('app-daily-actuals')).toBeVisible();
  // 5400 seconds are the hour and a half that the form showed. The 3600 that were put in the store
  // meanwhile must not replace them.
  expect(backend.context.store.get(sessions, session!.id)?.completion).toMatchObject({ seconds: 5400 });
});

test('the day of a dialog that was left open overnight stays once that has saved, and not when it is closed', async ({
  page,
  backend,
  signIn,
}) => {
  const session = sessionsOn(backend.context.store, 13).find(({ type }) => type === 'bike');
  await page.clock.install({ time: '2026-05-13T23:59:00' });
  await signIn(MARTA);
  const form = dialog(page, 'Manually Complete');
  // Two rounds: closing without a change moves the page on to the new day, while saving keeps it
  // on the day that was completed, so that the result can be seen.
  for (const [presses, day] of [
    [['Close', 'Close'], 'May 14'],
    [['Manually Complete'], 'May 13'],
  ] as const) {
    // The second round needs the evening back, because the first has carried the clock past
    // midnight.
    await page.clock.setSystemTime('2026-05-13T23:59:00');
    await openSession(page, session!);
    await chooseInMenu(page, 'Manually Complete');
    await form.getByLabel('Warm Up').selectOption({ index: 1 });
    await form.getByLabel('Main Set').selectOption({ index: 1 });
    // Two minutes from 23:59 lead to 00:01 on May 14, with the dialog still open.
    await page.clock.runFor(120_000);
    // The last dialog in the document is the one on top. Closing takes two presses, because the
    // first brings up a further dialog.
    for (const name of presses) await button(page.getByRole('dialog').last(), name).click();
    await expect(page.getByRole('dialog')).toHaveCount(0);
    // A change of day that came late would still happen in these two seconds, so the check does
    // not pass too early.
    await page.clock.runFor(2000);
    await expect(dateHeading(page)).toContainText(day);
  }
});

test('a phone number leaves alone the address that was changed meanwhile', async ({ page, backend, signIn }) => {
  const { store } = backend.context;
  await signIn(MARTA);
  await page.goto('/user/user-profile/account-settings');
  await button(page, 'Edit').click();
  // The form is opened and filled before the address is changed, so it holds the old address when
  // it is saved.
  await page.getByLabel('Phone').fill('+49 761 42');
  const account = accountByEmail(store, MARTA.email)!;
  // The change is made with plain requests under the member's own token, as another device would
  // make it. The application on the page does not learn of it.
  await page.evaluate(
    async ([id, email]) => {
      const token = localStorage.getItem('accessToken');
      const headers = { Authorization: `Bearer ${token}`, 'Content-Type': 'application/json' };
      const read = await fetch('/athletesvcs/athlete/sub/get', {
        method: 'POST',
        headers,
        body: JSON.stringify({ header: {}, body: { athleteId: id } }),
      });
      const { response } = (await read.json()).body;
      // The contact data are sent back as they were read, with the e-mail replaced, so the other
      // fields keep their values.
      const body = JSON.stringify({ header: {}, body: { ...response, email } });
      await fetch('/athletesvcs/athlete/sub/updatecontactinfo', { method: 'POST', headers, body });
    },
    [account.id, 'marta@new.example.com'] as const,
  );
  await button(page, 'Save').click();
  await expect(page.getByText('+49 761 42')).toBeVisible();
  // The member is found under the new address, so saving the phone number has not written the
  // form's older address back.
  expect(accountByEmail(store, 'marta@new.example.com')?.id).toBe(MARTA.id);
});

for (const { name, path, fields, change } of [
  {
    name: 'daily metrics',
    path: '/user/user-profile/permissions/daily-metric-tracking',
    fields: ['Mood', 'Stress'],
    change: (field: Locator) => field.setChecked(true),
  },
  {
    name: 'indoor settings',
    path: PREFERENCES,
    fields: ['Temperature', 'Humidity'],
    change: (field: Locator) => field.fill('33'),
  },
])
  test(`two devices that change ${name} keep what the other has changed`, async ({ page, context, signIn }) => {
    await signIn(MARTA);
    const other = await context.newPage();
    // This page is opened by the test itself, so it is given the test's date before its first
    // load.
    await moveDate(other, TEST_TIME);
    const devices = [page, other];
    // Waits for an accepted POST and not just for the click, so that the second device saves after
    // the first has been stored.
    const save = (device: Page) =>
      Promise.all([
        device.waitForResponse((answer) => answer.request().method() === 'POST' && answer.ok()),
        button(device, 'Save').click(),
      ]);
    for (const device of devices) {
      await device.goto(path);
      if (path === PREFERENCES) await edit(device, 'User');
    }
    // Both devices are changed before either saves. Each takes the field at its own position in
    // the list, so each form still holds the old value of the other's field.
    for (const [index, device] of devices.entries()) await change(device.getByLabel(fields[index]!));
    for (const device of devices) await save(device);
    await page.reload();
    if (path === PREFERENCES) await edit(page, 'User');
    // After the reload both fields must have their new values. A device that sent its whole form
    // would have reset the other's change.
    for (const field of fields.map((each) => page.getByLabel(each)))
      await (path === PREFERENCES ? expect(field).toHaveValue('33') : expect(field).toBeChecked());
  });

test('what could not be read is told once, and comes by itself as soon as it can', async ({ page, signIn }) => {
  const list = /threshold-history\/swim$/;
  await signIn(MARTA);
  await refuseRequests(page, list);
  await page.goto('/threshold-history');
  await expect(page.getByRole('dialog')).toContainText('Not possible today.');
  await page.keyboard.press('Escape');
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // Being seen again asks once more and is refused once more. The answer is awaited, so that a
  // second message would have had its cause before the check that there is none.
  await Promise.all([page.waitForResponse(list), seenAgain(page)]);
  await expect(page.locator('lib-load-error')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  // With the route removed, the next return to the page is enough. The member has to press
  // nothing.
  await page.unroute(list);
  await seenAgain(page);
  await expect(page.locator('tbody > tr').first()).toBeVisible();
});

// Each row names a request and a text that depends on its answer. The text is looked for once the
// request has failed and has then been allowed again.
for (const [what, member, path, request, text] of [
  ["a week's points", MARTA, WEEK_PAGE, /xp-score/, '38 / 38'],
  ["a week's hours", MARTA, WEEK_PAGE, /weekworkload/, '12h 5m'],
  ["the week's video", MARTA, QUIET_PAGE, /monday-motivational/, 'Trust the Easy Days'],
  ["the notice of a coach's comment", MARTA, `${DAY_PAGE}?day=5/12/2026`, /conversation-messages/, 'View Comment'],
  ['the weather at home', MARTA, '/training-intensities', /weather\/lookup/, '46%'],
  ["a coach's own profile", DANIEL, '/coach/coachProfile', /profilebyemail/, 'Review Agreement'],
] as const)
  test(`${what} comes by itself after its request has failed`, async ({ page, signIn }) => {
    await signIn(member);
    await page.route(request, (route) => route.abort());
    // The wait for the failure is registered before the page is opened, because the request goes
    // out during loading.
    await Promise.all([page.waitForEvent('requestfailed', (each) => request.test(each.url())), page.goto(path)]);
    await page.unroute(request);
    await seenAgain(page);
    await expect(page.getByText(text).first()).toBeVisible();
    // A failure that mends itself must not leave a message behind.
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });

test('a volume goes to the athlete for whom the coach has chosen it', async ({ page, backend, signIn }) => {
  // Takes the athlete and reads the store anew at each call, so it can be polled and compared
  // before and after.
  const runsOf = ({ id }: typeof MARTA) => volumeOf(athleteOf(backend.context.store, id)).run.preference;
  const toms = runsOf(TOM);
  await signIn(DANIEL, MARTA);
  await page.goto('/user/user-profile/preferences');
  const card = page.locator('app-training-preferences');
  await button(card, 'Edit').click();
  await card.getByLabel(/Run/).first().click();
  // Picks a value that differs from the present one: high for an athlete with low, and low for the
  // others. Otherwise the save would change nothing and the poll below would wait in vain.
  await page.getByRole('option', { name: runsOf(MARTA) === 'low' ? 'High' : 'Low', exact: true }).click();
  const { promise: held, resolve: answer } = Promise.withResolvers<void>();
  await page.route(/saveprofile/, (route) => held.then(() => route.continue()));
  // The elements are evaluated in order, so the old preference is read before Save is clicked. The
  // click's result is discarded.
  const [before] = [runsOf(MARTA), await button(card, 'Save').click()];
  await button(page, /Return to Coach Dashboard/)
    .or(page.getByRole('link', { name: /Return to Coach/ }))
    .first()
    .click();
  await expect(page).toHaveURL(/\/coach/);
  // The save is let through after the coach has left the athlete. It must still count for the
  // athlete on whose page it was made, and leave the other one unchanged.
  answer();
  await expect.poll(() => runsOf(MARTA)).not.toBe(before);
  expect(runsOf(TOM)).toBe(toms);
});

test('what a coach changes just before he leaves reaches its athlete', async ({ page, backend, signIn }) => {
  // A function, because the stored session is replaced when it changes. A session kept from before
  // would go on showing the old value.
  const run = () => sessionsOn(backend.context.store, 14)[0]!;
  await signIn(DANIEL, MARTA);
  await openSession(page, run());
  const { promise: held, resolve: answer } = Promise.withResolvers<void>();
  // Holds the request for the day's details, so that the coach can leave while the change is not
  // finished.
  await page.route(/dayDetails\?sessionId/, (route) => held.then(() => route.continue()));
  await button(page, 'Indoor').click();
  await button(page, 'Return to Coach Dashboard').click();
  await expect(page).toHaveURL(/coachAthletes/);
  answer();
  await expect.poll(() => run().indoor).toBe(true);
});

test('the next athlete’s weeks stay on show when the former one’s answer arrives', async ({ page, signIn }) => {
  const { promise: held, resolve: answer } = Promise.withResolvers<void>();
  await page.route(/member-volume-preference$/, async (route) => {
    // Only the saving is held. Reading the same address goes through, or the dialog could not show
    // the present preferences.
    if (route.request().method() === 'POST') await held;
    await route.continue();
  });
  await signIn(DANIEL, TOM);
  await page.goto(WEEK_PAGE);
  await button(page, 'Weekly Preferences').click();
  await button(dialog(page, 'Weekly Preferences'), /Sessions/).click();
  await page.getByRole('slider', { name: 'Swim' }).fill('3');
  await button(page, 'Save').click();
  await button(page, 'Close').last().click();
  await goOnToMarta(page);
  // Set up before the answer is released, since it is the answer that makes the page read the
  // weeks again.
  const reading = page.waitForRequest(/multi-week-schedule/);
  answer();
  // The header tells the backend which athlete the coach acts for. The late answer belongs to the
  // former athlete, but the reading it sets off must be for the one now on show.
  expect((await reading).headers()['coachrunas']).toBe(String(MARTA.id));
});

test('an upload is told as done once it is stored, and asks about the athlete it was begun for', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const ride = () => sessionsOn(context.store, 13, TOM).find(({ type }) => type === 'bike')!;
  const passes = [Promise.withResolvers<void>(), Promise.withResolvers<void>()];
  // A copy, because the route takes a gate from it for each request while passes keeps both for
  // the test to open. The length of held tells how many requests are still to come.
  const held = [...passes];
  await page.route(/schedule\/receive/, (route) => held.shift()!.promise.then(() => route.continue()));
  await installClock({ page });
  await signIn(DANIEL, TOM);
  await openSession(page, ride());
  await chooseInMenu(page, 'Upload Data File');
  // A run's recording of 20 minutes for a ride. The page asks before it links the file, and so a
  // second request is needed.
  await page.getByLabel('Data file', { exact: true }).setInputFiles(sampleFile('run', { minutes: 20 }));
  await button(page.getByRole('dialog').last(), 'Upload').click();
  await page.clock.runFor(11_000);
  await button(page, 'Dismiss').click();
  await button(page.getByRole('dialog'), 'Close').click();
  // The update is offered while the upload is open. Pressing it brings up a question, and Not Now
  // keeps the page, and with it the upload, alive.
  await offerUpdate(page);
  await button(page, 'Update App').click();
  await button(page, 'Not Now').click();
  await goOnToMarta(page);

  passes[0]!.resolve();
  // The question arrives when the coach is already with another athlete, so its title has to name
  // the one whose file it is.
  await button(dialog(page, 'Tom Whitaker: Are you sure?'), 'Yes, link it!').click();
  // No gate is left, so the second request has arrived and is waiting. Just then the missing word
  // of success means something.
  await expect.poll(() => held.length).toBe(0);
  await expect(page.getByText('Upload Done')).toBeHidden();
  passes[1]!.resolve();
  await expect(page.getByText('Upload Done')).toBeVisible();
  // 20 minutes are 1200 seconds. The precision of -1 allows a difference of less than 5 seconds.
  expect(ride().completion?.seconds).toBeCloseTo(1200, -1);
  // With the upload finished, the same button loads the application at once and asks nothing.
  await Promise.all([page.waitForEvent('load'), button(page, 'Update App').click()]);
});

test('a link opens in a new tab for the athlete of the tab that it was in', async ({ page, context, signIn }) => {
  // Applied to the whole context, so that the tabs opened later have the same date.
  await moveDate(context, TEST_TIME);
  await signIn(DANIEL, TOM);
  await page.goto(WEEK_PAGE);
  const other = await context.newPage();
  await other.goto(WEEK_PAGE);
  // Tabs of one origin share localStorage, so the choice made in this tab could reach the first
  // one. The link there must still open for the first tab's own athlete.
  await goOnToMarta(other);

  // The wait for the new tab comes before the click that opens it.
  const opened = context.waitForEvent('page');
  const run = page.getByRole('region', { name: 'May 14' }).getByRole('link', { name: /Easy Run/ });
  await run.click({ modifiers: ['Control'] });
  const third = await opened;
  await expect(sessionHeading(third)).toHaveText('Easy Run');
  await expect(third.getByRole('banner')).toContainText(TOM.lastName);
  // The reload shows that the opened link has not changed the athlete of this tab in turn.
  await other.reload();
  await expect(other.getByRole('banner')).toContainText(MARTA.lastName);
});

test('readiness is that of the day on which it is seen again', async ({ page, signIn }) => {
  await signIn(MARTA);
  await page.goto('/my-metrics/fsr');
  const figures = page.locator('app-readiness-summary');
  // A number has to be on show before the text is kept for comparison. Otherwise the change seen
  // later could be just the end of loading.
  await expect(figures).toContainText(/Readiness\s*\|\s*\d/);
  const yesterdays = await figures.innerText();
  await passNight(page);
  // The kept text was read as inner text, so the comparison reads it the same way. The default
  // text content differs in white space and would count as a change by itself.
  await expect(figures).not.toHaveText(yesterdays, { useInnerText: true });
});

test("the side bar asks for a new week's video without a reload, and drops the old one if there is none", async ({
  page,
  signIn,
}) => {
  await signIn(MARTA);
  await page.goto(QUIET_PAGE);
  const videoOf = (monday: string) => page.waitForRequest(new RegExp(`monday-motivational-videos.*=${monday}`));
  const card = page.locator('app-sidebar-extras button');
  await expect(card).toBeVisible();
  // Five nights from Wednesday, May 13, lead to Monday, May 18, so the page must ask for the video
  // of that new week.
  await Promise.all([videoOf('2026-05-18'), passNight(page, 5)]);
  await expect(card).toHaveCount(0);
});

test('points that were earned on another device are there when their pages are seen again', async ({
  page,
  backend: { context },
  signIn,
}) => {
  // A completion is borrowed from a session already done on an earlier day, so the one written
  // below has the form that the backend expects.
  const done = [9, 10, 12].flatMap((day) => sessionsOn(context.store, day)).find(({ completion }) => completion);
  const open = sessionsOn(context.store, 13).find(({ type }) => type === 'bike');
  await signIn(MARTA);
  await page.goto(`${XP_PAGE}?minDate=2026-05-13&weeks=1`);
  const total = page.locator('app-xp-progress-mobile .total');
  await expect(total).toContainText(/\d/);
  const before = await total.innerText();
  // Written straight to the store, like a completion from another device. The page knows nothing
  // of it until it is seen again.
  context.store.put(sessions, { ...open!, completion: done!.completion });
  await seenAgain(page);
  await expect(total).not.toHaveText(before, { useInnerText: true });
});

for (const width of [390, 1400])
  test(`at ${width} px the home page moves on with the day, also when a coach has written overnight`, async ({
    page,
    backend,
    signIn,
  }) => {
    await signIn(MARTA);
    await page.setViewportSize({ width, height: 500 });
    // Registered before loading and awaited before the coach writes. The new note is then surely
    // not part of the first answer, and comes during the night.
    const notesRead = page.waitForResponse(/notification/);
    await page.goto(HOME);
    await expect(dateHeading(page)).toContainText('13');
    await notesRead;
    notify(backend.context, MARTA.id, {
      notificationType: 'SESSION_COACH_NOTE',
      referenceId: sessionsOn(backend.context.store, 12)[0]!.id,
      notificationData: {
        coachFullName: 'Daniel Okafor',
        sessionDate: '2026-05-12',
        sessionTitle: 'Run',
        note: 'Good',
      },
    });
    await page.evaluate(() => window.scrollTo(0, 100));
    await passNight(page);
    await expect(dateHeading(page)).toContainText('14');
    // The low window let the page scroll by 100 pixels. The new day has to start at the top again.
    expect(await page.evaluate(() => window.scrollY)).toBe(0);
  });

for (const [address, width] of [
  [WEEK_LIST, 390],
  [WEEK_PAGE, 1400],
] as const)
  test(`at ${width} px the weeks show what changed overnight, and the new week once it can be read`, async ({
    page,
    backend: { context },
    signIn,
  }) => {
    const content = page.getByRole('main');
    await signIn(MARTA);
    await page.setViewportSize({ width, height: 844 });
    await page.goto(address);
    await expect(content).toContainText(/May 14/i);
    // The narrow list needs this press before the changed session can be expected in it.
    if (width === 390) await button(page, 'Show all sessions').click();
    // Changed in the store during the night, while the weeks on the page still show the old title.
    context.store.put(sessions, { ...sessionsOn(context.store, 14)[0]!, title: 'Swim with Ines' });
    await passNight(page);
    await expect(content).toContainText('Swim with Ines');

    const schedule = /multi-week-schedule/;
    await page.route(schedule, (route) => route.abort());
    // One night has passed already, so four more lead from May 14 to May 18, the start of a new
    // week. The failed request for that date proves that the page has noticed it.
    await Promise.all([
      page.waitForEvent('requestfailed', (request) => /=2026-05-18/.test(request.url())),
      passNight(page, 4),
    ]);
    await page.unroute(schedule);
    // No further night passes here. Being seen again must be enough to fetch the week that is
    // still missing.
    await seenAgain(page);
    await expect(content).toContainText(/May 18/i);
    await expect(page.getByRole('dialog')).toHaveCount(0);
  });

test('what the coach has changed is on the page when it is seen again', async ({ page, backend, signIn }) => {
  const { store } = backend.context;
  const [session] = sessionsOn(store, 13);
  await moveDate(page, '2026-05-13T09:00');
  await signIn(MARTA);
  await page.goto(`${DAY_PAGE}?sessionId=${session!.id}`);
  await button(page, 'Athlete Notes').click();
  // The note is left unfinished and unsaved, so the page alone knows it.
  await page.getByRole('textbox', { name: 'Athlete Notes' }).fill('Half a');
  store.put(sessions, { ...session!, title: 'Swim with Ines' });
  await seenAgain(page);
  await expect(page.getByRole('heading', { name: 'Swim with Ines' })).toBeVisible();
  // The refresh may replace what comes from the backend, such as the title, but not the text that
  // is still being written.
  await expect(page.getByRole('textbox', { name: 'Athlete Notes' })).toHaveValue('Half a');
});
