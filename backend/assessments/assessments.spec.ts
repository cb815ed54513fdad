import { expect, it } from 'vitest';
import type { Assessment } from '#assessments/assessment.records';
import { type Athlete, athleteOf, athletes } from '../account/members.ts';
import { MARTA, NORA, TOM } from '../account/people.ts';
import { attainedBy } from '../gamification/standing.ts';
import { SPORTS } from '../prescriptions/zones.ts';
import { dataFiles } from '../recordings/data-files.ts';
import { filesOf } from '../schedule/completion.ts';
import { linkFiles } from '../schedule/linking.ts';
import { planningBasisOf, seasons } from '../schedule/season/seasons.ts';
import { type Session, sessions, sessionsBetween } from '../schedule/sessions.ts';
import { zonesToWire } from '../schedule/zones-wire.ts';
import { startBackend } from '../testing.ts';
import { confirmedEntriesOf, entriesOf, type Facts } from './entries.ts';
import { plainCircumstances, recordAssessment, removeAssessment } from './record.ts';
import type { Result } from './thresholds.ts';

const TWENTY_MINUTES: Result = { sport: 'bike', test: '20mp', seconds: 1200, watts: 260 };

async function start(memberId = MARTA.id) {
  const { context, as } = await startBackend();
  const athlete = () => athleteOf(context.store, memberId);
  return {
    context,
    athlete,
    as,
    allDone: () => context.store.ownedBy(sessions, memberId).filter(({ completion }) => completion),
    record: (result: Result, facts?: Partial<Facts> & { id?: number }) =>
      recordAssessment(context, { ...plainCircumstances(athlete(), '2026-05-12', 420), result, ...facts }),
    mostRecent: (sport: string) =>
      as(memberId).payloadOf<Assessment | null>('GET', `/athletesvcs/athlete/assess/most-recent/${sport}`),
  };
}

it('seeds a score in each discipline for everybody in training, and leaves thresholds and plans as they are', async () => {
  const { context, athlete, mostRecent } = await start();
  for (const each of context.store.all(athletes)) {
    const { equalizedSwimQor, equalizedBikeQor, equalizedRunQor } = each.profile;
    expect([equalizedSwimQor, equalizedBikeQor, equalizedRunQor].filter(Boolean)).toHaveLength(each.thresholds ? 3 : 0);
    expect([undefined, planningBasisOf(each)]).toContain(context.store.get(seasons, each.id)?.plannedFor);
  }
  expect(athlete().thresholds).toEqual({ swimSecondsPer100m: 104, runSecondsPerKm: 268, runWatts: 255 });
  expect((await mostRecent('run'))?.equalizedQor).toBe(athlete().profile.equalizedRunQor);
  expect(await (await start(NORA.id)).mostRecent('run')).toBeNull();
});

it.each<[Result, Assessment]>([
  [
    { sport: 'swim', course: 'scy', test: '400/200', seconds400: 360, seconds200: 170 },
    { courseType: 'scy', swim400time: '06:00', thresholdLcm: '01:46', swim400timeLcm: '06:42' },
  ],
  [
    { sport: 'swim', course: 'lcm', test: 'MANUAL', secondsPer100: 102 },
    { assessmentMode: 'MANUAL', assessmentType: '400/200', swim100time: '01:42', thresholdLcm: '01:42' },
  ],
  [TWENTY_MINUTES, { assessmentType: '20mp', power: 260, thresholdPower: 246 }],
  [{ sport: 'bike', test: '8mp', seconds: 480, watts: 300 }, { thresholdPower: 271 }],
  [
    { sport: 'bike', test: 'tt_25k', seconds: 2700 },
    { thresholdPower: 192, bike25kTime: '00:45:00', bike15miTime: '00:43:27' },
  ],
  [
    { sport: 'bike', test: 'tt_15m', seconds: 5400 },
    // So slow a ride counts as 1.5 W/kg for the training, and as 1 W/kg for the score.
    { bike15miTime: '01:30:00', bike15miTimeCvent: '01:30:00', thresholdPower: 93, qor: 27 },
  ],
  [
    { sport: 'run', test: 'tt_10k', seconds: 2400 },
    { thresholdPaceKm: '04:06', thresholdPace: '06:36', runThresholdPower: 272, run5kTime: '00:19:11' },
  ],
  [
    { sport: 'run', test: 'MANUAL', watts: 279 },
    { isPace: false, thresholdValue: 279, thresholdPaceKm: '04:00' },
  ],
])('works out %o', async (result, expected) => {
  const { record, mostRecent } = await start();
  record(result);
  expect(await mostRecent(result.sport)).toMatchObject(expected);
});

it('lets the rides to come follow a new test and the completed ones not, until it is removed', async () => {
  const { context, athlete, record } = await start();
  const rides = () =>
    sessionsBetween(context.store, MARTA.id, '2026-05-01', '2026-05-20').filter((s) => s.type === 'bike');
  const targets = () =>
    [rides().find((ride) => ride.completion)!, rides().at(-1)!].map((ride) => zonesToWire(athlete(), ride)[3]!.power);
  const [before, [done, coming]] = [athlete(), targets()];

  const entry = record(TWENTY_MINUTES, { heartRate: 166 });
  expect(athlete().profile).toMatchObject({ bikeFtp: 246, bikeLthr: 166, equalizedBikeQor: entry.scores.equalizedQor });
  expect(targets()[0]).toBe(done);
  expect(Number(targets()[1])).toBeGreaterThan(Number(coming));

  removeAssessment(context, entry);
  expect(athlete()).toEqual(before);
  for (const each of entriesOf(context.store, MARTA.id, 'bike').reverse()) removeAssessment(context, each);
  expect([athlete().profile.bikeFtp, athlete().profile.equalizedBikeQor]).toEqual([228, undefined]);
});

const ftp = (watts: number): Result => ({ sport: 'bike', test: 'MANUAL', watts });

it('scores anew what was recorded under a mistyped entry, but leaves the points and all other sessions', async () => {
  const { context, record, allDone } = await start();
  const { store } = context;
  const before = allDone();
  const planned = sessionsBetween(store, MARTA.id, '2026-05-13', '2026-05-16').filter(({ type }) => type === 'bike');
  const [ride, nextRide] = planned as [Session, Session];
  const file = store.ownedBy(dataFiles, MARTA.id).find((each) => !each.sessionId && each.discipline === 'bike')!;
  const ridden = (session: Session) => linkFiles(store, session, [file]).completion!;
  const completionOf = ({ id }: Session) => store.get(sessions, id)!.completion;
  const right = ridden(ride);
  store.put(sessions, ride);

  const mistyped = record(ftp(128), { heartRate: 105 });
  const wrong = ridden(ride);
  expect(wrong.stress).toBeGreaterThan(2 * right.stress);
  const points = attainedBy(store, MARTA.id);
  const correctedAt = (assessedAt: string) => ({
    ...right,
    creditedScore: wrong.score,
    fitness: { ...right.fitness, assessedAt },
  });
  for (const watts of [182, 228]) record(ftp(watts), { id: mistyped.id, day: '2026-05-11', heartRate: 162 });
  const corrected = correctedAt('2026-05-11T07:00:00');
  expect(completionOf(ride)).toEqual(corrected);
  // Processing the file again, as for other weather, doesn't change the points either.
  expect(ridden(store.get(sessions, ride.id)!)).toEqual(corrected);

  const mistypedAgain = record(ftp(128), { id: mistyped.id });
  const retest = record(ftp(240), { day: '2026-05-14' });
  const [underMistake, under240] = [completionOf(ride), ridden(nextRide)];
  removeAssessment(context, mistypedAgain);
  expect([completionOf(ride), completionOf(nextRide)]).toEqual([underMistake, under240]);
  record(ftp(228), { startMinute: 1080 });
  expect([completionOf(ride), completionOf(nextRide)]).toEqual([correctedAt('2026-05-12T18:00:00'), under240]);
  removeAssessment(context, retest);
  expect(completionOf(nextRide)!.fitness.watts).toBe(228);
  store.put(sessions, nextRide);
  expect(attainedBy(store, MARTA.id)).toBe(points);
  expect(allDone().filter(({ id }) => id !== ride.id)).toEqual(before);
});

it.each(SPORTS)(
  'scores each %s as before when its entry is saved unchanged, or deleted and added again',
  async (sport) => {
    const { context, allDone } = await start();
    const before = allDone();
    const entry = confirmedEntriesOf(context.store, MARTA.id, sport)[0]!;
    const { result } = entry;
    const asSent = 'seconds' in result ? { ...result, seconds: Math.round(result.seconds) } : result;
    recordAssessment(context, { ...entry, result: asSent });
    expect(allDone()).toEqual(before);

    removeAssessment(context, entry);
    expect(allDone()).not.toEqual(before);
    recordAssessment(context, { ...entry, id: undefined });
    expect(allDone()).toEqual(before);
  },
);

it('changes no past session when an athlete tests again and deletes the older entries', async () => {
  const { context, athlete, record, allDone } = await start();
  // Unlike the seed's members, others have no thresholds of their own to go back to.
  context.store.put(athletes, { ...athlete(), untested: undefined });
  const before = allDone();
  record(ftp(260), { heartRate: 170 });
  record({ sport: 'run', test: 'MANUAL', secondsPerKm: 250 });
  record({ sport: 'swim', test: 'MANUAL', course: 'scm', secondsPer100: 95 });
  for (const sport of SPORTS) {
    for (const entry of entriesOf(context.store, MARTA.id, sport).reverse()) removeAssessment(context, entry);
  }
  expect(allDone()).toEqual(before);
});

it('judges a run anew without the heart rate if its threshold was unknown at the time', async () => {
  const { context, athlete, record, allDone } = await start();
  const { store } = context;
  store.put(athletes, { ...athlete(), untested: undefined });
  for (const entry of entriesOf(store, MARTA.id, 'run')) removeAssessment(context, entry);
  const run = (secondsPerKm: number): Result => ({ sport: 'run', test: 'MANUAL', secondsPerKm });
  const estimate = record(run(200), { day: '2026-05-11' });
  const easy = allDone().findLast(({ recipe, completion }) => recipe?.stackId === 'R.Easy' && completion?.recorded)!;
  linkFiles(store, { ...easy, completion: undefined }, filesOf(store, easy));
  record(run(268), { day: '2026-05-13', heartRate: 171 });

  const before = allDone();
  for (const seconds of [300, 200]) record(run(seconds), { id: estimate.id, day: estimate.day });
  expect(allDone()).toEqual(before);
});

it('lets the runs of older stores follow their entry from its day on, judged by pace as they were', async () => {
  const { context, athlete, allDone } = await start();
  const { store } = context;
  const before = allDone();
  for (const session of before) {
    const { fitness, recorded, ...rest } = session.completion!;
    const older = { ...rest, fitness: { ...fitness, assessedAt: undefined } };
    const completion = recorded ? { ...older, recorded: { ...recorded, prefersPower: undefined } } : older;
    store.put(sessions, { ...session, completion });
  }
  const { preferences } = athlete();
  store.put(athletes, { ...athlete(), preferences: { ...preferences, runIntensityMetric: 'Power' } });

  const entry = confirmedEntriesOf(store, MARTA.id, 'run')[0]!;
  const slower: Result = { sport: 'run', test: 'MANUAL', secondsPerKm: 300 };
  const runsSince = (first: string) => before.filter(({ type, day }) => type === 'run' && day >= first);
  const slowerRuns = () => allDone().filter(({ completion }) => completion!.fitness.speed === 1000 / 300);
  for (const day of ['2026-05-01', entry.day]) {
    recordAssessment(context, { ...entry, day, result: slower });
    expect(slowerRuns().map(({ id }) => id)).toEqual(runsSince(day).map(({ id }) => id));
  }
  recordAssessment(context, entry);
  const outcomes = (some: Session[]) =>
    some.map(({ completion }) => [completion!.measure, completion!.score, completion!.stress]);
  expect(outcomes(allDone())).toEqual(outcomes(before));
});

it('goes back to what held before, when the only entry of a discipline is deleted', async () => {
  const { context, athlete, record } = await start(TOM.id);
  const before = athlete();
  function removeAll(): void {
    for (const sport of SPORTS) {
      for (const entry of entriesOf(context.store, TOM.id, sport)) removeAssessment(context, entry);
    }
  }
  const state = ({ thresholds, profile: { bikeFtp, bikeLthr, runLthr } }: Athlete) => [
    thresholds,
    bikeFtp,
    bikeLthr,
    runLthr,
  ];
  removeAll();
  expect(state(athlete())).toEqual(state(before));
  record({ sport: 'bike', test: 'MANUAL', watts: 420 }, { heartRate: 190 });
  record({ sport: 'run', test: 'MANUAL', secondsPerKm: 200 }, { heartRate: 191 });
  record({ sport: 'swim', test: 'MANUAL', course: 'scm', secondsPer100: 70 });
  expect(athlete().profile).toMatchObject({ bikeFtp: 420, bikeLthr: 190, runLthr: 191 });
  removeAll();
  expect(state(athlete())).toEqual(state(before));
});

it('scores anew once the date of birth or the gender is corrected', async () => {
  const { athlete, as, mostRecent } = await start();
  const [before, former] = [athlete().profile.equalizedBikeQor!, await mostRecent('bike')];
  await as(MARTA.id).payloadOf('POST', '/athletesvcs/athlete/user/saveprofile', { dob: '04/17/1960' });
  const present = await mostRecent('bike');
  expect(athlete().profile.equalizedBikeQor).toBeGreaterThan(before);
  expect(present).toMatchObject({ qor: former!.qor, equalizedQor: athlete().profile.equalizedBikeQor });
});

it('counts only the newest confirmed entry, and replaces none of another athlete', async () => {
  const { context, athlete, record, mostRecent } = await start();
  record(TWENTY_MINUTES, { day: '2026-01-10' });
  const { id } = record(TWENTY_MINUTES, { isWaiting: true });
  expect([athlete().profile.bikeFtp, (await mostRecent('bike'))?.thresholdPower]).toEqual([228, 228]);

  record(TWENTY_MINUTES, { id });
  record({ ...TWENTY_MINUTES, watts: 200 }, { startMinute: 60 });
  expect(athlete().profile.bikeFtp).toBe(246);
  expect(() => record(TWENTY_MINUTES, { id: entriesOf(context.store, TOM.id, 'bike')[0]!.id })).toThrow('not exist');
});

it("frees a run of altitude, plans with that, and answers in the member's units", async () => {
  const { context, athlete, record, mostRecent } = await start(TOM.id);
  record(
    { sport: 'run', test: 'MANUAL', secondsPerKm: 300 },
    { weather: { celsius: 10, humidity: 30, elevationMeters: 1655 } },
  );

  expect(await mostRecent('run')).toMatchObject({
    temperature: 50,
    elevation: 5430,
    currentWeight: 181,
    thresholdValue: '08:03',
    thresholdPaceKm: '05:00',
    thresholdPaceEnvKm: '04:51',
  });
  expect(athlete().thresholds?.runSecondsPerKm).toBe(290.505);
  const run = sessionsBetween(context.store, TOM.id, '2026-06-08', '2026-06-14').find(({ type }) => type === 'run');
  expect(run?.recipe?.speed).toBeCloseTo(1000 / 290.505);
});
