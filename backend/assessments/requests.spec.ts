import { describe, expect, it } from 'vitest';
import type { Assessment } from '#assessments/assessment.records';
import type { TrainingIntensities } from '#assessments/intensity.records';
import { athleteOf } from '../account/members.ts';
import { MARTA, TOM } from '../account/people.ts';
import { recipeFor } from '../prescriptions/prescribe.ts';
import { fitnessOf, type Sport } from '../prescriptions/zones.ts';
import { dataFiles } from '../recordings/data-files.ts';
import { fromRecipe, newSession, sessions } from '../schedule/sessions.ts';
import { startSchedule } from '../schedule/testing.ts';
import { entriesOf } from './entries.ts';

const ASSESS = '/athletesvcs/athlete/assess';
const COMMON = {
  assessmentDate: '05/12/2026',
  trainAssessTime: '7:30pm',
  currentWeight: '80',
  temperature: 15,
  humidity: 50,
  elevation: 200,
};
const RIDE = { assessmentType: '20mp', assessmentTime: '00:20:00', power: '260', ahr: '' };

async function start(memberId = MARTA.id) {
  const { context, scheduleOf } = await startSchedule();
  const member = scheduleOf(memberId);
  const envelope = (body: object) => ({ header: {}, body });
  const swims = `/athletesvcs/member/${memberId}/threshold-history/swim`;
  return {
    store: context.store,
    member,
    athlete: () => athleteOf(context.store, memberId),
    post: (path: string, body: object) => member.send('POST', `${ASSESS}/${path}`, envelope(body)),
    save: (sport: Sport, body: object) =>
      member.send('POST', sport === 'swim' ? swims : `${ASSESS}/save${sport}`, envelope({ ...COMMON, ...body })),
    list: (sessionType: Sport) =>
      member.payloadOf<Assessment[]>('POST', `${ASSESS}/past`, envelope({ athleteId: member.token, sessionType })),
  };
}

it.each<[Sport, object, string]>([
  ['bike', { ...RIDE, assessmentDate: '05/16/2026' }, 'future'],
  ['bike', { ...RIDE, assessmentType: 'tt_5k' }, 'assessmentType'],
  ['bike', { ...RIDE, power: '' }, 'power'],
  ['bike', { ...RIDE, bikeId: 3 }, 'bike does not exist'],
  ['bike', { thresholdValue: '0' }, 'thresholdValue'],
  ['run', { thresholdValue: '02:44' }, 'thresholdValue'],
  ['run', { thresholdValue: 250, currentWeight: 205 }, 'currentWeight'],
  ['run', { thresholdValue: 250, elevation: 3001 }, 'elevation'],
  ['swim', { assessmentType: '400/200', courseType: 'scm', swim400time: '06:01', swim200time: '03:01' }, 'swim200time'],
])('refuses a %s of %o', async (sport, body, reason) => {
  expect((await (await start()).save(sport, body)).json().body.response.msg).toContain(reason);
});

it("keeps to the caller's own entries and token", async () => {
  const { store, post, save } = await start();
  const { id } = entriesOf(store, TOM.id, 'bike')[0]!;
  const answers = [
    await save('bike', { ...RIDE, id }),
    await post('delete', { sessionType: 'bike', assessmentId: id }),
    await post(`bike/${id}/comments`, { comments: 'Mine' }),
    await post('past', { athleteId: 'another token', sessionType: 'bike' }),
  ];
  expect(answers.map(({ statusCode }) => statusCode)).toEqual([404, 404, 404, 403]);
});

it('keeps notes, and every digit, through an edit that changes nothing', async () => {
  const { store, post, save, list } = await start(TOM.id);
  const { id } = (await list('bike'))[0]!;
  await post(`bike/${id}/comments`, { comments: 'One\\nTwo' });
  const [[shown], [stored]] = [await list('bike'), entriesOf(store, TOM.id, 'bike')];
  expect(shown?.comments).toBe('One\nTwo');

  expect((await save('bike', shown!)).statusCode).toBe(200);
  expect(entriesOf(store, TOM.id, 'bike')).toEqual([{ ...stored, place: expect.objectContaining({ city: 'Austin' }) }]);
});

it('converts a pace per mile to power and back', async () => {
  const { post } = await start(TOM.id);
  const convert = async (way: string, thresholdValue: unknown) =>
    (await post(`convert/${way}`, { currentWeight: 181, thresholdValue })).json().body.response;
  expect([await convert('pace-to-power', '08:00'), await convert('power-to-pace', 297)]).toEqual([297, '00:08:00']);
});

describe('a test session with a file', () => {
  async function linked(sport: Sport, stackId: string) {
    const all = await start();
    const { store, member, athlete } = all;
    const day = '2026-05-12';
    const recipe = recipeFor(athlete(), stackId, 1);
    const common = { athleteId: MARTA.id, day, startMinute: 600 };
    const session = newSession(store, { ...common, type: sport, origin: 'athlete', ...fromRecipe(recipe) });
    const fitness = fitnessOf(athlete(), sport);
    const clock = { start: Date.parse(`${day}T10:00Z`), utcOffset: 0 };
    const simulation = { seed: 'test', ...clock, recipe, fitness, effort: 1, share: 1 };
    const file = { ...common, id: store.nextId('data-files'), discipline: sport, seconds: 3600, simulation };
    store.put(sessions, session);
    store.put(dataFiles, { ...file, kind: 'fit' });
    const ids = { sessionId: session.id, trainingsessionFileMetaId: file.id };
    await member.act('link', ids);
    const found = async () => (await all.list(sport)).filter(({ assessmentDate }) => assessmentDate === '05/12/2026');
    return { ...all, found, act: (action: string) => member.act(action, ids) };
  }

  it.each<[Sport, string, (entry: Assessment) => number, number]>([
    ['bike', 'BIKE_20_MIN_POWER_TEST', (entry) => entry.power!, 228],
    ['run', 'RUN_5K_TIME_TRIAL', (entry) => parseInt(String(entry.assessmentTime).slice(3)), 22],
    ['swim', 'S.CSS.Test', (entry) => parseInt(entry.swim400time!) * 60 + Number(entry.swim400time!.slice(3)), 416],
  ])('yields the best effort of a %s, until it is unlinked', async (sport, stackId, measure, expected) => {
    const { found, act } = await linked(sport, stackId);
    const entries = await found();
    expect(entries).toMatchObject([{ updateFtpRequired: true }]);
    expect(measure(entries[0]!) / expected).toBeCloseTo(1, 1);
    await act('unlinkFiles');
    expect(await found()).toEqual([]);
  });

  it('does not offer again what was discarded', async () => {
    const { found, act, post } = await linked('bike', 'BIKE_20_MIN_POWER_TEST');
    const { sessionActualAssessmentId } = (await found())[0]!;
    await post('delete', { sessionType: 'bike', assessmentId: null, sessionActualAssessmentId });
    await act('unlinkFiles');
    await act('link');
    expect(await found()).toEqual([]);
  });

  it('counts once it is confirmed, and then outlives the file', async () => {
    const { found, act, save, athlete } = await linked('bike', 'BIKE_20_MIN_POWER_TEST');
    const { sessionActualAssessmentId } = (await found())[0]!;
    expect(athlete().profile.bikeFtp).toBe(228);
    await save('bike', { ...RIDE, sessionActualAssessmentId });
    await act('unlinkFiles');
    expect([await found(), athlete().profile.bikeFtp]).toMatchObject([[{ updateFtpRequired: false }], 246]);
  });
});

it.each([
  ['a run with a file', '2026-05-12', 'Tempo Run', 1],
  ['a ride done by hand', '2026-05-13', 'Threshold Intervals', 0],
])('makes %s the test that it was, and takes all of that back', async (_, day, title, yielded) => {
  const { member, list } = await start();
  const wasTested = async () => (await list('run')).filter(({ updateFtpRequired }) => updateFtpRequired).length;
  const { sessionId, sessionType, actualTotal } = await member.session(day, title);
  const byHand = { sessionId, actualTotal: 3600, wuCompletion: 1, msCompletion: 3 };
  if (!actualTotal) await member.act('partialUpdate', byHand);
  const before = await member.day(day);

  const assessmentSessionType = sessionType === 'run' ? 'RUN_5K_TIME_TRIAL' : 'BIKE_20_MIN_POWER_TEST';
  await member.act('replace-session-with-assessment', { originalSessionId: sessionId, assessmentSessionType });
  const test = (await member.day(day)).sessions.find(({ isAthleteCreated }) => isAthleteCreated === 'true')!;
  const { achievement, linkedFiles } = test;
  expect([Number(achievement) > 90, linkedFiles?.length, await wasTested()]).toEqual([true, yielded, yielded]);

  const reverted = { restoreType: 'session', fromDate: day, fromSessionId: test.sessionId };
  for (const again of [reverted, reverted]) await member.act('restore', again);
  expect(await member.day(day)).toEqual(before);
  expect(await wasTested()).toBe(0);
});

it('gives the zones of a session in the same weather, and normalised ones beside them', async () => {
  const { store, member } = await start();
  const weather = { celsius: 35, humidity: 60, elevationMeters: 300 };
  const common = { athleteId: MARTA.id, day: '2026-05-14', startMinute: 600, origin: 'athlete', weather } as const;
  store.put(sessions, newSession(store, { ...common, type: 'run', title: 'Hot' }));
  const { zones } = await member.session('2026-05-14', 'Hot');

  const body = { swimUnits: 'yards', runUnits: 'kms', temperature: 35, humidity: 60, elevation: 300 };
  const { run, swim } = await member.payloadOf<TrainingIntensities>('POST', '/athletesvcs/athlete/ti/get', { body });
  const { paceThen, paceRange, thenPower, hr } = zones![3]!;
  expect(run![3]).toMatchObject({ thenPace: paceThen, thenPower, pace: '00:04:28', power: '255' });
  expect([run![3]!.paceRange, run![3]!.hr]).toEqual([paceRange, hr].map((range) => range!.replace(/00:0| /g, '')));
  expect(swim![3]).toMatchObject({ pace: '00:01:35', paceRange: '1:38-1:32' });
});
