import { expect, it } from 'vitest';
import { addDays, type Day, sundayOf, weekOf } from '#core/time/days';
import type { RaceBrief } from '#schedule/race.records';
import type { PhasePreferences, SeasonPlan } from '#schedule/season.records';
import { athleteOf, athletes } from '../../account/members.ts';
import { MARTA, NORA, PRIYA, TOM } from '../../account/people.ts';
import { seededStore } from '../../test-store.ts';
import { dataFiles } from '../../recordings/data-files.ts';
import { completeByHand } from '../completion.ts';
import { type Session, sessions, sessionsBetween } from '../sessions.ts';
import { startSchedule, TODAY } from '../testing.ts';
import { build } from '../../server.ts';
import { distanceOf } from './distances.ts';
import { formsOf } from './growth.ts';
import { layPhases, mondaysBetween } from './phases.ts';
import { keepPlanned } from './planner.ts';
import { addRace } from './race-calendar.ts';
import { type Race, races } from './races.ts';
import { seasons } from './seasons.ts';

const SEASON = '/athletesvcs/athlete/season';
const BRIEFS = `/vantrix/race-plan/my-plan/brief/${MARTA.id}/by-date-range?startDate=2026-05-01&endDate=2026-06-30`;
const race = (day: string, priority: Race['priority'] = 'A') => ({
  athleteId: MARTA.id,
  name: 'Test Race',
  day,
  priority,
  distanceId: 1,
  legs: [],
  location: '',
});

it.each([
  ['no race', [], 'devel 8, devel 8, devel 8'],
  ['a B race', [race('2026-03-01', 'B')], 'devel 8, devel 8, devel 8'],
  ['a race soon', [race('2026-01-31')], 'vantrix 4, gap 1, devel 8, devel 8'],
  ['a race far off', [race('2026-06-14')], 'devel 8, devel 3, vantrix 12'],
  [
    'races back to back',
    [race('2026-03-28'), race('2026-03-29'), race('2026-04-05')],
    'vantrix 12, vantrix 1, gap 1, devel 8',
  ],
])('lays the phases around %s', (_name, races, expected) => {
  const phases = layPhases(
    '2026-01-07',
    '2026-05-01',
    races.map((each, id) => ({ ...each, id })),
  );
  expect(phases.map(({ type, weeks }) => `${type} ${weeks}`).join(', ')).toBe(expected);
  expect(phases.slice(1).map(({ start }) => start)).toEqual(phases.slice(0, -1).map(({ end }) => addDays(end, 1)));
});

it.each([
  ['2026-12-21T05:00', ['Easy Ride']],
  ['2026-12-24T09:00', ['Easy Ride', 'Leg Strength']],
  ['2026-12-26T15:00', ['Long Ride', 'Run Off the Bike']],
])('seeded at %s, leaves the main session to do and records nothing ahead of the clock', async (time, toDo) => {
  const { server, context } = await build({ startTime: new Date(time) });
  const { store, today, now } = context;
  const open = sessionsBetween(store, MARTA.id, today(MARTA.id), today(MARTA.id)).filter(
    ({ completion }) => !completion,
  );
  const ends = store.all(dataFiles).map(({ simulation, seconds }) => simulation!.start + seconds * 1000);
  await server.close();
  expect(open.map(({ title }) => title)).toEqual(toDo);
  expect(Math.max(...ends)).toBeLessThan(now().getTime());
});

it('takes the long run close to three hours before a marathon', async () => {
  const { scheduleOf } = await startSchedule();
  expect(await scheduleOf(PRIYA.id).session('2026-06-14', 'Long Run')).toMatchObject({ plannedTotal: '10200' });
});

it('sends a plan whose weeks all lie in its phases, with the hours of the schedule', async () => {
  const { marta } = await startSchedule();
  const [plan] = await marta.payloadOf<SeasonPlan[]>('POST', `${SEASON}/plans`, { memberId: MARTA.id });
  const { phases = [], seasonSchedule = [] } = plan!;
  expect(seasonSchedule.map(({ phaseId }) => String(phaseId))).toEqual(
    phases.flatMap(({ phaseId, phaseDuration }) => Array<string>(phaseDuration).fill(phaseId)),
  );
  const thisWeek = seasonSchedule.find(({ weekdayStartDate }) => weekdayStartDate === '05/11/2026');
  expect(thisWeek).toMatchObject({ phaseId: (await marta.day(TODAY)).phaseId, totalBikeHrs: '05:30:00' });
  const current = phases.find(({ phaseId }) => Number(phaseId) === thisWeek?.phaseId);
  expect(current?.races.find(({ raceId }) => raceId === current.raceId)?.raceDate).toBe('06/28/2026');
});

it('plans by each athlete’s preferences', async () => {
  const { context } = await startSchedule();
  const week = (id: number) => sessionsBetween(context.store, id, '2026-05-18', '2026-05-24');
  expect(new Set(week(PRIYA.id).map(({ type }) => type))).toEqual(new Set(['run', 'strength']));
  expect(week(TOM.id).map(({ day }) => day)).not.toContain('2026-05-22');
});

it('plans anew for changed preferences, and leaves alone what is past or was touched', async () => {
  const { marta } = await startSchedule();
  const { phaseId } = await marta.day(TODAY);
  const [ride, run] = [await marta.session('2026-05-22', 'Easy Ride'), await marta.session('2026-05-24', 'Long Run')];
  await marta.act('move', {
    moveType: 'session',
    fromSessionId: ride.sessionId,
    fromDate: ride.date,
    toDate: '5/18/2026',
  });

  const read = () => marta.payloadOf<PhasePreferences>('POST', `${SEASON}/phasepreferences`, { phaseId });
  const changed = {
    ...(await read()),
    trainingDaysPerWeek: 0,
    runVolumePreference: 'high',
  };
  await marta.payloadOf('POST', `${SEASON}/savephasepreferences`, changed);

  expect(await read()).toEqual(changed);
  expect(await marta.titles(TODAY)).toHaveLength(3);
  expect(await Promise.all(weekOf('2026-05-18').slice(0, 5).map(marta.titles))).toEqual([
    ['Easy Ride'],
    ['Run Intervals'],
    ['Tempo Swim', 'Power Intervals'],
    ['Easy Run'],
    ['Technique Swim', 'Recovery Run'],
  ]);
  expect(await marta.session('2026-05-24', 'Long Run')).toMatchObject({
    sessionId: run.sessionId,
    plannedTotal: '7200',
  });
});

it('clears the days around an added B race, and fills them again, notes included, when it is deleted', async () => {
  const { marta, scheduleOf } = await startSchedule();
  const { sessionId } = await marta.session('2026-05-23', 'Long Ride');
  await marta.act('addmynotes', { sessionId, notes: 'New saddle' });
  const sent = { raceName: 'Club Sprint', raceDate: '05/23/2026', raceCategory: 'B', raceDistanceId: '1' };
  await marta.payloadOf('POST', `${SEASON}/validateAddRace`, sent);
  const { id } = await marta.payloadOf<RaceBrief>('POST', `${SEASON}/addrace`, sent);
  for (const raceDate of [sent.raceDate, '05/11/2026', '05/23/2999']) {
    expect((await marta.send('POST', `${SEASON}/addrace`, { ...sent, raceDate })).statusCode).toBe(400);
  }
  expect((await marta.day('2026-05-23')).sessions).toMatchObject([{ sessionType: 'race', otherRaceId: id }]);
  expect((await marta.payloadOf<RaceBrief[]>('GET', BRIEFS)).map((each) => each.racePriority)).toEqual(['B', 'B', 'A']);

  expect((await scheduleOf(TOM.id).send('DELETE', `/vantrix/races/${id}`)).statusCode).toBe(404);
  await marta.payloadOf('DELETE', `/vantrix/races/${id}?memberId=${MARTA.id}`);
  expect(await marta.titles('2026-05-23')).toEqual(['Long Ride', 'Run Off the Bike']);
  expect(await marta.session('2026-05-23', 'Long Ride')).toMatchObject({ sessionId, myNotes: ['', 'New saddle'] });
});

it('leaves the week off after an A race without a phase when a B race falls into it', async () => {
  const { marta } = await startSchedule();
  const sent = { raceName: 'Club Sprint', raceDate: '07/04/2026', raceCategory: 'B', raceDistanceId: '1' };
  const { id } = await marta.payloadOf<RaceBrief>('POST', `${SEASON}/addrace`, sent);
  const [plan] = await marta.payloadOf<SeasonPlan[]>('POST', `${SEASON}/plans`, { memberId: MARTA.id });
  const weekOff = plan!.phases!.find(({ phaseStartDate }) => phaseStartDate === '06/29/2026');
  expect(weekOff?.races).toMatchObject([{ raceId: id, raceType: '' }]);
});

it('tells past races, with their result, from those to come', async () => {
  const { marta } = await startSchedule();
  const list = (when: string) => marta.payloadOf('GET', `/vantrix/race-plan/my-plan/${MARTA.id}?&pastOrFuture=${when}`);
  expect(await list('past')).toMatchObject([{ raceDate: '2026-02-22', actualTotalTime: expect.any(Number) }]);
  expect(await list('future')).toMatchObject(Array(3).fill({ actualTotalTime: null }));
});

it('starts a season once an athlete has thresholds', async () => {
  const { context, scheduleOf } = await startSchedule();
  const { store } = context;
  const nora = scheduleOf(NORA.id);
  expect(await nora.day('2026-05-17')).not.toHaveProperty('date');
  store.put(athletes, { ...athleteOf(store, NORA.id), thresholds: athleteOf(store, TOM.id).thresholds });
  // At 9:00, the swim that starts at 6:30 is over.
  expect(await Promise.all(['2026-05-12', TODAY, '2026-05-15'].map(nora.titles))).toEqual([
    [],
    ['Long Run'],
    ['Long Ride'],
  ]);
});

it('follows a changed profile from tomorrow on', async () => {
  const { context, marta } = await startSchedule();
  const athlete = athleteOf(context.store, MARTA.id);
  context.store.put(athletes, { ...athlete, profile: { ...athlete.profile, dayOff: 'wed' } });
  const counts = await Promise.all(
    [TODAY, '2026-05-18', '2026-05-20'].map(async (day) => (await marta.titles(day)).length),
  );
  expect(counts).toEqual([3, 3, 0]);
});

it('writes moved swims in yards with the others, also once they are restored, and done ones as they were swum', async () => {
  const { marta } = await startSchedule();
  const swim = await marta.session('2026-05-15', 'Endurance Swim');
  const fromDate = swim.date;
  await marta.act('move', { moveType: 'session', fromSessionId: swim.sessionId, fromDate, toDate: '5/13/2026' });
  const warmUp = async (day: Day, title: string) => (await marta.session(day, title)).sessionDetail?.warmUp;

  await marta.payloadOf('POST', `/athletesvcs/athlete/member-preferences/${MARTA.id}`, {
    measurementSystem: 'standard',
  });
  expect(await warmUp(TODAY, 'Endurance Swim')).toContain('200 yd');
  expect(await warmUp(TODAY, 'Threshold Swim')).toContain('200 m');
  expect(await warmUp('2026-05-20', 'Tempo Swim')).toContain('200 yd');
  await marta.act('restore', { restoreType: 'session', fromSessionId: swim.sessionId, fromDate: '05/13/2026' });
  expect(await warmUp('2026-05-15', 'Endurance Swim')).toContain('200 yd');
});

it('keeps planning when the store outlives its seed', async () => {
  const { server, context } = await build({ store: seededStore(), startTime: new Date('2027-06-02T09:00:00') });
  keepPlanned(context, athleteOf(context.store, MARTA.id));
  expect(sessionsBetween(context.store, MARTA.id, '2027-11-01', '2027-11-07').length).toBeGreaterThan(5);
  await server.close();
});

it('goes on from what was trained after weeks off, also when that is told late', async () => {
  const { server, context } = await build({ store: seededStore(), startTime: new Date('2026-08-19T09:00:00') });
  const { store } = context;
  const athlete = athleteOf(store, MARTA.id);
  function longRideOn(day: Day): Session {
    keepPlanned(context, athlete);
    return sessionsBetween(store, MARTA.id, day, day).find(({ title }) => title === 'Long Ride')!;
  }
  expect(longRideOn('2026-09-26').plannedSeconds / 60).toBeGreaterThan(120);
  expect(longRideOn('2026-08-22').plannedSeconds / 60).toBe(80);
  store.put(sessions, completeByHand(athlete, longRideOn('2026-08-15'), 9000, { warmUp: 1, mainSet: 3 }));
  expect(longRideOn('2026-08-22').plannedSeconds / 60).toBe(120);
  await server.close();
});

it('asks for no more on the very day on which somebody comes back', async () => {
  const { server, context } = await build({ store: seededStore(), startTime: new Date('2026-08-22T07:00:00') });
  keepPlanned(context, athleteOf(context.store, MARTA.id));
  const [ride] = sessionsBetween(context.store, MARTA.id, '2026-08-22', '2026-08-22');
  expect(ride).toMatchObject({ title: 'Long Ride', plannedSeconds: 80 * 60 });
  await server.close();
});

it.each([
  ['raced', 120],
  ['been away', 80],
])('plans the first long ride after an A race by whether an athlete has %s', async (past, minutes) => {
  const { context } = await startSchedule();
  const { store } = context;
  const marta = athleteOf(store, MARTA.id);
  for (const session of past === 'raced' ? sessionsBetween(store, MARTA.id, '2026-05-14', '2026-06-28') : []) {
    store.put(sessions, completeByHand(marta, session, session.plannedSeconds, { warmUp: 1, mainSet: 3 }));
  }
  for (const day of ['2026-07-01', '2026-07-06']) {
    context.now = () => new Date(`${day}T12:00Z`);
    keepPlanned(context, marta);
    expect(sessionsBetween(store, MARTA.id, '2026-06-29', '2026-07-05')).toEqual([]);
    const [ride] = sessionsBetween(store, MARTA.id, '2026-07-11', '2026-07-11');
    expect(ride).toMatchObject({ title: 'Long Ride', plannedSeconds: minutes * 60 });
  }
});

it('takes no week for missed in which somebody raced', async () => {
  const { context } = await startSchedule();
  const { store } = context;
  const priya = athleteOf(store, PRIYA.id);
  const levelOfLongRun = () =>
    sessionsBetween(store, PRIYA.id, '2026-06-08', '2026-06-14').find(({ title }) => title === 'Long Run')!.recipe!
      .level;
  const before = levelOfLongRun();
  const [entry] = sessionsBetween(store, PRIYA.id, '2026-05-31', '2026-05-31');
  store.put(sessions, completeByHand(priya, entry!, entry!.plannedSeconds, { warmUp: 1, mainSet: 3 }));
  context.now = () => new Date('2026-06-08T12:00Z');
  keepPlanned(context, priya);
  expect(levelOfLongRun()).toBe(before);
});

it('counts weeks without rides as missed even if a long B race fell into them', async () => {
  const { context } = await startSchedule();
  const { store } = context;
  const [marta, season] = [athleteOf(store, MARTA.id), store.get(seasons, MARTA.id)!];
  for (const session of sessionsBetween(store, MARTA.id, '2026-05-14', '2026-06-14')) {
    if (session.type !== 'swim') continue;
    store.put(sessions, completeByHand(marta, session, session.plannedSeconds, { warmUp: 1, mainSet: 3 }));
  }
  const longestRide = () => formsOf(store, marta, season, '2026-06-15')('2026-06-15').bike.most;
  const before = longestRide();
  store.put(races, { ...race('2026-05-30', 'B'), id: 9001, legs: distanceOf(3).legs });
  expect(longestRide()).toBe(before);
});

/** Each week's long run as "level:minutes". */
const UNBROKEN = '2:70 3:105 4:120 2:85 5:140 5:145 6:160 4:105 7:170 7:170 6:125';

it.each([
  ['records all of it', () => true, UNBROKEN],
  ['records nothing', () => false, UNBROKEN],
  ['marks an easy run now and then', (week: number, title: string) => week % 3 === 1 && title === 'Easy Run', UNBROKEN],
  ['misses a week', (week: number) => week !== 5, UNBROKEN],
  [
    'is ill for three weeks',
    (week: number) => week < 4 || week > 6,
    '2:70 3:105 4:120 2:85 5:140 5:140 3:95 3:80 5:90 6:105 4:96',
  ],
])('leads to a marathon in steps that suit whoever %s', async (_name, isDone, expected) => {
  const { context } = await startSchedule();
  const { store } = context;
  const nora = () => athleteOf(store, NORA.id);
  const { thresholds } = athleteOf(store, TOM.id);
  const profile = { ...nora().profile, phaseTrainingPreferences: 'r' as const };
  store.put(athletes, { ...nora(), thresholds, profile, longestSeconds: { run: 90 * 60 } });
  addRace(context, { ...race('2026-08-02'), athleteId: NORA.id, distanceId: 7, legs: distanceOf(7).legs });

  const longRuns = [];
  for (const [week, monday] of mondaysBetween('2026-05-11', '2026-07-26').entries()) {
    if (week > 0) context.now = () => new Date(`${monday}T12:00Z`);
    keepPlanned(context, nora());
    const planned = sessionsBetween(store, NORA.id, monday, sundayOf(monday));
    const { recipe, plannedSeconds } = planned.find(({ title }) => title === 'Long Run')!;
    longRuns.push(`${recipe!.level}:${plannedSeconds / 60}`);
    for (const session of planned.filter(({ title }) => isDone(week, title))) {
      store.put(sessions, completeByHand(nora(), session, session.plannedSeconds, { warmUp: 1, mainSet: 3 }));
    }
  }
  expect(longRuns.join(' ')).toBe(expected);
});
