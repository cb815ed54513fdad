import { describe, expect, it } from 'vitest';
import { dayOfStamp } from '#core/time/days';
import type { GeneticsData } from '#diagnostics/genetics/genetics.records';
import type { QuellspanProfile } from '#diagnostics/quellspan/quellspan.records';
import { coachValuesOf } from '#diagnostics/quellspan/ratings';
import type { TavrinWeek, TrainingStressMetricsRow, TrainingStressSeries } from '#diagnostics/stress/stress.records';
import type { SwimFormRecord } from '#diagnostics/swim-form/swim-form.records';
import type { WeekWorkload } from '#schedule/schedule.records';
import { athleteOf } from '../account/members.ts';
import { DANIEL, LUCIA, MARTA, PRIYA } from '../account/people.ts';
import { plainCircumstances, recordAssessment } from '../assessments/record.ts';
import { hoursAndMinutes } from '../kit/clock.ts';
import { sum } from '../kit/sum.ts';
import { resourcesFor } from '../prescriptions/resources.ts';
import { ZONES } from '../prescriptions/zones.ts';
import { completeByHand } from '../schedule/completion.ts';
import { stressOf } from '../schedule/scores.ts';
import { replan } from '../schedule/season/planner.ts';
import { enterRace } from '../schedule/season/race-calendar.ts';
import { plannedStressOf, sessions, sessionsBetween, textsOf } from '../schedule/sessions.ts';
import { startBackend } from '../testing.ts';
import { type Answers, bestMatchOf } from './swim-form/classify.ts';

const ATHLETE = '/athletesvcs/athlete';
const TODAY = '2026-05-13';

describe('training', () => {
  it('gives nine weeks that agree with the week grid and with the sessions', async () => {
    const { as, context } = await startBackend();
    const { payloadOf } = as();
    const read = <Payload>(path: string) => payloadOf<Payload>('GET', `${ATHLETE}/${path}?startDate=04052026`);
    const { weeks } = await payloadOf<{ weeks: [WeekWorkload] }>('POST', `${ATHLETE}/schedule/weekworkload`, {
      body: { weekStartDate: '05/04/2026' },
    });
    const volume = await read<TrainingStressSeries[]>('training-stress/volume');
    const stress = await read<TrainingStressSeries[]>('training-stress/ulv');
    const scores = await read<TavrinWeek[]>('tavrin-weekly/');

    const { swim, bike, run, achievements } = weeks[0];
    expect(volume.map((series) => hoursAndMinutes(series.trainingSessionStress![0]!.totalPlanned!))).toEqual(
      [swim, bike, run].map((time) => time?.planned),
    );
    expect(scores.map(({ tavrinScores }) => tavrinScores!.composite)).toEqual([
      achievements,
      expect.any(Number),
      ...Array<null>(7).fill(null),
    ]);

    const rides = sessionsBetween(context.store, MARTA.id, '2026-05-04', '2026-05-10').filter((s) => s.type === 'bike');
    const week = stress[1]!.trainingSessionStress![0]!;
    expect(week).toMatchObject({
      startDateOfWeek: Date.UTC(2026, 4, 4),
      totalPlanned: sum(rides.map(plannedStressOf)),
      totalActual: sum(rides.map(({ completion }) => completion?.stress ?? 0)),
      longSessionPlanned: plannedStressOf(rides.toSorted((a, b) => b.plannedSeconds - a.plannedSeconds)[0]!),
    });
    expect(sum(ZONES.map((zone) => week[`z${zone}Actual`]!))).toBe(week.totalActual);
  });

  it('lets the daily load follow what is completed and what is moved', async () => {
    const { as, context } = await startBackend();
    const { store } = context;
    context.now = () => new Date('2026-05-13T20:00Z');
    async function rows(from = '13052025') {
      const path = `${ATHLETE}/training-stress-metrics?startDate=${from}&endDate=13052027`;
      const all = await as().payloadOf<TrainingStressMetricsRow[]>('GET', path);
      const ofBike = all.filter(({ discipline }) => discipline === 'bike');
      return Object.fromEntries(ofBike.map((row) => [dayOfStamp(row.activityDate), row]));
    }
    const before = await rows();
    const past = Object.values(before).flatMap(({ actualRts }) => actualRts ?? []);
    expect(before[TODAY]!.actualRts).toBeCloseTo(before['2026-05-12']!.actualRts! * 0.75, 0);
    expect(before[TODAY]!.actualRtsSeven).toBeCloseTo(sum(past.slice(-7)) / 7, 0);
    expect(before[TODAY]!.actualDrv).toBeCloseTo(sum(past.slice(-42)) / 42, 0);
    expect(before['2026-05-14']!.actualRts).toBeNull();
    expect(Object.values(await rows('13052026'))[0]).toEqual(before[TODAY]);

    const [ride, next] = sessionsBetween(store, MARTA.id, TODAY, '2026-05-31').filter(({ type }) => type === 'bike');
    const done = completeByHand(athleteOf(store, MARTA.id), ride!, 3600, { warmUp: 1, mainSet: 3 });
    store.put(sessions, done);
    store.put(sessions, { ...next!, day: '2026-06-01' });
    const after = await rows();
    expect(after[TODAY]!.actualRts! - before[TODAY]!.actualRts!).toBeCloseTo(done.completion!.stress, 0);
    expect(before[next!.day]!.plannedRts! - after[next!.day]!.plannedRts!).toBeCloseTo(plannedStressOf(next!), 0);
    expect(after['2026-06-01']!.blendedRts).toBeGreaterThan(before['2026-06-01']!.blendedRts!);

    store.put(sessions, { ...done, day: '2026-05-14' });
    expect((await rows())['2026-05-14']!.actualRts).toBeGreaterThan(done.completion!.stress);
  });

  it('counts a race by the sports of its legs, and done as planned for what was planned', async () => {
    const { as, context } = await startBackend();
    const { store } = context;
    const athlete = athleteOf(store, MARTA.id);
    const read = async () => {
      const path = `${ATHLETE}/training-stress/ulv?startDate=04052026&noOfWeeks=1`;
      const series = await as().payloadOf<TrainingStressSeries[]>('GET', path);
      return series.map(({ trainingSessionStress }) => trainingSessionStress![0]!);
    };
    const enter = (distanceId: number) => {
      const race = { athleteId: MARTA.id, name: 'Race', location: '', day: '2026-05-10', distanceId };
      return enterRace(store, athlete, { ...race, priority: 'C' }).entry;
    };
    const before = await read();
    const half = enter(3);
    const done = completeByHand(athlete, half, half.plannedSeconds, { warmUp: 1, mainSet: 3 });
    store.put(sessions, done);

    const after = await read();
    const [swim, bike, run] = after.map(({ totalActual }, index) => totalActual! - before[index]!.totalActual!);
    expect(after.map(({ totalPlanned }, index) => totalPlanned! - before[index]!.totalPlanned!)).toEqual([
      swim,
      bike,
      run,
    ]);
    expect([swim! + bike! + run!, plannedStressOf(half)]).toEqual(Array(2).fill(done.completion!.stress));
    expect([swim! > 20, run! > 2 * swim!, bike! > run!]).toEqual([true, true, true]);
    const heldBack = completeByHand(athlete, half, half.plannedSeconds, { warmUp: 1, mainSet: 6 });
    expect(heldBack.completion!.stress).toBeLessThan(0.8 * done.completion!.stress);

    const tenK = enter(8);
    const atThreshold = stressOf('run', [0, 0, 0, tenK.plannedSeconds, 0, 0]);
    expect(Math.abs(plannedStressOf(tenK) / atThreshold - 1)).toBeLessThan(0.1);
  });

  it("keeps the coach's ratings, and takes them from nobody else", async () => {
    const { as } = await startBackend();
    const read = () => as().payloadOf<QuellspanProfile>('GET', `${ATHLETE}/quellspan`);
    const before = await read();
    const values = coachValuesOf(before);
    const save = async (aspwCoach: string, coachId?: number) => {
      const body = { ...values, bikeQvx: { ...values.bikeQvx, aspwCoach } };
      return (await as(MARTA.id, coachId).send('POST', `${ATHLETE}/coach/updateqvx`, { body })).statusCode;
    };

    expect(before.bikeQvx.aspw).toBeGreaterThan(0);
    expect(await save('0')).toBe(403);
    for (const wrong of ['11', '2.5', '-2', '']) expect(await save(wrong, DANIEL.id)).toBe(400);
    await save('0', DANIEL.id);
    const overallAerobicStress = Number(before.bikeQvx.aspm) / 2;
    expect(await read()).toEqual({ ...before, bikeQvx: { ...before.bikeQvx, aspwCoach: '0', overallAerobicStress } });
    await save('-1', DANIEL.id);
    expect(await read()).toEqual(before);
  });
});

describe('genetics', () => {
  async function start(memberId: number) {
    const { as, server } = await startBackend();
    const url = '/geneticsvcs/athlete/genetics';
    const headers = { authorization: `Bearer ${as(memberId).token}`, 'x-desired-language': 'de' };
    return {
      read: async () => (await server.inject({ url: `${url}/getGeneInfoWithResult`, headers })).json<GeneticsData>(),
      async upload(text: string) {
        const payload = new FormData();
        payload.append('file', new Blob([text]), 'genome.txt');
        return (await server.inject({ method: 'POST', url: `${url}/manual/upload`, headers, payload })).statusCode;
      },
    };
  }

  it.each([
    ['one column', '#rs699\t1\t1\tGG\nrs1815739\t11\t1\tCT\nrs4343\t17\t2\tGG\nrs699\t1\t3\t--\nrs4880\t6\t4\tAA'],
    ['two columns', 'rs1815739\t11\t1\tT\tC\r\nrs4343\t17\t2\tG\tG\r\nrs699\t1\t3\tC\tC\r\nrs4880\t6\t4\tA\tA\r\n'],
  ])('reads a genotype in %s, and keeps the results when the next file is of no use', async (_, text) => {
    const { read, upload } = await start(MARTA.id);
    expect([await upload(text), await upload('rs1\t1\t1\tAA')]).toEqual([200, 400]);

    const { genetics, geneEffectSummary } = await read();
    const own = genetics!.flatMap(({ gene, genetics }) =>
      genetics!.filter(({ isMemberResult }) => isMemberResult).map(({ result }) => `${gene} ${result}`),
    );
    expect(own).toEqual(['ACTN3 TC', 'ACE GG', 'SOD2 AA']);
    expect(geneEffectSummary!.map(({ geneEffectScore }) => geneEffectScore)).toEqual([
      75,
      undefined,
      'Very high',
      undefined,
    ]);
    expect(geneEffectSummary![2]!.geneEffectDisplayString).toBe('Sehr hoch');
  });

  it('lists only the categories while the perk is locked', async () => {
    const { read, upload } = await start(PRIYA.id);
    expect(await upload('rs4343\t17\t2\tGG')).toBe(403);
    expect(await read()).toMatchObject({ genetics: [], geneEffectSummary: { length: 4 } });
  });
});

describe('swim form', () => {
  const answers: Answers = {
    swamInSwimTeam: 'false',
    swim400MetersWithoutStopping: 'true',
    outOfBreath: 'false',
    openWaterSwim: 'false',
    swimSlowWithPullBuoy: 'false',
    breathBothSides: 'false',
    swimMindSet: 'neutral',
    drivenRating: '6',
    threeStrokesProficient: '5',
    armsHitLanes: 'false',
    strokeRateActual: '2.6',
  };
  const swinging = { armsHitLanes: 'true', openWaterSwim: 'true', strokeRateActual: '1.4' };

  it.each([
    [
      'lightweight',
      { swimMindSet: 'anxious', swim400MetersWithoutStopping: 'false', drivenRating: '3', outOfBreath: 'true' },
    ],
    ['tarzan', { swimMindSet: 'frustrated', outOfBreath: 'true', drivenRating: '9', strokeRateActual: '1.5' }],
    ['overglider', {}],
    ['overkicker', { swimSlowWithPullBuoy: 'true', outOfBreath: 'true', strokeRateActual: '2.0' }],
    ['swinger', swinging],
    ['classic', { swamInSwimTeam: 'true', breathBothSides: 'true', swimMindSet: 'confident', strokeRateActual: '1.9' }],
  ])('can find the type %s', (typeId, changes) =>
    expect(bestMatchOf({ answers: { ...answers, ...changes } })).toBe(typeId),
  );

  it('follows the answers until the athlete picks a type, whose drill the coming swims get', async () => {
    const { as, context } = await startBackend();
    const post = async (path: string, body = {}, memberId = LUCIA.id) =>
      (await as(memberId).send('POST', `${ATHLETE}/swimform/${path}`, { body })).statusCode;
    const read = async () => (await as(LUCIA.id).payloadOf<SwimFormRecord>('POST', `${ATHLETE}/swimform/get`)).swimForm;
    const hasFistDrill = (from: string, to: string) =>
      sessionsBetween(context.store, LUCIA.id, from, to)
        .filter(({ type }) => type === 'swim')
        .map((swim) => resourcesFor(textsOf(swim)).some(({ title }) => title === 'Fist Drill'));

    expect([await post('tarzan'), await post('save', { ...answers, outOfBreath: undefined })]).toEqual([400, 400]);
    expect([await post('save', answers, PRIYA.id), await post('tarzan', {}, PRIYA.id)]).toEqual([403, 403]);
    expect(await read()).toEqual({ swimFormReviewed: false });

    await post('save', answers);
    await post('save', { ...answers, ...swinging });
    expect(await read()).toMatchObject({ swimForm: 'swinger', swimFormReviewed: true });
    expect([await post('dolphin'), await post('overkicker'), await post('save', answers)]).toEqual([400, 200, 200]);
    expect(await read()).toEqual({ ...answers, swimForm: 'overkicker', swimFormReviewed: true });

    expect(new Set(hasFistDrill('2026-05-01', TODAY))).toEqual(new Set([false]));
    expect(new Set(hasFistDrill('2026-05-14', '2026-05-24'))).toEqual(new Set([true]));
    replan(context, LUCIA.id);
    expect(new Set(hasFistDrill('2026-05-14', '2026-05-24'))).toEqual(new Set([true]));
  });

  it("gives Marta's build in inches, the years she has swum, and her newest test or threshold", async () => {
    const { as, context } = await startBackend();
    const read = () => as().payloadOf('POST', `${ATHLETE}/swimform/get`);
    expect(await read()).toMatchObject({
      swimForm: { swimForm: 'classic' },
      profile: { height: expect.closeTo(67.3, 1) as number, apeIndexName: 'Positive', swimAge: 7 },
      assessment: { css: '00:01:44', css400: '00:06:46' },
    });
    await as().payloadOf('POST', `${ATHLETE}/user/saveprofile`, { swimStartDate: '03/01/2024' });
    const facts = plainCircumstances(athleteOf(context.store, MARTA.id), TODAY, 0);
    recordAssessment(context, {
      ...facts,
      result: { sport: 'swim', test: 'MANUAL', course: 'scm', secondsPer100: 99 },
    });
    expect(await read()).toMatchObject({
      profile: { swimAge: 2 },
      assessment: { assessmentDate: '2026-05-13T00:00:00', css: '00:01:39' },
    });
  });
});
