import { expect, it } from 'vitest';
import { weekOf } from '#core/time/days';
import type { RaceAdded, RaceDistance, RaceInstance, RacePriorityFeasibility } from '#schedule/add-race.records';
import type { CalendarPhase, PhasePreferences } from '#schedule/season.records';
import { athleteOf, athletes } from '../../account/members.ts';
import { MARTA, NORA, PRIYA, SAM, TOM } from '../../account/people.ts';
import { sessionsBetween } from '../sessions.ts';
import { startSchedule } from '../testing.ts';
import { plannedSecondsOf } from '../workload.ts';
import { listedRaces } from './listed-races.ts';
import { races } from './races.ts';

// The seed has an A race on 28 June and on 15 November, and a B race on 31 May.

const SEASON = '/athletesvcs/athlete/season';
const leg = (segmentType: string, segmentDistance: number) => ({ segmentType, segmentDistance, segmentUnits: 'MILES' });

async function start(memberId = MARTA.id) {
  const { context, scheduleOf, coach } = await startSchedule();
  const member = scheduleOf(memberId);
  const get = async <Answer>(url: string) => (await member.send('GET', url)).json<Answer>();
  const request = (day: string, changes: object = {}) => ({
    memberId,
    instanceId: '',
    raceName: 'Club Race',
    raceDate: `${day}T00:00:00.000Z`,
    raceDistanceId: 2,
    scheduleType: 'SCHEDULED',
    racePriority: 'A',
    ...changes,
  });
  const path = `/vantrix/race-plan/add/${memberId}`;
  const preferencesOn = async (day: string) =>
    member.payloadOf<PhasePreferences>('POST', `${SEASON}/phasepreferences`, {
      phaseId: (await member.day(day)).phaseId,
    });
  const range = (from: string, to: string) => `memberId=${memberId}&startDate=${from}&endDate=${to}`;

  return {
    ...member,
    coach,
    context,
    get,
    preferencesOn,
    add: async (day: string, changes?: object) =>
      (await member.payloadOf<RaceAdded>('POST', path, request(day, changes))).id,
    tryToAdd: (day: string, changes?: object) => member.send('POST', path, request(day, changes)),
    listed: async (distance: number) =>
      (
        await get<{ result: RaceInstance[] }>(
          `/vantrix/race-instances?pageNo=0&pageSize=250&memberId=${memberId}&distance=${distance}&isRemote=false`,
        )
      ).result,
    phases: async (from: string, to: string) =>
      (await get<CalendarPhase[]>(`/athletesvcs/training-phase/phases-for-date-range?${range(from, to)}`)).map(
        ({ phaseType, raceStartDate, duration }) => `${phaseType} ${raceStartDate.slice(5)} ${duration}`,
      ),
    savePhase: async (day: string, changes: object) =>
      member.send('POST', `${SEASON}/savephasepreferences`, { ...(await preferencesOn(day)), ...changes }),
    training: (from: string, to: string) =>
      sessionsBetween(context.store, memberId, from, to).filter(({ type }) => type !== 'race'),
  };
}

it('offers the distances with their legs', async () => {
  const distances = await (await start()).get<RaceDistance[]>('/vantrix/race-distances');
  expect(distances.filter(({ raceType }) => raceType === 'run').map(({ id }) => id)).toEqual([9, 8, 6, 7, 11, 17]);
  const half = distances.find(({ id }) => id === 3);
  expect(half?.raceDistanceSegments?.map(({ segmentMiles }) => segmentMiles)).toEqual([1.2, 55.9, 13.1]);
});

it('lists a few dozen races of each distance, which stay the same from day to day', () => {
  const [now, later] = [listedRaces('2026-05-13'), listedRaces('2026-08-01')];
  const duathlons = now.filter(({ distance }) => distance.id === 12);
  expect(new Set(duathlons.map(({ name }) => name)).size).toBeGreaterThan(30);
  expect(later).toEqual(expect.arrayContaining(now.filter(({ day }) => day >= '2026-08-01')));
});

it('lists races in the south from November to April, and none twice', () => {
  const races = listedRaces('2026-12-28');
  const inWinter = races.filter(({ day }) => day < '2027-05' || day >= '2027-11');
  const countries = new Set(inWinter.map(({ location }) => location.slice(-2)));
  expect([...countries].sort()).toEqual(['AR', 'AU', 'BR', 'CL', 'NZ', 'UY', 'ZA']);
  expect(new Set(races.map(({ name }) => name)).size).toBe(races.length);
});

it.each([
  ['a free week', '2026-09-06', 2, {}],
  ['a past day', '2026-05-11', 2, { generalError: true }],
  ['a day too far off', '2028-05-14', 2, { generalError: true }],
  ['a week with a race', '2026-05-30', 1, { A: 'RACE_IN', B: 'RACE_IN', C: 'RACE_IN' }],
  ['a 5K', '2026-09-06', 9, { A: 'DISTANCE', C: 'DISTANCE' }],
  ['a full triathlon', '2026-09-06', 4, { B: 'DISTANCE' }],
  ['a Monday', '2026-09-07', 2, { B: 'B_RACE_ON_MONDAY' }],
  ['four weeks after an A race', '2026-07-26', 2, { A: 'A_RACE_TOO_CLOSE' }],
  ['a marathon soon', '2026-05-24', 7, { A: 'LONG_SESS_FEASIBILITY' }],
  ['26.2 miles soon', '2026-05-24', 17, { A: 'LONG_SESS_FEASIBILITY' }],
])('judges %s, and adding agrees', async (_name, raceDate, distanceId, expected: Record<string, unknown>) => {
  const marta = await start();
  const segmentDistances = distanceId === 17 ? [{ segmentType: 'RUN', distance: '26.2', distanceUnits: 'MILES' }] : [];
  const body = { raceDate, distanceId, isCustomRace: true, segmentDistances };
  const answer = await marta.send('POST', `${SEASON}/${MARTA.id}/add-race/feasibility-result`, body);
  const feasibility = answer.json<RacePriorityFeasibility>();

  expect(Object.keys(feasibility)).toHaveLength(Object.keys(expected).length);
  for (const racePriority of ['A', 'B', 'C'] as const) {
    const code = expected[racePriority];
    if (code)
      expect(Object.keys(feasibility[`addRaceErrorPriority${racePriority}`]!)).toEqual([
        expect.stringContaining(String(code)),
      ]);
    if (!code && !expected['generalError']) continue;
    const sent = { racePriority, raceDistanceId: distanceId, segmentDetails: [leg('RUN', 26.2)], overrideAdded: true };
    expect((await marta.tryToAdd(raceDate, sent)).statusCode).toBe(400);
  }
});

it('prepares a listed A race, spares a moved session, and marks the race as taken', async () => {
  const marta = await start();
  const race = (await marta.listed(2)).find((each) => each.date > '2026-09-01')!;
  const { raceInstanceId: instanceId, date, name, location } = race;
  const day = date.slice(0, 10);
  const ride = await marta.session('2026-07-17', 'Easy Ride');
  await marta.act('move', {
    moveType: 'session',
    fromSessionId: ride.sessionId,
    fromDate: ride.date,
    toDate: '7/13/2026',
  });

  const id = await marta.add(day, { instanceId, raceName: undefined });

  expect((await marta.day(day)).sessions).toMatchObject([
    { sessionName: name, location, otherRaceId: id, racePriority: 'A' },
  ]);
  expect(await marta.phases('2026-06-28', day)).toEqual([
    'vantrix 04-06 12',
    'gap 06-29 1',
    expect.stringContaining('vantrix 07-06'),
  ]);
  expect([await marta.titles('2026-07-13'), await marta.titles('2026-07-17')]).toEqual([
    ['Easy Ride'],
    ['Endurance Swim'],
  ]);
  expect((await marta.listed(2)).filter(({ racePlanId }) => racePlanId)).toMatchObject([{ name, racePlanId: id }]);
  expect((await marta.tryToAdd(day, { instanceId, scheduleType: 'SIMULATION_ONLY' })).statusCode).toBe(400);
});

it('keeps the legs of an unlisted duathlon in metres, on the day that was sent', async () => {
  const tom = await start(TOM.id);
  const segmentDetails = [leg('RUN', 2), leg('BIKE', 12.5), leg('RUN', 2)];
  const id = await tom.add('2026-09-06', {
    raceDistanceId: 12,
    segmentDetails,
    city: 'Waco',
    state: '',
    country: 'US',
  });
  const stored = tom.context.store.get(races, id);
  expect(stored).toMatchObject({
    location: 'Waco, US',
    legs: [{ meters: 3219 }, { meters: 20_117 }, { meters: 3219 }],
  });
  const { plannedTotal } = await tom.session('2026-09-06', 'Club Race');
  expect(Number(plannedTotal) / 60).toBeCloseTo(72, -1);
});

it('refuses what is no race, and stores none of it', async () => {
  const marta = await start();
  for (const changes of [
    { raceName: '  ' },
    { instanceId: 4711 },
    { raceDistanceId: 10 },
    { racePriority: null },
    { raceDistanceId: 13 },
    { raceDistanceId: 13, segmentDetails: [leg('BIKE', 0)] },
    { raceDistanceId: 11, customDistance: -5, customDistanceUnits: 'MILES' },
  ]) {
    expect((await marta.tryToAdd('2026-09-06', changes)).json().header.status, JSON.stringify(changes)).toBe('error');
  }
  expect(marta.context.store.ownedBy(races, MARTA.id)).toHaveLength(4);
});

it('changes no training for a C race or a simulated one, and eases the week of a B race', async () => {
  const marta = await start();
  const week = () => marta.training('2026-05-18', '2026-05-24');
  const before = week();
  await marta.add('2026-05-23', { scheduleType: 'SIMULATION_ONLY', racePriority: null });
  expect(await marta.titles('2026-05-23')).not.toContain('Club Race');
  const id = await marta.add('2026-05-23', { racePriority: 'C' });
  expect(week()).toEqual(before);

  await marta.payloadOf('DELETE', `/vantrix/races/${id}`);
  await marta.add('2026-05-23', { racePriority: 'B' });
  expect(week()[0]!.plannedSeconds).toBeLessThan(before[0]!.plannedSeconds);
});

it('has no long run in the days before a B race, and one again on the weekend after it', async () => {
  const marta = await start();
  await marta.add('2026-08-05', { racePriority: 'B' });
  const longRuns = marta.training('2026-07-20', '2026-08-16').filter(({ title }) => title === 'Long Run');
  expect(longRuns.map(({ day }) => day)).toEqual(['2026-07-26', '2026-08-09', '2026-08-16']);
});

it.each([
  ['a half-distance triathlon', { raceDistanceId: 3 }, true],
  ['26.2 miles', { raceDistanceId: 17, segmentDetails: [leg('RUN', 26.2)] }, true],
  ['a hundred miles by bike', { raceDistanceId: 13, segmentDetails: [leg('BIKE', 100)] }, true],
  ['a half marathon', { raceDistanceId: 6 }, false],
  ['an Olympic triathlon', { raceDistanceId: 2 }, false],
])('plans the weeks around %s as a B race: sparing the athlete is %3$s', async (_name, race, isSparing) => {
  const marta = await start();
  await marta.add('2026-08-16', { ...race, racePriority: 'B' });
  const [before, after] = [marta.training('2026-08-10', '2026-08-15'), marta.training('2026-08-17', '2026-08-23')];
  expect(before.every(({ title, recipe }) => title !== 'Leg Strength' && recipe!.level === 1)).toBe(isSparing);
  expect(after.every(({ title }) => /^(Recovery|Core) /.test(title))).toBe(isSparing);
  expect(marta.training('2026-08-24', '2026-08-30').map(({ title }) => title)).toContain('Threshold Repeats');
});

it.each([
  ['half-distance triathlons', 3, 4],
  ['marathons', 7, 7],
])('has long sessions as before once two %s a fortnight apart are over', async (_name, raceDistanceId, mainRace) => {
  const marta = await start();
  await marta.add('2026-09-27', { raceDistanceId: mainRace });
  const longest = () =>
    Math.max(...marta.training('2026-08-03', '2026-09-27').map(({ plannedSeconds }) => plannedSeconds));
  const before = longest();
  for (const day of ['2026-07-12', '2026-07-26']) await marta.add(day, { raceDistanceId, racePriority: 'B' });
  expect(longest()).toBe(before);
});

it('counts the days to a race: the last two weeks are easier, and the last four days without a long session', async () => {
  const marta = await start();
  await marta.payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', { bikeLongSessionDay: 'fri' });
  await marta.add('2026-08-11', { raceDistanceId: 4 });
  const plan = marta.training('2026-07-24', '2026-08-10').filter(({ type }) => type === 'bike');
  expect(plan.map(({ day, title, recipe }) => `${day} ${title} ${recipe?.level}`)).toEqual([
    '2026-07-24 Long Ride 4',
    '2026-07-26 Easy Ride 4',
    '2026-07-29 Tempo Ride 2',
    '2026-07-31 Long Ride 2',
    '2026-08-02 Easy Ride 2',
    '2026-08-05 Tempo Ride 1',
    '2026-08-09 Easy Ride 1',
  ]);
});

it('lists a simulated race without a priority, and knows its plan until it is deleted', async () => {
  const marta = await start();
  const id = await marta.add('2026-05-23', { scheduleType: 'SIMULATION_ONLY', racePriority: null });
  const may = `/vantrix/race-plan/my-plan/brief/${MARTA.id}/by-date-range?startDate=2026-05-01&endDate=2026-05-31`;
  const lookUp = () => marta.send('POST', '/athletesvcs/athlete/vantrix/lookupdetails', { raceId: id });

  expect(await marta.payloadOf('GET', may)).toEqual([
    { id, racePlanName: 'Club Race', raceDate: '2026-05-23' },
    expect.objectContaining({ racePriority: 'B' }),
  ]);
  expect((await lookUp()).statusCode).toBe(200);
  await marta.payloadOf('DELETE', `/vantrix/races/${id}`);
  expect((await lookUp()).statusCode).toBe(404);
});

it('plans development in the place of a deleted A race, and leaves past weeks in their phases', async () => {
  const marta = await start();
  const past = await marta.phases('2025-11-01', '2026-04-05');
  const { phaseId } = await marta.day('2026-05-10');
  await marta.savePhase('2026-05-13', { dayOff: 'thu' });

  await marta.payloadOf('DELETE', `/vantrix/races/${(await marta.day('2026-06-28')).sessions[0]!.otherRaceId}`);

  expect(await marta.phases('2025-11-01', '2026-06-28')).toEqual([...past, 'vantrix 04-06 5', 'devel 05-11 8']);
  expect(await marta.day('2026-05-10')).toMatchObject({ phaseId });
  expect([await marta.titles('2026-06-25'), await marta.titles('2026-06-28')]).toEqual([[], ['Long Run']]);

  await marta.add('2026-06-14');
  expect(await marta.phases('2026-05-10', '2026-06-14')).toEqual(['vantrix 04-06 10']);
  expect(await marta.preferencesOn('2026-06-14')).toMatchObject({ dayOff: 'thu' });
});

it.each([
  ['the build-up to the next race', false, ['vantrix 04-06 12']],
  ['development', true, ['vantrix 04-06 6', 'devel 05-18 8']],
])('closes the season over a past A race that nobody has done: with %s', async (_name, isOnlyRace, phases) => {
  const marta = await start();
  const { otherRaceId } = (await marta.day('2026-06-28')).sessions[0]!;
  if (isOnlyRace) await marta.payloadOf('DELETE', `/vantrix/races/${otherRaceId}`);
  const rest = () => marta.training('2026-05-20', '2026-05-24').map(({ day, title }) => `${day} ${title}`);
  const before = rest();
  const id = await marta.add('2026-05-17');
  marta.context.now = () => new Date('2026-05-20T12:00Z');
  expect([await marta.titles('2026-05-20'), rest()]).toEqual([[], []]);

  const race = await marta.session('2026-05-17', 'Club Race');
  const completion = { sessionId: race.sessionId, actualTotal: '9000', wuCompletion: 1, msCompletion: 3 };
  await marta.act('partialUpdate', completion);
  expect((await marta.send('DELETE', `/vantrix/races/${id}`)).statusCode).toBe(400);
  await marta.act('partialUpdate', { sessionId: race.sessionId, actualTotal: '0' });

  await marta.payloadOf('DELETE', `/vantrix/races/${id}`);
  expect(await marta.phases('2026-05-17', '2026-06-28')).toEqual(phases);
  expect([await marta.titles('2026-05-19'), rest()]).toEqual([[], before]);
  if (isOnlyRace) await marta.add('2026-06-07');
});

it('goes on with the build-up when an A race is deleted and added again, also for another day', async () => {
  const marta = await start();
  const hours = (from: string, to: string) => plannedSecondsOf(marta.training(from, to)).total / 3600;
  const plan = () =>
    marta
      .training('2026-05-13', '2026-08-30')
      .map(({ day, title, plannedSeconds }) => `${day} ${title} ${plannedSeconds}`);
  const before = plan();
  const raceId = (await marta.day('2026-06-28')).sessions[0]!.otherRaceId;
  await marta.payloadOf('DELETE', `/vantrix/races/${raceId}`);
  expect(plan()).not.toEqual(before);
  const id = await marta.add('2026-06-28', { raceDistanceId: 3 });
  expect(plan()).toEqual(before);

  const present = hours('2026-05-18', '2026-05-24');
  await marta.payloadOf('DELETE', `/vantrix/races/${id}`);
  await marta.add('2026-07-05', { raceDistanceId: 3 });
  expect(hours('2026-05-18', '2026-05-24')).toBeCloseTo(present, 0);
});

it('takes back the marathon of whoever has the long runs for it, and of nobody else', async () => {
  const marathon = { raceDistanceId: 7 };
  const priya = await start(PRIYA.id);
  const before = priya.training('2026-05-14', '2026-06-28');
  await priya.payloadOf('DELETE', `/vantrix/races/${(await priya.day('2026-06-28')).sessions[0]!.otherRaceId}`);
  await priya.add('2026-06-28', marathon);
  expect(priya.training('2026-05-14', '2026-06-28')).toEqual(before);

  const tom = await start(TOM.id);
  await tom.payloadOf('DELETE', `/vantrix/races/${(await tom.day('2026-06-28')).sessions[0]!.otherRaceId}`);
  expect((await tom.tryToAdd('2026-06-28', marathon)).body).toContain('Your long runs need at least 8 weeks');
});

it.each([
  ['Half Marathon', 6, 115],
  ['Sprint', 1, 115],
  ['Olympic', 2, 145],
  ['Half Tri', 3, 195],
  ['Full Tri', 4, 270],
])('plans long rides for a %s that suit its own', async (_name, raceDistanceId, minutes) => {
  const marta = await start();
  await marta.add('2026-09-06', { raceDistanceId });
  const ride = marta.training('2026-08-22', '2026-08-22').find(({ title }) => title === 'Long Ride');
  expect(ride!.plannedSeconds / 60).toBe(minutes);
});

it('applies a phase’s own preferences to that phase alone, whatever the profile says later', async () => {
  const marta = await start();
  const others = () =>
    [...marta.training('2026-05-01', '2026-07-05'), ...marta.training('2026-08-24', '2026-11-15')].map(
      ({ day, title }) => `${day} ${title}`,
    );
  const before = others();
  await marta.savePhase('2026-07-13', { phaseTrainingPreferences: 'r', trainingDaysPerWeek: 0, dayOff: 'thu' });
  expect(others()).toEqual(before);

  await marta.payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', { dayOff: 'tue' });
  const week = await Promise.all(weekOf('2026-07-06').map(marta.titles));
  expect(week).toEqual([['Easy Run'], ['Threshold Repeats'], [], [], [], ['Tempo Run'], ['Long Run']]);
});

it('follows the usual choices in all that was not chosen for the phase, and in days that clash with its own', async () => {
  const marta = await start();
  const week = () => marta.training('2026-05-18', '2026-05-24');
  const count = (wanted: string) => week().filter(({ type }) => type === wanted).length;
  const saveProfile = (body: object) => marta.payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', body);
  await marta.savePhase('2026-05-18', { runVolumePreference: 'low', bikeLongSessionDay: 'fri' });
  expect([count('bike'), count('run')]).toEqual([3, 3]);

  const high = { preference: 'high' };
  await marta.send('POST', '/athletesvcs/member-volume-preference', { swim: high, bike: high, run: high });
  await saveProfile({ dayOff: 'tue' });
  expect([count('bike'), count('run')]).toEqual([4, 3]);
  expect(await marta.preferencesOn('2026-05-18')).toMatchObject({ dayOff: 'tue', bikeLongSessionDay: 'fri' });
  expect(await marta.titles('2026-05-19')).toEqual([]);

  await saveProfile({ dayOff: 'fri' });
  expect(await marta.titles('2026-05-22')).toEqual([]);
  expect(await marta.titles('2026-05-23')).toContain('Long Ride');
});

it('refuses clashing days for a phase, and strength without the perk', async () => {
  const sam = await start(SAM.id);
  const wrong = [{ dayOff: 'sat' }, { dayOff: 'sun' }, { runLongSessionDay: 'sat' }, { trainingDaysPerWeek: 2 }];
  const answers = await Promise.all(wrong.map((changes) => sam.savePhase('2026-07-13', changes)));
  expect(answers.map(({ statusCode }) => statusCode)).toEqual([400, 400, 400, 403]);
});

it('prepares a runner’s triathlon in all three disciplines, unless she asks for fewer before a sprint', async () => {
  const priya = await start(PRIYA.id);
  const sports = () => new Set(priya.training('2026-08-10', '2026-08-16').map(({ type }) => type));
  await priya.savePhase('2026-07-13', { phaseTrainingPreferences: 'r' });
  await priya.add('2026-09-06', { raceDistanceId: 1 });
  expect(sports()).toEqual(new Set(['swim', 'bike', 'run', 'strength']));
  await priya.savePhase('2026-08-10', { phaseTrainingPreferences: 'r' });
  expect(sports()).toEqual(new Set(['run', 'strength']));
});

it('takes a race during onboarding, and prepares it once the season starts', async () => {
  const nora = await start(NORA.id);
  const { store } = nora.context;
  await nora.add('2026-07-12');
  expect(await nora.titles('2026-07-12')).toEqual([]);
  store.put(athletes, { ...athleteOf(store, NORA.id), thresholds: athleteOf(store, TOM.id).thresholds });
  expect(await nora.titles('2026-07-12')).toEqual(['Club Race']);
  expect(await nora.phases('2026-05-13', '2026-07-12')).toEqual(['vantrix 05-11 9']);
});

it('leaves nothing of the plan on the day of an A or B race, and puts it back as it was when the race goes', async () => {
  const marta = await start();
  const onDay = async () =>
    (await marta.day('2026-05-24')).sessions.map(({ sessionName, sessionTime }) => `${sessionName} ${sessionTime}`);
  const [run, ride] = [await marta.session('2026-05-24', 'Long Run'), await marta.session('2026-05-22', 'Easy Ride')];
  await marta.act('partialUpdate', { sessionId: run.sessionId, sessionTime: '10:00 AM' });
  const move = { moveType: 'session', fromSessionId: ride.sessionId, fromDate: ride.date, toDate: '5/24/2026' };
  await marta.act('move', move);
  const before = await onDay();
  expect(before).toEqual(['Long Run 10:00AM', 'Easy Ride 05:30PM']);

  const id = await marta.add('2026-05-24', { racePriority: 'B' });
  expect(await marta.titles('2026-05-24')).toEqual(['Club Race']);
  await marta.payloadOf('DELETE', `/vantrix/races/${id}`);
  expect(await onDay()).toEqual(before);
  expect(await marta.titles('2026-05-22')).not.toContain('Easy Ride');

  await marta.add('2026-05-24', { racePriority: 'B' });
  await marta.act('restore', { restoreType: 'day', fromDate: '05/24/2026' });
  expect(await marta.titles('2026-05-24')).toEqual(['Club Race']);
});

it('has no threshold test on the day of a race either, until the race goes', async () => {
  const marta = await start();
  const { sessionId: originalSessionId } = await marta.session('2026-05-24', 'Long Run');
  const test = { sessionStackId: 'R.TimeTrial', assessmentSessionType: 'RUN_5K_TIME_TRIAL' };
  await marta.act('replace-session-with-assessment', { originalSessionId, ...test });
  const before = await marta.day('2026-05-24');
  const id = await marta.add('2026-05-24', { racePriority: 'B' });
  await marta.act('restore', { restoreType: 'day', fromDate: '05/24/2026' });
  expect(await marta.titles('2026-05-24')).toEqual(['Club Race']);
  await marta.payloadOf('DELETE', `/vantrix/races/${id}`);
  expect(await marta.day('2026-05-24')).toEqual(before);
});

it.each(['2026-05-13', '2026-05-24'] as const)('restores nothing beside the race of %s', async (day) => {
  const marta = await start();
  const { id } = marta.training(day, day).at(-1)!;
  await marta.coach.act('partialUpdate', { sessionId: id, plannedTotal: '3600' });
  const before = await marta.titles(day);
  const done = marta.training(day, day).flatMap(({ completion, title }) => (completion ? title : []));
  const race = await marta.add(day, { racePriority: 'B' });
  await marta.act('restore', { restoreType: 'day', fromDate: `${day.slice(5).replace('-', '/')}/2026` });
  expect(await marta.titles(day)).toEqual([...done, 'Club Race']);
  await marta.payloadOf('DELETE', `/vantrix/races/${race}`);
  expect(await marta.titles(day)).toEqual(before);
  expect(marta.training(day, day).at(-1)).toMatchObject({ id, plannedSeconds: 3600 });
});

it('gives what was planned for the day of a race another one when the days are changed', async () => {
  const marta = await start();
  const days = { dayOff: 'wed', bikeLongSessionDay: 'sat', runLongSessionDay: 'sun' };
  await marta.add('2026-05-20', { racePriority: 'B' });
  await marta.payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', { body: days });
  expect(await marta.titles('2026-05-18')).toEqual(['Tempo Swim', 'Power Intervals', 'Core Strength']);
});

it('has a session follow the plan whose time alone was changed, and keeps that time', async () => {
  const marta = await start();
  const { sessionId } = await marta.session('2026-05-24', 'Long Run');
  await marta.act('partialUpdate', { sessionId, sessionTime: '10:00 AM', indoor: 'true' });
  await marta.send('POST', '/athletesvcs/member-volume-preference', {
    ...{ swim: { preference: 'standard' }, bike: { preference: 'standard' }, run: { preference: 'low' } },
  });
  const run = { sessionId, sessionTime: '10:00AM', indoor: 'true' };
  expect(await marta.session('2026-05-24', 'Long Run')).toMatchObject({ ...run, plannedTotal: '4800' });
  await marta.act('restore', { restoreType: 'day', fromDate: '05/24/2026' });
  expect(await marta.session('2026-05-24', 'Long Run')).toMatchObject({ sessionTime: '09:00AM', indoor: 'false' });
});
