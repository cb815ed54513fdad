import { TestBed } from '@angular/core/testing';
import { Freshness } from '#core/http/freshness';
import { answer, painted, setUp } from '#core/testing';
import { aDay, aSession } from '#schedule/testing';
import { DayStore } from './day-store';

const WEDNESDAY = aDay({ sessions: ['1', '2', '3'].map((sessionId) => aSession({ sessionId })) });
const THURSDAY = aDay({ date: '05/14/2026', sessions: [aSession({ sessionId: '4' })] });

async function onWednesday() {
  const { http, signInAthlete } = setUp(DayStore);
  signInAthlete();
  const store = TestBed.inject(DayStore);
  const requests = (part: string) => http.match(({ urlWithParams }) => urlWithParams.includes(part));
  requests('member-preferences')[0]!.flush(answer({ sessionView: 'SESSION' }));
  const loading = store.load({ day: '2026-05-13', sessionId: 2 });
  requests('dayDetails')[0]!.flush(answer(WEDNESDAY));
  await loading;
  await painted();
  return { store, requests };
}

it('drops what belongs to a session with it, and does not bring it back when the next read fails', async () => {
  const { store, requests } = await onWednesday();
  requests('sessionvids')[0]!.flush(answer([{ title: 'High Knees' }]));
  requests('/2/workouts')[0]!.flush({ isWorkoutDownloadAllowed: 'true' });
  await vi.waitFor(() => expect([store.resources()?.length, !!store.availability()]).toEqual([1, true]));

  store.step(1);
  expect([store.sessionId(), store.resources(), store.availability()]).toEqual(['3', undefined, undefined]);
  await painted();
  requests('sessionvids')[0]!.error(new ProgressEvent('error'));
  await Promise.resolve();
  expect(store.resources()).toBeUndefined();
});

it('reads again what could not be read beside the day, though the day has not changed', async () => {
  const { store, requests } = await onWednesday();
  requests('xp-score')[0]!.error(new ProgressEvent('error'));
  requests('sessionvids')[0]!.flush(answer([]));
  await Promise.resolve();

  TestBed.inject(Freshness).tellChange();
  await new Promise((resolve) => setTimeout(resolve));
  requests('dayDetails')[0]!.flush(answer(WEDNESDAY));
  await painted();
  expect(requests('sessionvids')).toEqual([]);
  requests('xp-score')[0]!.flush(answer({ dayScore: { attainedXp: 38 } }));
  await vi.waitFor(() => expect(store.sessionXP()).toMatchObject({ attainedXp: 38 }));
});

it.each([
  ['the same session when the day is reordered', ['3', '1', '2'], '2'],
  ['what has come in its place', ['1', '3', '5'], '5'],
  ['the first when it has gone', ['1', '3'], '1'],
])('shows, after a reload, %s', async (_, ids, shownId) => {
  const { store, requests } = await onWednesday();
  const reloading = store.reload();
  requests('dayDetails')[0]!.flush(answer(aDay({ sessions: ids.map((sessionId) => aSession({ sessionId })) })));
  await reloading;
  expect(store.sessionId()).toBe(shownId);
});

it('does not bring a member back who has moved on when a save asks for a reload', async () => {
  const { store, requests } = await onWednesday();
  void store.load({ day: '2026-05-14' });
  const reloading = store.reload();
  expect(store.date()).toBe('2026-05-13');

  requests('date=2026-05-14')
    .findLast(({ cancelled }) => !cancelled)!
    .flush(answer(THURSDAY));
  await reloading;
  expect([store.date(), store.sessionId(), store.loading()]).toEqual(['2026-05-14', '4', false]);
});

it('lets nothing take the place of a session while something is written about it', async () => {
  const { store, requests } = await onWednesday();
  const field = document.body.appendChild(document.createElement('input'));
  onTestFinished(() => field.remove());
  store.stayWhile(() => document.activeElement === field);
  field.focus();
  const moved = aDay({ sessions: [aSession({ sessionId: '1' })] });
  const changeElsewhere = async () => {
    TestBed.inject(Freshness).tellChange();
    await new Promise((resolve) => setTimeout(resolve));
    requests('dayDetails')[0]!.flush(answer(moved));
  };
  await changeElsewhere();
  expect(store.sessionId()).toBe('2');
  const loading = store.load({ day: '2026-05-14' });
  requests('date=2026-05-14')[0]!.flush(answer(THURSDAY));
  expect([await loading, store.date()]).toEqual([false, '2026-05-13']);

  // Once the field has lost the focus, the change that had to wait is read.
  field.blur();
  await vi.waitFor(() => requests('dayDetails')[0]!.flush(answer(moved)));
  expect(store.sessionId()).toBe('1');
});
