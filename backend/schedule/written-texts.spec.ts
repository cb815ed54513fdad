import { expect, it } from 'vitest';
import type { AdditionalSessionDetails } from '#coaching/coach-session.records';
import type { NewlyGenerated } from '#schedule/schedule-request.records';
import { MARTA } from '../account/people.ts';
import { SCHEDULE } from './requests.ts';
import { sessionOf, sessions } from './sessions.ts';
import { startSchedule } from './testing.ts';

const MONDAY = '2026-05-11';
const PLACE = { date: '05/11/2026', sessionTime: '05:00AM' };
const COFFEE = '<p>Coffee</p>';

const proposal = (type: string, stack: string, level: number, seconds: number) =>
  `${SCHEDULE}/session-details?sessionType=${type}&sessionStack=${stack}&intensityLevel=${level}&plannedTime=${seconds}`;

it('proposes to the acting coach alone what the athlete then gets, at the stack’s own time when none is named', async () => {
  const { marta, coach } = await startSchedule();
  const asked = proposal('RUN', 'R.Hills', 0, 0);
  const hills = await coach.payloadOf<AdditionalSessionDetails>('GET', asked);
  const asInTheWizard = { sessionType: 'run', sessionStackId: 'R.Hills', sessionLevel: 1, warmUpImpact: 1 };
  await coach.act('korvidstackadd', { ...PLACE, ...asInTheWizard, sessionDetailData: hills });
  const { title, warmUp, mainSet, coolDown } = hills;
  expect(await marta.session(MONDAY, title!)).toMatchObject({
    plannedTotal: String(hills.plannedTimeInSec),
    sessionDetail: { warmUp, mainSet, coolDown },
  });

  expect(await coach.payloadOf('GET', proposal('SWIM', 'S.CSS.Test', 1, 0))).toMatchObject({ warmupTimeInSec: 600 });
  expect((await marta.send('GET', asked)).statusCode).toBe(403);
  expect((await coach.send('GET', proposal('BIKE', 'R.Hills', 1, 0))).statusCode).toBe(400);
});

it('keeps each written text until the stack is replaced, while the others follow the recipe', async () => {
  const { coach } = await startSchedule();
  const propose = (level: number) =>
    coach.payloadOf<AdditionalSessionDetails>('GET', proposal('RUN', 'R.Threshold', level, 5400));
  const texts = async () => (await coach.day(MONDAY)).sessions[0]!.sessionDetail!;

  const proposed = await propose(1);
  const { newlyGeneratedId: sessionId } = await coach.act<NewlyGenerated>('korvidstackadd', {
    ...PLACE,
    ...{ sessionType: 'run', sessionStackId: 'R.Threshold', sessionLevel: 1, plannedTotal: 5400, warmUpImpact: 5 },
    sessionDetailData: { ...proposed, coolDown: COFFEE },
  });
  const added = await texts();
  expect(added).toMatchObject({ warmUp: proposed.warmUp, coolDown: COFFEE });

  const sessionDetail = { ...added, mainSet: (await propose(5)).mainSet };
  await coach.act('partialUpdate', { sessionId, sessionLevel: 5, sessionDetail });
  const middle = await texts();
  await coach.act('partialUpdate', { sessionId, sessionLevel: 10 });
  expect(await texts()).toMatchObject({ warmUp: added.warmUp, coolDown: COFFEE });
  expect(new Set([added.mainSet, middle.mainSet, (await texts()).mainSet]).size).toBe(3);

  const onEdit = await texts();
  await coach.act('partialUpdate', { sessionId, warmUpImpact: 6, sessionDetail: onEdit });
  expect(await texts()).toEqual(onEdit);
  await coach.act('partialUpdate', { sessionId, warmUpImpact: 4 });
  expect((await texts()).warmUp).not.toBe(added.warmUp);
  expect((await texts()).coolDown).toBe(COFFEE);

  await coach.act('partialUpdate', { sessionId, sessionStackName: 'R.Easy' });
  expect((await texts()).coolDown).not.toBe(COFFEE);
});

it('goes on taking a text that is longer than a new one may be, and its corrections', async () => {
  const { context, marta, coach } = await startSchedule();
  const { sessionId } = await marta.session('2026-05-14', 'Easy Run');
  const texts = { warmUp: 'Jog. '.repeat(1001), mainSet: 'Rum. '.repeat(1001) };
  context.store.put(sessions, { ...sessionOf(context.store, MARTA.id, Number(sessionId)), texts });
  const { sessionDetail } = await marta.session('2026-05-14', 'Easy Run');
  const corrected = { ...sessionDetail, mainSet: 'Run. '.repeat(1001) };
  await coach.act('partialUpdate', { sessionId, sessionDetail: corrected });
  expect(await marta.session('2026-05-14', 'Easy Run')).toMatchObject({ sessionDetail: corrected });
});

it('tells which written texts were written for another length, until they are written anew', async () => {
  const { coach } = await startSchedule();
  const { newlyGeneratedId: sessionId } = await coach.act<NewlyGenerated>('korvidstackadd', {
    ...{ ...PLACE, sessionType: 'swim', sessionStackId: 'S.Threshold', sessionLevel: 3, plannedTotal: 3300 },
  });
  const swim = async () => (await coach.day(MONDAY)).sessions[0]!;
  const save = (patch: object) => coach.act('partialUpdate', { sessionId, ...patch });
  const mainSet = `<p>${(await swim()).sessionDetail!.mainSet}</p><p>Breathe to the left.</p>`;

  await save({ sessionDetail: { ...(await swim()).sessionDetail, warmUp: COFFEE, mainSet } });
  expect((await swim()).writtenFor).toEqual({});
  await save({ plannedTotal: 4500 });
  expect(await swim()).toMatchObject({ sessionDetail: { warmUp: COFFEE, mainSet }, writtenFor: { mainSet: 3300 } });
  // The warm-up doesn't depend on the session's length.
  expect((await swim()).writtenFor).not.toHaveProperty('warmUp');
  await save({ sessionDetail: { mainSet: COFFEE } });
  expect((await swim()).writtenFor).toEqual({});
});

it('keeps the warm-up time of a blank swim, which the athlete can copy but not change', async () => {
  const { marta, coach } = await startSchedule();
  const sessionNotes = [{ title: 'Coach Notes', content: 'Bring a wetsuit' }];
  const swim = {
    ...PLACE,
    sessionType: 'swim',
    plannedTotal: 1800,
    isCoachCreated: true,
    warmUpDuration: 5,
    sessionNotes,
  };
  const { newlyGeneratedId: sessionId } = await coach.act<NewlyGenerated>('add', swim);
  await coach.act('partialUpdate', { sessionId, sessionLevel: 0, plannedTotal: 2400 });
  expect(await marta.statusOf('partialUpdate', { sessionId, warmUpDuration: 15 })).toBe(403);
  const kept = [{ plannedTotal: '2400', warmUpDuration: 5, sessionNotes }];
  expect((await marta.day(MONDAY)).sessions).toMatchObject(kept);
  await marta.act('copy', { copyType: 'day', fromDate: '5/11/2026', toDate: '5/18/2026' });
  expect((await marta.day('2026-05-18')).sessions).toMatchObject(kept);
});
