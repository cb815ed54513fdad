import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Subject, throwError } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AuthService } from '#core/session/auth.service';
import { answer, refusal, setUp } from '#core/testing';
import { ToastService } from '#core/toast/toast.service';
import { aCompletedSession, aDay, aRace, aSession } from '../testing';
import { ScheduleActions } from './schedule-actions';

const run = aSession({ sessionId: '1', sessionZoneLabel: 'Run' });
const ride = aSession({ sessionId: '2', sessionZoneLabel: 'Ride', sessionType: 'bike' });
const recorded = aCompletedSession({ sessionId: '3', sessionZoneLabel: 'Swim' });

let actions: ScheduleActions;
let http: ReturnType<typeof setUp>['http'];
const reload = vi.fn();

beforeEach(() => {
  const test = setUp();
  test.signInAthlete();
  http = test.http;
  actions = TestBed.inject(ScheduleActions);
  reload.mockReset();
});

const sent = (ending: string) => http.match(({ url }) => url.endsWith(ending));

/** Returns the requests that copy, after answering those that read a day. */
function copies() {
  for (const read of sent('/dayDetails')) read.flush(answer(aDay()));
  return sent('/copy');
}

/** Returns the title and the lines of every open dialog. */
async function dialogs(): Promise<string[][]> {
  await new Promise((resolve) => setTimeout(resolve));
  TestBed.inject(ApplicationRef).tick();
  return [...document.querySelectorAll('app-confirmation-modal')].map((dialog) => [
    dialog.querySelector('h2')!.textContent,
    ...[...(dialog.querySelector('p')?.childNodes ?? [])].flatMap((node) => node.textContent || []),
  ]);
}

const press = (label: string) =>
  [...document.querySelectorAll('button')].find((button) => button.textContent.trim() === label)!.click();

it('keeps the progress dialog until the reload has ended, then tells the result', async () => {
  const loaded = new Subject<void>();
  const outcome = actions.move(aDay(), '2026-06-02', { reload: () => loaded });
  const [move] = sent('/move');
  expect(move!.request.body.body).toEqual({
    athleteId: 12,
    fromDate: '05/13/2026',
    toDate: '6/2/2026',
    moveType: 'day',
    fromSessionId: '',
    phaseId: 7,
  });
  move!.flush(answer({}));
  expect((await dialogs())[0]![0]).toBe('Moving Session(s)');

  loaded.next();
  expect(await outcome).toEqual({ ok: true, failed: [] });
  expect(await dialogs()).toEqual([['Move Complete']]);
});

it('waits for the reload only so long, and then says if it fails', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
  const loaded = new Subject<void>();
  const outcome = actions.move([run], '2026-06-02', { reload: () => loaded, report: 'none' });
  sent('/move')[0]!.flush(answer({}));
  await vi.advanceTimersByTimeAsync(3000);
  expect((await outcome).ok).toBe(true);
  loaded.error(new Error());
  await vi.advanceTimersByTimeAsync(0);
  vi.useRealTimers();
  expect(TestBed.inject(ToastService).shown()?.text).toContain('Your change was saved');
});

it('tells nothing to whoever is there after its member', async () => {
  const outcome = actions.move([run], '2026-06-02');
  const [move] = sent('/move');
  TestBed.inject(AuthService).forgetMember();
  move!.flush(refusal('No.'));
  expect((await outcome).ok).toBe(false);
  expect(await dialogs()).toEqual([]);
});

it('can tell the result in a toast', async () => {
  void actions.copy([run], '2026-06-02', { report: 'toast' });
  copies()[0]!.flush(answer({}));
  expect(await dialogs()).toEqual([]);
  expect(TestBed.inject(ToastService).shown()?.text).toBe('Copy Complete');
});

it.each([
  ['a refusal with a good status', refusal('<b>Too late</b>'), 200, '<b>Too late</b>'],
  ['a failed request', refusal('No'), 400, 'No'],
  ['a failure without a message', 'Server error', 500, 'Something went wrong while moving session'],
  ['the word of a proxy', 'Bad gateway', 502, expect.stringContaining("don't know whether this was saved")],
  ['an empty answer', null, 200, 'Something went wrong while moving session'],
])('shows %s as an error over the schedule as it is now', async (_, body, status, message) => {
  const outcome = actions.move([run], '2026-06-02', { reload, errorText: 'error.movingErrorMessage' });
  sent('/move')[0]!.flush(body, { status, statusText: 'Status' });

  expect(await outcome).toMatchObject({ ok: false, failed: [run] });
  expect(await dialogs()).toEqual([['Error', message]]);
  expect(reload).toHaveBeenCalledOnce();
});

it('names the sessions that failed, and reloads for the others', async () => {
  const outcome = actions.copy([run, ride], '2026-06-02', { reload });
  const [first, second] = copies();
  expect(first!.request.body.body).toMatchObject({ fromSessionId: 1, phaseId: '', copyType: 'session' });
  second!.flush(refusal('The day is full.'));
  first!.flush(answer({}));

  expect(await outcome).toEqual({ ok: false, failed: [ride] });
  expect(await dialogs()).toEqual([['Error', 'Run: Copy Complete', 'Ride: The day is full.']]);
  expect(reload).toHaveBeenCalledOnce();
});

it('does not call a change failed when only the reload was', async () => {
  const outcome = actions.copy([run], '2026-06-02', { reload: () => throwError(() => new Error()) });
  copies()[0]!.flush(answer({}));
  expect((await outcome).ok).toBe(true);
  expect(await dialogs()).toEqual([['Error', expect.stringContaining('Your change was saved'), expect.any(String)]]);
});

describe('delete', () => {
  it('only unlinks a session with files, and says that', async () => {
    void actions.delete([recorded]);
    sent('/unlinkFiles')[0]!.flush(answer({}));
    expect(await dialogs()).toEqual([['Unlink Complete']]);
    http.verify();
  });

  it('deletes the others in one request', async () => {
    void actions.delete([run, recorded, ride]);
    const deletes = sent('/delete');
    expect(deletes.map(({ request }) => request.body.body)).toEqual([
      [1, 2].map((fromSessionId) => ({ fromSessionId, deleteType: 'session', fromDate: run.date, athleteId: 12 })),
    ]);
    deletes[0]!.flush(answer([{}, {}]));
    sent('/unlinkFiles')[0]!.flush(answer({}));
    expect(await dialogs()).toEqual([
      ['Schedule Updated', 'Run: Delete Complete', 'Swim: Unlink Complete', 'Ride: Delete Complete'],
    ]);
  });

  it('takes a race out of the season, and asks by its name before', async () => {
    const race = aRace();
    const asked = actions.confirmDelete([race]);
    expect(await actions.confirmDelete([race])).toBeUndefined();
    sent('/dayDetails')[0]!.flush(answer(aDay({ sessions: [race] })));
    expect((await dialogs())[0]![1]).toBe('Are you sure you want to delete City 10K? A race cannot be restored.');
    press('Confirm');
    const outcome = actions.delete((await asked)!);
    const [deletion] = sent('/vantrix/races/31');
    expect(deletion!.request.method).toBe('DELETE');
    deletion!.flush(answer({}));
    expect((await outcome).ok).toBe(true);
    http.verify();
  });

  it('finds a refused item inside a successful answer', async () => {
    const outcome = actions.delete([run, ride], { reload });
    sent('/delete')[0]!.flush(answer([{}, { errorCode: 403, msg: 'Ask your coach.' }]));
    expect((await outcome).failed).toEqual([ride]);
    expect(await dialogs()).toEqual([['Error', 'Run: Delete Complete', 'Ride: Ask your coach.']]);
  });
});

describe('upload', () => {
  const metaDataOf = (form: FormData) => JSON.parse(form.get('uploadMetaData') as string).body;

  async function firstPass(body: object, accessToken?: string) {
    const outcome = actions.upload(ride, new File(['x'], 'ride.fit'), { reload });
    const [first] = sent('/receive');
    expect(metaDataOf(first!.request.body)).toEqual({
      userType: 'athelete',
      userId: 12,
      sessionId: 2,
      sessionType: 'bike',
    });
    first!.flush({ header: { status: 'success', accessToken }, body });
    return { outcome, shown: await dialogs() };
  }

  it.each([
    [{ sessionType: 'bike', sessionTypeInFile: 'BIKE' }, undefined],
    [{ sessionType: 'bike', sessionTypeInFile: 'run' }, 'newToken'],
  ])('approves %j (%s) at once', async (body, marker) => {
    await firstPass(body, marker);
    expect(reload).not.toHaveBeenCalled();
    const [second] = sent('/receive');
    expect(metaDataOf(second!.request.body).isApproved).toBe(true);
    second!.flush(answer({}));
    expect(await dialogs()).toEqual([['Upload Done']]);
    expect(reload).toHaveBeenCalledOnce();
  });

  it.each([
    ['Yes, link it!', 1],
    ['Cancel', 0],
  ])('asks about another discipline, and "%s" sends %i more', async (button, more) => {
    const { shown } = await firstPass({ sessionType: 'bike', sessionTypeInFile: 'run' });
    expect(shown.at(-1)).toEqual(['Are you sure?', 'Are you sure you want to link a RUN file to a BIKE session?']);
    press(button);
    expect(await dialogs()).toHaveLength(more);
    expect(sent('/receive')).toHaveLength(more);
  });

  it('fails on an answer that names no discipline', async () => {
    const { outcome, shown } = await firstPass({});
    expect(shown).toEqual([['Error', 'Something went wrong while uploading']]);
    expect((await outcome).ok).toBe(false);
  });
});

it.each([
  [false, '4711', 4711],
  [true, '4711', '4711'],
  [false, null!, ''],
])('with ids as given (%j), sends the id %j as %j', (idsAsGiven, sessionId: string, id) => {
  const sessions = [{ ...run, sessionId }];
  void actions.move(sessions, '2026-06-02', { idsAsGiven });
  void actions.delete(sessions, { idsAsGiven });
  expect(sent('/move')[0]!.request.body.body.fromSessionId).toBe(id);
  expect(sent('/delete')[0]!.request.body.body[0].fromSessionId).toBe(id);
});
