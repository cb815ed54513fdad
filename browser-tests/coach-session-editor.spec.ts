/*
 * Drives the page as a coach who adds and edits sessions in an athlete's calendar, and compares
 * what the page shows with what the backend's store holds. The tests share that store with the
 * page, so they can read a result after a save, or write to it themselves to play a second person
 * who changes a session meanwhile. Small functions such as `added` and `swim` read the store anew
 * at each call, because an object fetched earlier could show an old state. Refused requests have
 * to be released with `unroute` before a retry can succeed.
 */
import type { Page } from '@playwright/test';
import { DANIEL, MARTA } from '../backend/account/people.ts';
import { type Session, sessions } from '../backend/schedule/sessions.ts';
import { revokeActingTokens } from '../backend/sign-in/tokens.ts';
import { DAY_PAGE } from './addresses.ts';
import { addBlankRun, choose, raise, startSession, stepper, wizard } from './coach-wizard.ts';
import { button, chooseInMenu, dialog, openSession, sessionHeading, sessionsOn } from './day-page.ts';
import { accessibilityFindings, expect, overflowsSideways, PHONE, refuseRequests, test } from './test.ts';

const press = (page: Page, name: string) => button(wizard(page), name).click();
const editor = (page: Page, name: string) => wizard(page).getByRole('textbox', { name });
const inline = (page: Page) => page.locator('app-coach-create-session');

/**
 * Waiting for the message first makes sure that the save is over before a test reads the store.
 * Once dismissed, an old message can't satisfy the next wait for the same words.
 */
async function dismiss(page: Page, result: string): Promise<void> {
  await expect(page.getByText(result)).toBeVisible();
  await button(page, 'DISMISS').click();
}

test('a coach builds a run from a stack, rewrites its cool-down, and raises its level', async ({
  page,
  backend,
  signIn,
}) => {
  const added = () => sessionsOn(backend.context.store, 14).filter(({ origin }) => origin === 'coach');
  await signIn(DANIEL, MARTA);
  await openSession(page, sessionsOn(backend.context.store, 14)[0]!);
  await chooseInMenu(page, 'Add Session');
  await startSession(page, 'Run Session', 'Korvid Session');
  await press(page, 'Next');
  await expect(wizard(page).locator('.is-wrong, .input.error')).toHaveCount(4);

  await wizard(page).getByRole('group', { name: 'ZONES' }).getByRole('button', { name: '4' }).click();
  // Starts to listen before the entry is chosen, without awaiting yet: the choice sends the
  // request, and a later listener could miss it.
  const asked = page.waitForRequest(/session-details/);
  await choose(page, 'Please Select Session', 'Threshold Repeats');
  expect((await asked).url()).toMatch(
    /\?memberId=1001&sessionDate=05\/14\/2026&phaseId=\d+&sessionType=RUN&sessionStack=R.Threshold&intensityLevel=0&plannedTime=0$/,
  );
  await expect(stepper(page, 'PLANNED TIME')).not.toHaveText('0:00');
  await press(page, 'Next');
  await expect(page.getByText('1 to 10 range')).toBeVisible();
  // Next was refused while the level stood at 0. Five clicks bring it to 5, and two bring the
  // warm-up impact to the 3 that is checked below.
  await raise(page, 'LEVEL', 5);
  await raise(page, 'WARMUP IMPACT', 2);
  expect(await accessibilityFindings(page)).toEqual([]);

  // The step to the texts asks for the details again. Without an answer there are no texts to
  // show, so creating must stay disabled until Try Again has fetched them.
  await refuseRequests(page, /session-details/);
  await press(page, 'Next');
  await button(dialog(page, /Oops/), 'Close').click();
  await expect(button(page, 'Create Session')).toBeDisabled();
  await page.unroute(/session-details/);
  await press(page, 'Try Again');
  await expect(editor(page, 'Warmup')).toContainText('Leg Swings');
  await editor(page, 'Cooldown').fill('Walk home, then Leg Swings');

  // The answer has HTTP status 200 and reports the error in its header object, so the page has to
  // read the body to notice the failure.
  await page.route(/korvidstackadd/, (route) => route.fulfill({ json: { header: { status: 'error' }, body: {} } }));
  await press(page, 'Create Session');
  await expect(page.getByText('Create Session Failed')).toBeVisible();
  await button(dialog(page, /Oops/), 'Close').click();
  await page.unroute(/korvidstackadd/);
  // Both clicks happen in one go inside the page, before the backend can have answered the first.
  // The one-element list below fails if they create two sessions.
  await button(page, 'Create Session').evaluate((it: HTMLElement) => [it.click(), it.click()]);
  await dismiss(page, 'Session created successfully');

  await expect(sessionHeading(page)).toHaveText('Threshold Repeats');
  const coolDown = page.locator('app-prescription > p').last();
  await expect(button(coolDown, 'Leg Swings')).toBeVisible();
  // The texts keep the drills that the coach has seen, not those of the higher warm-up impact.
  const warmUp = expect.stringMatching(/drills: \[LEG_SWINGS\]\.$/);
  // There is no main set here, and `toEqual` would fail if one were stored. The main set therefore
  // still follows the level below, from 1:10 min at 5 to 1 min at 7, while the two stored texts
  // stay.
  const texts = { warmUp, coolDown: '<p>Walk home, then [LEG_SWINGS]</p>' };
  expect(added()).toMatchObject([{ recipe: { level: 5, warmUpImpact: 3 } }]);
  expect(added()[0]!.texts).toEqual(texts);

  const mainSet = page.locator('app-prescription > p').nth(1);
  await expect(mainSet).toContainText('1:10 min easy');
  await chooseInMenu(page, 'Edit Session');
  await raise(page, 'LEVEL', 2);
  await press(page, 'Next');
  await expect(editor(page, 'Cooldown')).toHaveText('Walk home, then Leg Swings');
  await expect(editor(page, 'Mainset')).toContainText('1 min easy');
  await press(page, 'Save');
  await dismiss(page, 'Session updated successfully');
  await expect(mainSet).toContainText('1 min easy');
  expect(added()[0]!.texts).toEqual(texts);
});

test('a swim’s proposed texts are for the warm-up time that the coach has chosen', async ({
  page,
  backend,
  signIn,
}) => {
  const added = () => sessionsOn(backend.context.store, 15).find(({ origin }) => origin === 'coach');
  await signIn(DANIEL, MARTA);
  await openSession(page, sessionsOn(backend.context.store, 15)[0]!);
  await chooseInMenu(page, 'Add Session');
  await startSession(page, 'Swim Session', 'Korvid Session');
  await wizard(page).getByRole('group', { name: 'ZONES' }).getByRole('button', { name: '4' }).click();
  await choose(page, 'Please Select Session', 'Threshold Swim');
  await expect(stepper(page, 'WARMUP TIME')).toHaveText('0:10');
  await raise(page, 'LEVEL', 5);
  // One click on Less takes off five minutes, so 0:10 becomes 0:05 and then 0:00. Zero must be
  // accepted as a choice, not replaced by the proposed time.
  for (const left of ['0:05', '0:00']) {
    await button(stepper(page, 'WARMUP TIME'), 'Less').click();
    await expect(stepper(page, 'WARMUP TIME')).toHaveText(left);
  }
  await press(page, 'Next');
  // The main set shows that the proposed texts have arrived. Otherwise the check for an empty
  // warm-up could pass while they are still loading.
  await expect(editor(page, 'Mainset')).toContainText('100 m');
  await expect(editor(page, 'Warmup')).toHaveText('');
  await press(page, 'Create Session');
  await dismiss(page, 'Session created successfully');
  expect(added()).toMatchObject({ recipe: { warmUpMinutes: 0 } });

  await chooseInMenu(page, 'Edit Session');
  await raise(page, 'WARMUP TIME', 1);
  await press(page, 'Next');
  await expect(editor(page, 'Warmup')).toContainText('200 m easy');
  await press(page, 'Save');
  await dismiss(page, 'Session updated successfully');
  expect(added()).toMatchObject({ recipe: { warmUpMinutes: 5 } });
  // Proposed texts that the coach hasn't edited aren't stored, so they continue to follow the recipe.
  expect(added()!.texts).toBeUndefined();
});

test('a session is created although the access to the athlete has ended meanwhile', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const run = sessionsOn(context.store, 14)[0]!;
  await signIn(DANIEL, MARTA);
  await openSession(page, run);
  await chooseInMenu(page, 'Add Session');
  // The wizard is already open at this point. With the acting tokens revoked and `proxylogin`
  // refused, the page can't regain access to the athlete, so the save inside `addBlankRun` fails.
  revokeActingTokens(context.store, MARTA.id);
  await refuseRequests(page, /proxylogin/);
  await addBlankRun(page, 'Hills by the lake');
  const notice = dialog(page, /Oops/);
  await expect(notice).toContainText('Nothing has been saved yet. Leave this page open and try again.');
  await button(notice, 'Close').click();
  await page.unroute(/proxylogin/);
  await press(page, 'Create Session');
  await dismiss(page, 'Session created successfully');
  expect(sessionsOn(context.store, 14).map(({ title }) => title)).toContain('Hills by the lake');
});

test.describe('on a phone', () => {
  test.use(PHONE);

  test('a coach writes a swim from the carousel, going back loses nothing, and the athlete sees it all', async ({
    page,
    backend,
    signIn,
  }) => {
    await signIn(DANIEL, MARTA);
    await page.goto('/season-planner/training-phase/weekly-calendar/single-day?minDate=2026-05-18');
    await button(page, 'Add Session').first().click();
    await startSession(page, 'Swim Session', 'Blank Session');
    // Three clicks of five minutes make 0:15, the value expected when the session is edited later
    // and on the athlete's page.
    await raise(page, 'WARMUP TIME', 3);
    await stepper(page, 'PLANNED TIME').getByText('0:00').click();
    // Keyboard input goes to whatever has the focus, so the field that replaces the shown time
    // must have it first. The digits 45 then mean 0:45.
    await expect(stepper(page, 'PLANNED TIME').getByRole('textbox')).toBeFocused();
    await page.keyboard.type('45');
    await press(page, 'Next');
    await page.getByPlaceholder('Session Title').fill('Lake swim');
    await editor(page, 'Mainset').fill('Twice to the buoy');
    await press(page, 'Edit Session Details');
    await expect(stepper(page, 'PLANNED TIME')).toHaveText('0:45');
    await press(page, 'Next');
    await expect(editor(page, 'Mainset')).toHaveText('Twice to the buoy');
    expect(await overflowsSideways(page)).toBe(false);
    await press(page, 'Next');
    await editor(page, 'Session Notes').fill('Bring a wetsuit');
    await press(page, 'Edit Session Details');
    await press(page, 'Next');
    await press(page, 'Next');
    await press(page, 'Create Session');
    await dismiss(page, 'Session created successfully');
    await expect(page.getByText('Lake swim')).toBeVisible();

    await openSession(page, sessionsOn(backend.context.store, 18)[0]!);
    await chooseInMenu(page, 'Edit Session');
    await expect(stepper(page, 'WARMUP TIME')).toHaveText('0:15');
    await press(page, 'Next');
    await expect(page.getByPlaceholder('Session Title')).toHaveValue('Lake swim');
    await page.getByPlaceholder('Session Title').fill('Cold lake');
    await press(page, 'Next');
    await expect(editor(page, 'Session Notes')).toHaveText('Bring a wetsuit');
    await press(page, 'Save');
    await dismiss(page, 'Session updated successfully');
    await expect(sessionHeading(page)).toHaveText('Cold lake');

    // Signs in as the athlete, without a coach. The texts are awaited first, since a count of 0
    // inline editors would also hold on a page that hasn't loaded.
    await signIn(MARTA);
    await openSession(page, sessionsOn(backend.context.store, 18)[0]!);
    for (const text of ['15 min', 'Twice to the buoy', 'Bring a wetsuit'])
      await expect(page.getByRole('article')).toContainText(text);
    await expect(inline(page)).toHaveCount(0);
  });
});

test('two coaches write into one swim, its words outlast a new length, and another session in its place is spared', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const swim = () => sessionsOn(context.store, 15).find(({ type }) => type === 'swim')!;
  // Plays another coach by writing to the store past the page. It starts from the swim's present
  // state, so earlier saves are kept, while each given field is replaced whole.
  const changeElsewhere = (changes: Partial<Session>) => context.store.put(sessions, { ...swim(), ...changes });
  const mainSet = page.locator('app-prescription > p').nth(1);
  await signIn(DANIEL, MARTA);
  await openSession(page, swim());

  await chooseInMenu(page, 'Edit Session');
  await press(page, 'Next');
  await editor(page, 'Mainset').press('ControlOrMeta+End');
  await page.keyboard.type('\nBreathe to the left');
  // Comes after the wizard has loaded its texts. Saving the main set must not write the wizard's
  // older warm-up over this one, and the alignment has to survive too.
  changeElsewhere({ texts: { warmUp: '<p class="ql-align-center">Bands first</p>' } });
  await press(page, 'Save');
  await dismiss(page, 'Session updated successfully');
  await expect(page.getByText('Bands first')).toHaveCSS('text-align', 'center');
  await expect(mainSet).toContainText('Breathe to the left');

  await chooseInMenu(page, 'Edit Session');
  // The main set was saved at a length of 0:55, so a longer plan makes a note of the old length
  // appear there. The warm-up that was written elsewhere gets none.
  await raise(page, 'PLANNED TIME', 4);
  await press(page, 'Next');
  await expect(editor(page, 'Mainset')).toHaveAccessibleDescription('Written for a session of 0:55');
  await expect(editor(page, 'Warmup')).toHaveAccessibleDescription('');
  await press(page, 'Save');
  await dismiss(page, 'Session updated successfully');
  await expect(page.getByText('Written for a session of 55m')).toHaveCount(1);

  await chooseInMenu(page, 'Edit Session');
  await press(page, 'Next');
  await editor(page, 'Warmup').fill('Easy');
  // Another stack makes this a different session, even though its id stays the same. The copy is
  // taken before saving, so that the final comparison proves the refused save changed nothing.
  changeElsewhere({ recipe: { ...swim().recipe!, stackId: 'S.Threshold' } });
  const replaced = swim();
  await press(page, 'Save');
  await expect(dialog(page, /Oops/)).toContainText('This session was replaced by another one in the meantime');
  expect(swim()).toEqual(replaced);
});

test('the inline editor saves a typed time at once, and keeps a draft to its own session', async ({
  page,
  backend,
  signIn,
}) => {
  const run = () => sessionsOn(backend.context.store, 14)[0]!;
  const type = async (digits: string) => {
    await stepper(page, 'PLANNED')
      .getByText(/\d:\d\d/)
      .click();
    await expect(stepper(page, 'PLANNED').getByRole('textbox')).toBeFocused();
    await page.keyboard.type(digits);
  };
  const planned = run().plannedSeconds;
  await signIn(DANIEL, MARTA);
  await openSession(page, run());

  await type('5');
  await button(inline(page), 'Save').click();
  await expect(stepper(page, 'PLANNED')).toHaveClass(/error/);
  await expect(page.getByText('The minimum length of the session is 10 minutes')).toBeVisible();
  await button(page, 'Next day').click();
  // Waiting for another heading makes sure that the next check looks at the other session, where
  // the draft of 0:05 must not appear.
  await expect(sessionHeading(page)).not.toHaveText(run().title);
  await expect(stepper(page, 'PLANNED')).not.toHaveText('0:05');
  await button(page, 'Previous day').click();
  await expect(sessionHeading(page)).toHaveText(run().title);
  expect(run().plannedSeconds).toBe(planned);

  // The last two digits are minutes, so 130 is 1:30, or 90 × 60 = 5400 seconds in the request
  // below. The typed time must survive the refusal, as the second Save sends it without new input.
  await type('130');
  await refuseRequests(page, /partialUpdate/);
  // Clicks without moving the focus, as on a phone, where it stays in the field.
  await button(inline(page), 'Save').dispatchEvent('click');
  await button(dialog(page, 'Error'), 'Dismiss').click();
  await page.unroute(/partialUpdate/);
  const sent = page.waitForRequest(/partialUpdate/);
  await button(inline(page), 'Save').click();
  expect((await sent).postDataJSON()).toEqual({
    ...{ plannedTotal: 5400, warmUpImpact: run().recipe!.warmUpImpact, sessionLevel: run().recipe!.level },
    ...{ isCoachAdjusted: true, athleteId: MARTA.id, sessionId: String(run().id), latitude: null, longitude: null },
  });
  await expect(page.locator('app-session-title')).toContainText('1h 30m');

  await chooseInMenu(page, 'Restore Sessions');
  await button(page, 'Confirm').click();
  await expect.poll(() => run().plannedSeconds).toBe(planned);
});

test('the wizard stays open for what is written during a save', async ({ page, backend: { context }, signIn }) => {
  const swim = () => sessionsOn(context.store, 15).find(({ type }) => type === 'swim')!;
  await signIn(DANIEL, MARTA);
  await openSession(page, swim());
  await chooseInMenu(page, 'Edit Session');
  await press(page, 'Next');
  const before = await editor(page, 'Cooldown').innerText();
  await editor(page, 'Cooldown').fill('Ten easy lengths');

  // Holds back the first save until `answer` is called, so that the edits below fall between
  // request and answer. With `times: 1` the second save passes unhindered.
  const { promise: held, resolve: answer } = Promise.withResolvers<void>();
  await page.route(/partialUpdate/, (route) => held.then(() => route.continue()), { times: 1 });
  await press(page, 'Save');
  await editor(page, 'Cooldown').fill(before);
  await editor(page, 'Warmup').fill('Bands first');
  answer();
  await expect.poll(() => swim().texts?.coolDown).toContain('Ten easy lengths');
  // The first save stored what was written when it was sent. The wizard must stay open with Save
  // ready, because both editors have changed since.
  await expect(button(wizard(page), 'Save')).toBeEnabled();
  await expect(button(wizard(page), 'Save')).not.toHaveAttribute('aria-busy');
  await press(page, 'Save');
  await dismiss(page, 'Session updated successfully');
  await expect(wizard(page)).toHaveCount(0);
  expect(swim().texts?.warmUp).toBe('<p>Bands first</p>');
  // The cool-down reads as it did when the wizard opened, but differs from what the first save
  // stored. The second save must send it all the same, or the store would keep the passing text.
  expect(swim().texts?.coolDown).not.toContain('Ten easy lengths');
});

test('a time that a coach has not saved gives way once the session is completed', async ({
  page,
  backend: { context },
  signIn,
}) => {
  const ride = sessionsOn(context.store, 13).find(({ type }) => type === 'bike')!;
  await signIn(DANIEL, MARTA);
  await openSession(page, ride);
  const planned = stepper(page, 'PLANNED');
  const stored = (await planned.innerText()).match(/\d:\d\d/)![0];
  await button(planned, 'More').click();
  await expect(planned).not.toContainText(stored);
  const done = sessionsOn(context.store, 12)[0]!;
  // Borrows the completion of a session from the day before to complete this one behind the page's
  // back. The save is then refused, and the page must show the stored time as plain text instead
  // of the draft.
  context.store.put(sessions, { ...ride, completion: done.completion });
  await button(inline(page), 'Save').click();
  await button(dialog(page, 'Error'), 'Dismiss').click();
  await expect(planned).toHaveCount(0);
  await expect(inline(page)).toContainText(`PLANNED${stored}`);
});

test('a completed session shows its values alone, a test keeps its length, and a race has no editor', async ({
  page,
  backend,
  signIn,
}) => {
  await signIn(DANIEL, MARTA);
  await openSession(page, sessionsOn(backend.context.store, 12)[0]!);
  await expect(inline(page)).toContainText('LEVEL');
  await expect(inline(page).locator('button:enabled')).toHaveCount(0);

  const { store } = backend.context;
  // `put` returns the stored session, which is opened directly. With this title and origin it
  // counts as a test, whose level can be changed but not its length.
  await openSession(
    page,
    store.put(sessions, { ...sessionsOn(store, 14)[0]!, origin: 'athlete', title: '5K Time Trial' }),
  );
  await expect(stepper(page, 'LEVEL')).toBeVisible();
  await expect(stepper(page, 'PLANNED')).toHaveCount(0);
  await chooseInMenu(page, 'Edit Session');
  // Searches in the wizard, as the inline editor on the page has a group named LEVEL too.
  await expect(wizard(page).getByRole('group', { name: 'LEVEL' })).toBeVisible();
  await expect(stepper(page, 'PLANNED TIME')).toHaveCount(0);

  await page.goto(`${DAY_PAGE}?day=2026-05-31`);
  await expect(sessionHeading(page)).toHaveText('Freiburg Park 10K');
  await button(page, 'Session menu').click();
  // Seeing Delete Session proves that the menu is open; a closed menu would hide Edit Session as
  // well.
  await expect(button(page, 'Delete Session')).toBeVisible();
  await expect(button(page, 'Edit Session')).toBeHidden();
  await expect(inline(page)).toHaveCount(0);
});
