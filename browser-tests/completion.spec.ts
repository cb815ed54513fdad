/*
 * Checks how a member records by hand what became of a session, corrects or removes that record,
 * and enters daily metrics. A typical test takes a session through `stored`, opens its form with
 * `openDialog`, fills the fields and reads the store through the function that `stored` returned.
 * Requests are refused, aborted or robbed of their answers to see that input is kept and that the
 * page tells the truth about what was stored. After a refusal, `dismissRefusal` has to run before
 * the next attempt can get through.
 */
import type { Page } from '@playwright/test';
import { MARTA, type Person, TOM } from '../backend/account/people.ts';
import { readings } from '../backend/metrics/metrics.ts';
import { type Session, sessions, sessionsBetween } from '../backend/schedule/sessions.ts';
import type { Backend } from '../backend/server.ts';
import { accessibilityFindings, expect, loseAnswers, PHONE, refuseRequests, test } from './test.ts';

const TODAY = '2026-05-13';
const DAY_PAGE = '/season-planner/training-phase/weekly-summary/daily-workout';

/** Finds a member's session and applies `changes`. The returned function reads its present state from the store. */
function stored(
  { context: { store } }: Backend,
  member: Person,
  day: string,
  type: string,
  changes?: Partial<Session>,
) {
  // Takes the first session of that type, and fails on a day without one. The returned function
  // looks it up by id, so it still finds a session whose `day` was changed.
  const found = sessionsBetween(store, member.id, day, day).find((session) => session.type === type)!;
  store.put(sessions, { ...found, ...changes });
  return () => store.get(sessions, found.id)!;
}

async function openDialog(page: Page, session?: Session) {
  // Without a session, the dialog opens for the one that is shown.
  if (session) await page.goto(`${DAY_PAGE}?sessionId=${session.id}`);
  await page.getByRole('button', { name: 'Session menu' }).click();
  await page.getByRole('button', { name: /Manually Complete|Edit Session Details/ }).click();
  const dialog = page.getByRole('dialog', { name: /Manually Complete|Update Session Details/ });
  // Locators are resolved at each use, so a test can keep these after the dialog was closed and
  // opened again.
  const button = (name: string) => dialog.getByRole('button', { name, exact: true });
  return { dialog, button, field: (name: string) => dialog.getByLabel(name, { exact: true }) };
}

async function dismissRefusal(page: Page) {
  await expect(page.getByText('Not possible today.')).toBeVisible();
  await page.getByRole('button', { name: /Dismiss|Try Again/i }).click();
  // Lifts the blocked routes, so that the next press reaches the backend.
  await page.unrouteAll();
}

for (const [size, device] of Object.entries({ desktop: {}, phone: PHONE })) {
  test.describe(size, () => {
    test.use(device);

    test('a session is completed by hand, and a refusal keeps what was entered', async ({ page, backend, signIn }) => {
      const ride = stored(backend, MARTA, TODAY, 'bike');
      await signIn(MARTA);
      const { dialog, button, field } = await openDialog(page, ride());
      await expect(dialog.getByRole('heading', { name: 'Manually Complete' })).toBeVisible();
      await button('Manually Complete').click();
      await expect(field('Warm Up')).toHaveAccessibleDescription('This field is required');
      await expect(field('Duration')).toHaveValue('01:30:00');
      await expect(field('Location')).toHaveAttribute('placeholder', /Freiburg/);

      await field('Start Time').fill('06:05');
      await field('Duration').click();
      // The digits fill the field from the right: 11530 is 01:15:30, or 3600 + 900 + 30 = 4530
      // seconds in the store.
      await page.keyboard.type('11530');
      await field('Temperature').fill('50');
      await field('Temperature').press('Enter');
      await expect(page.getByRole('alert').getByText('between -29°C ~ 49°C')).toBeVisible();
      await field('Temperature').fill('-4');
      await field('Humidity').fill('55');
      await field('Elevation').clear();
      // Typed key by key, dot included. The later `closeTo(300, 0)` allows a difference below 0.5,
      // so a stored 300.5 would not pass.
      await field('Elevation').pressSequentially('300.5');
      await field('Location').fill('Bould');
      await page.getByRole('option', { name: 'Boulder CO' }).click();
      await expect(field('Location')).toHaveValue('Boulder, CO');
      await field('Bike').selectOption('Time trial bike');
      await field('Indoor').check();
      await button('ILLNESS').click();
      await button('WEATHER').click();

      await button('Manually Complete').click();
      await expect(field('Warm Up')).toBeFocused();
      await expect(field('Main Set')).toHaveAccessibleDescription('This field is required');
      expect(await accessibilityFindings(page)).toEqual([]);
      await field('Warm Up').selectOption('Completed Modified');
      await field('Main Set').selectOption('90% of Intensity');

      await refuseRequests(page, /partialUpdate/);
      await button('Manually Complete').click();
      await dismissRefusal(page);
      expect(ride().completion).toBeUndefined();

      // Without this check, a message left by the refused attempt could pass for the success of
      // the next one.
      await expect(page.getByText('Session completed')).toHaveCount(0);
      await button('Manually Complete').click();
      await expect(dialog).toBeHidden();
      await expect(page.getByText('Session completed')).toBeAttached();
      // The start was entered as 06:05 and is expected as 18:05, so the typed digits alone don't
      // decide the half of the day. `toMatchObject` leaves other fields, such as the score, out of
      // the comparison.
      expect(ride()).toMatchObject({
        startMinute: 18 * 60 + 5,
        completion: { seconds: 4530, byHand: { warmUp: 2, mainSet: 4 } },
        weather: { celsius: expect.closeTo(-4), humidity: 55, elevationMeters: expect.closeTo(300, 0) },
        location: 'Boulder, CO',
        position: { latitude: expect.closeTo(40, 0), longitude: expect.closeTo(-105.3, 0) },
        indoor: true,
        bikeId: expect.any(Number),
        interference: [7, 1],
      });

      await openDialog(page);
      await expect(field('Temperature')).toHaveValue('-4');
      await expect(field('Bike').locator(':checked')).toHaveText('Time trial bike');
      // The form lists the pressed buttons in its own order, not in that of the clicks, which was
      // ILLNESS before WEATHER.
      await expect(dialog.getByRole('button', { pressed: true })).toHaveText(['WEATHER', 'ILLNESS']);
    });
  });
}

test('a session that scored nothing takes the week’s score down at once', async ({ page, backend, signIn }) => {
  const ride = stored(backend, MARTA, TODAY, 'bike');
  await signIn(MARTA);
  const { button, field } = await openDialog(page, ride());
  const score = page.locator('app-tavrin-score .figure');
  await expect(score).toHaveText('98');
  await field('Duration').fill('00:00:20');
  await field('Warm Up').selectOption('Skipped it');
  await field('Main Set').selectOption('Did Different Session');
  await button('Manually Complete').click();
  await expect(score).toHaveText('55');
  expect(ride().completion?.score).toBe(0);

  // A copy on a past day of the same week counts as missed.
  await page.getByRole('button', { name: 'Session menu' }).click();
  // The first Copy Session is the entry in the menu, the date picks the day, and the second
  // confirms. Each click searches the last dialog on the page, as one dialog may lie on top of
  // another.
  for (const name of ['Copy Session', 'May 11, 2026', 'Copy Session'])
    await page.getByRole('dialog').last().getByRole('button', { name }).click();
  await expect(score).toHaveText('38');
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('an edit leaves alone what was not touched, and a completion can be removed', async ({
    page,
    backend,
    signIn,
  }) => {
    const kept = { location: 'Basel, BS', position: { latitude: 47.5, longitude: 7.6 }, interference: [2] };
    // 25 hours, or 90000 seconds, is longer than a day and must come through an edit of other
    // fields unchanged.
    const completion = { ...stored(backend, MARTA, '2026-05-02', 'bike')().completion!, seconds: 25 * 3600 };
    const ride = stored(backend, MARTA, '2026-05-02', 'bike', { ...kept, completion, indoor: false });
    await signIn(MARTA);
    const { dialog, button, field } = await openDialog(page, ride());
    await field('Indoor').check();
    // Closing throws the tick away, so Indoor must be unticked when the form opens again.
    await button('Close').click();

    // With this request refused, the form offers Try Again, yet it must still save the main set
    // and leave the untouched values alone.
    await refuseRequests(page, /trainingsession_inference/);
    await page.getByRole('button', { name: 'Edit Session Details' }).click();
    await expect(dialog.getByRole('button', { name: 'Try Again' })).toBeVisible();
    await expect(field('Indoor')).not.toBeChecked();
    await expect(field('Location')).toHaveAttribute('placeholder', 'Basel, BS');
    await field('Main Set').selectOption('Did Different Session');
    await button('Update Session Details').click();
    await expect(dialog).toBeHidden();
    expect(ride()).toMatchObject({
      ...kept,
      indoor: false,
      completion: { seconds: 25 * 3600, byHand: { mainSet: 14 } },
    });

    await page.unrouteAll();
    await openDialog(page);
    await expect(button('MECHANICAL')).toHaveAttribute('aria-pressed', 'true');
    // The session changes in the store while the form is open with MECHANICAL pressed. The member
    // touches the warm-up alone, so the request must carry the newer `[7]` instead of the `[2]`
    // that the form was opened with.
    backend.context.store.put(sessions, {
      ...ride(),
      interference: [7],
      weather: { ...ride().weather!, humidity: 20 },
    });
    await field('Warm Up').selectOption('Completed Modified');
    const update = page.waitForRequest(/partialUpdate/);
    await button('Update Session Details').click();
    await expect(dialog).toBeHidden();
    expect((await update).postDataJSON()).toMatchObject({ interference: [7] });
    expect(ride()).toMatchObject({ interference: [7], weather: { humidity: 20 } });

    await openDialog(page);
    await expect(page.getByText('Session completed')).toHaveCount(0);
    await button('Remove Completion Data').click();
    await expect(dialog).toBeHidden();
    await expect(page.getByText('Completion removed')).toBeAttached();
    expect(ride().completion).toBeUndefined();
    await openDialog(page);
    await expect(field('Main Set')).toHaveValue('');
  });

  test('a completion that was removed elsewhere is stored anew, as the form shows it', async ({
    page,
    backend,
    signIn,
  }) => {
    const shown = { interference: [2], location: 'Basel, BS' };
    const ride = stored(backend, MARTA, '2026-05-02', 'bike', shown);
    const { completion, startMinute } = ride();
    await signIn(MARTA);
    const { dialog, button, field } = await openDialog(page, ride());
    // Waits until the form holds the old values, because the store is about to lose them.
    await expect(button('MECHANICAL')).toHaveAttribute('aria-pressed', 'true');
    await field('Main Set').selectOption('70% of Intensity');
    const removed = { completion: undefined, interference: [], location: 'HOME', startMinute: 300 };
    backend.context.store.put(sessions, { ...ride(), ...removed });
    // The completion that the form was opened for is gone. Storing the main set alone would lose
    // the rest, so duration, start, location and interference are expected again as the form
    // showed them, with `mainSet` now 6.
    await button('Update Session Details').click();
    await expect(dialog).toBeHidden();
    const { seconds, byHand } = completion!;
    expect(ride()).toMatchObject({
      ...shown,
      startMinute,
      completion: { seconds, byHand: { ...byHand, mainSet: 6 } },
    });
  });

  test.describe('with a position', () => {
    test.use({ geolocation: { latitude: 40.01, longitude: -105.27 }, permissions: ['geolocation'] });

    test('a member with standard units completes a session where he is', async ({ page, backend, signIn }) => {
      // `CURRENT` stands for the place of the device, which the form turns into a name from the
      // position given above.
      const ride = stored(backend, TOM, TODAY, 'bike', { location: 'CURRENT' });
      await signIn(TOM);
      const { dialog, button, field } = await openDialog(page, ride());
      await expect(field('Location')).toHaveValue('Boulder, CO');
      await expect(dialog.getByText('ft', { exact: true })).toBeVisible();
      await field('Warm Up').selectOption('Completed as Written');
      await field('Main Set').selectOption('100% of Intensity');
      // The entries are converted for the store: (95 − 32) × 5 / 9 = 35 °C, and 5280 ft × 0.3048
      // is about 1609 m.
      await field('Temperature').fill('95');
      await field('Elevation').fill('5280');
      await button('Manually Complete').tap();
      await expect(dialog).toBeHidden();
      expect(ride()).toMatchObject({
        location: 'Boulder, CO',
        weather: { celsius: expect.closeTo(35), elevationMeters: expect.closeTo(1609, 0) },
      });
    });
  });
});

test('the weather of a session from a file is corrected, and a refusal is told', async ({ page, backend, signIn }) => {
  const run = stored(backend, MARTA, '2026-05-12', 'run');
  const before = run();
  await signIn(MARTA);
  const { dialog, button, field } = await openDialog(page, before);
  // Start and duration come from the recording, so the form doesn't let them be changed, nor the
  // completion be removed.
  await expect(field('Start Time')).toBeDisabled();
  await expect(field('Duration')).toBeDisabled();
  await expect(field('Main Set')).toBeHidden();
  await expect(button('Remove Completion Data')).toBeHidden();

  await field('Temperature').fill('38');
  // The corrected weather of a recorded session goes through this request. A refusal must leave
  // the session equal to its earlier state, and the form must keep 38 for the second press.
  await refuseRequests(page, /re-process/);
  await button('Update Session Details').click();
  await dismissRefusal(page);
  expect(run()).toEqual(before);

  await button('Update Session Details').click();
  await expect(dialog).toBeHidden();
  const { seconds, recorded } = before.completion!;
  expect(run()).toMatchObject({
    weather: { celsius: 38 },
    startMinute: before.startMinute,
    completion: { seconds, recorded: { fileIds: recorded!.fileIds } },
  });
  await page.getByRole('button', { name: 'Session menu' }).click();
  await expect(page.getByLabel('Temperature')).toHaveValue('38');
  await expect(page.getByLabel('Temperature')).toBeDisabled();
});

test('weather that was stored before the rest was refused shows on the page', async ({ page, backend, signIn }) => {
  await signIn(MARTA);
  const { button, field } = await openDialog(page, stored(backend, MARTA, '2026-05-12', 'run')());
  await field('Temperature').fill('38');
  // The weather has its own request, which still succeeds here, while the one for the rest is
  // refused.
  await refuseRequests(page, /partialUpdate/);
  await button('Update Session Details').click();
  await dismissRefusal(page);
  await button('Close').click();

  // Waits for the dialog to go, so that the label below finds the field on the page and not the
  // one in the form.
  await expect(button('Close')).toBeHidden();
  await expect(page.getByLabel('Temperature')).toHaveValue('38');
});

test('a lost answer leaves only what was not stored in doubt', async ({ page, backend, signIn }) => {
  const run = stored(backend, MARTA, '2026-05-14', 'run', { day: TODAY });
  await signIn(MARTA);
  const { dialog, button, field } = await openDialog(page, run());
  await field('Warm Up').selectOption('Completed as Written');
  // With less than 100 points, no bonus pop-up covers the page.
  await field('Main Set').selectOption('50% of Intensity');
  // 11 °C are 51.8 °F, which must not be rounded.
  await field('Temperature').fill('11');
  // An aborted request gives the page no answer at all, so it can't tell whether anything was
  // stored and has to say so.
  await page.route(/partialUpdate/, (route) => route.abort());
  await button('Manually Complete').click();
  await expect(page.getByText("we don't know whether this was saved")).toBeVisible();
  await page.getByRole('button', { name: 'Try Again' }).click();
  await page.unrouteAll();

  // The requests now take effect, as the store shows below, but their answers get lost, and the
  // dialog has to close nevertheless. The routes stay for the rest of the test, so the removal and
  // the update of the recorded run meet the same loss.
  await loseAnswers(page, /partialUpdate|re-process/);
  await button('Manually Complete').click();
  await expect(dialog).toBeHidden();
  // Rounded to 52 °F, the value would come back as 11.11 °C and miss `closeTo(11)`, which allows
  // less than 0.005.
  expect(run()).toMatchObject({ completion: { byHand: { mainSet: 8 } }, weather: { celsius: expect.closeTo(11) } });
  await openDialog(page);
  await button('Remove Completion Data').click();
  await expect(dialog).toBeHidden();

  const fromFile = stored(backend, MARTA, '2026-05-12', 'run');
  await openDialog(page, fromFile());
  await field('Temperature').fill('31');
  await button('MECHANICAL').click();
  await button('Update Session Details').click();
  await expect(dialog).toBeHidden();
  expect(fromFile()).toMatchObject({ weather: { celsius: 31 }, interference: [2] });
});

test('daily metrics: cancelled input is gone, refused input stays, saved input shows', async ({
  page,
  backend,
  signIn,
}) => {
  const entered = () => backend.context.store.get(readings, `${MARTA.id}/${TODAY}`)?.entered;
  await signIn(MARTA);
  await page.goto(DAY_PAGE);
  await page.getByRole('button', { name: /all metrics/i }).click();
  const dialog = page.getByRole('dialog', { name: 'Update Your Metrics' });
  const list = (name: string) => dialog.getByRole('combobox', { name });

  await page.getByRole('button', { name: /Soreness/ }).click();
  await list('Soreness').selectOption('Severe');
  await expect(dialog.getByRole('radio', { name: 'Sleep Hours' })).toBeDisabled();
  expect(await accessibilityFindings(page)).toEqual([]);
  await dialog.getByRole('button', { name: 'Close' }).click();

  await page.getByRole('button', { name: /Fatigue/ }).click();
  await list('Fatigue').selectOption('High');
  await dialog.getByRole('radio', { name: 'Soreness' }).check();
  // Severe was chosen before Close, so the list must be empty again.
  await expect(list('Soreness')).toHaveValue('');

  await refuseRequests(page, /savemetricsvalues/);
  await dialog.getByRole('button', { name: 'Submit' }).click();
  await dismissRefusal(page);
  // The reading exists but holds no entry; the refused Fatigue must not be in it.
  expect(entered()).toEqual({});

  await dialog.getByRole('button', { name: 'Submit' }).click();
  await expect(dialog).toBeHidden();
  await expect(page.getByRole('definition').filter({ hasText: 'High' })).toBeVisible();
  // Fatigue is the sole entry, although Soreness was opened as well, because nothing was chosen
  // there after the cancelled attempt.
  expect(entered()).toEqual({ 5: '4' });
});
