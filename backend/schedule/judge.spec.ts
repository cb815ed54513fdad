import { expect, it } from 'vitest';
import { athleteOf } from '../account/members.ts';
import { MARTA } from '../account/people.ts';
import { recipeFor } from '../prescriptions/prescribe.ts';
import { stepsOf } from '../prescriptions/workout.ts';
import { fitnessOf, rangeOf, type Scale, type Sport, type Zone } from '../prescriptions/zones.ts';
import type { Recording } from '../recordings/recording.ts';
import { startBackend } from '../testing.ts';
import { completeByFiles, completeByHand } from './completion.ts';
import { sessionToWire } from './session-wire.ts';
import { fromRecipe, newSession, workoutOf } from './sessions.ts';

type Effort = (second: number) => number;

async function start(sport: Sport, stackId: string) {
  const { store } = (await startBackend()).context;
  const athlete = athleteOf(store, MARTA.id);
  const fitness = fitnessOf(athlete, sport);
  const session = newSession(store, {
    ...{ athleteId: athlete.id, day: '2026-05-12', startMinute: 600, type: sport, origin: 'plan' },
    weather: { celsius: 15, humidity: 50, elevationMeters: 0 },
    ...fromRecipe(recipeFor(athlete, stackId, 5, { seconds: 3600 })),
  });
  const asked = stepsOf(workoutOf(session)!).flatMap(({ zone, seconds }) =>
    Array.from({ length: seconds }, () => rangeOf(sport, zone).target),
  );

  /** Returns how a recorded session is judged. The efforts are given as shares of the threshold. */
  function judged(effort: Effort, heart?: Effort) {
    const channel = (of: Effort, threshold = 0) => Float64Array.from({ length: 3601 }, (_, at) => of(at) * threshold);
    const speed = channel(effort, fitness.speed);
    let way = 0;
    const recording: Recording = {
      ...{ discipline: sport, start: 0, utcOffset: 0, laps: [{ from: 0 }] },
      seconds: channel((at) => at, 1),
      durations: channel((at) => Math.min(at, 1), 1),
      ...(sport === 'bike' && { watts: channel(effort, fitness.watts) }),
      ...(sport === 'run' && { speed, meters: speed.map((each) => (way += each)) }),
      heartRate: heart && channel(heart, fitness.heartRate),
    };
    const done = completeByFiles(athlete, session, [], [recording]);
    return { ...done.completion!, shownBy: sessionToWire(store, athlete, done).plannedULV?.intensityType };
  }
  const reported = (mainSet: number) =>
    completeByHand(athlete, session, session.plannedSeconds, { warmUp: 1, mainSet }).completion!.score;
  return { judged, reported, asked };
}

const inZone = (scale: Scale, zone: Zone) => () => rangeOf(scale, zone).target;

it('takes an easy ride on a hilly road for a good one, and an hour at threshold for none', async () => {
  const { judged } = await start('bike', 'B.Easy');
  // Five minutes uphill, five downhill, and no power in every tenth second.
  const hilly = judged((at) => (at % 10 === 0 ? 0 : at % 600 < 300 ? 0.9 : 0.5));
  expect(hilly.score).toBeGreaterThan(70);
  expect(hilly.zoneSeconds[2]).toBeGreaterThan(1750);
  expect(judged(inZone('bike', 2)).score).toBeGreaterThan(85);
  expect(judged(inZone('bike', 3)).score).toBeGreaterThan(40);
  expect(judged(inZone('bike', 4)).score).toBeLessThan(35);
});

it('counts every second of a sprint', async () => {
  const { judged, asked } = await start('bike', 'B.Sprints');
  const { score, zoneSeconds } = judged((at) => (asked[at - 1] ?? 0.5) * (at % 3 === 0 ? 0.93 : 1.05));
  expect(score).toBeGreaterThan(90);
  expect(zoneSeconds[5]).toBe(asked.filter((share) => share > 1.2).length);
});

it('listens to the heart where the pace says that an easy run was none', async () => {
  const { judged } = await start('run', 'R.Easy');
  const jog = judged(inZone('run', 3), inZone('heartRate', 2));
  expect([jog.measure, jog.shownBy, jog.score! > 80]).toEqual(['HR', 'HR', true]);
  expect(judged(inZone('run', 2), inZone('heartRate', 3))).toMatchObject({ measure: 'PACE', shownBy: 'PACE' });
  expect(judged(inZone('run', 4), inZone('heartRate', 4)).score).toBeLessThan(35);
});

it('takes a test for done, whatever its result, and an easy hour for none', async () => {
  const { judged, reported, asked } = await start('bike', 'BIKE_20_MIN_POWER_TEST');
  const tested = (share: number, heart?: Effort) => judged((at) => (asked[at - 1] === 1 ? share : 0.5), heart).score;
  expect([0.8, 1, 1.15].map((share) => tested(share))).toEqual([100, 100, 100]);
  expect(tested(0.7, inZone('heartRate', 4))).toBe(100);
  expect(tested(0.7, inZone('heartRate', 2))).toBeLessThan(60);
  // Enough hard riding in total, but only 150 seconds at a time.
  expect(judged((at) => (at % 300 < 150 ? 1 : 0.5)).score).toBeLessThan(90);
  // Reported by hand at 120, 80 and 70 % of the planned intensity.
  expect([reported(1), reported(5), reported(6)! < 70]).toEqual([100, 100, true]);
});

it('takes a tenth too much or too little, reported by hand, for a small fault', async () => {
  const { reported } = await start('bike', 'B.Easy');
  const scores = [2, 3, 4, 5].map((mainSet) => reported(mainSet)!);
  expect(scores[1]).toBe(100);
  for (const tenth of [scores[0]!, scores[2]!]) expect([tenth > 65, tenth < 90]).toEqual([true, true]);
  expect(scores[3]).toBeLessThan(scores[2]!);
});

it.each(['R.Long', 'B.Sprints'])(
  'scores another session in place of %s no better than its lowest intensity',
  async (stackId) => {
    const { reported } = await start(stackId === 'R.Long' ? 'run' : 'bike', stackId);
    const [lowest, different] = [reported(13)!, reported(14)!];
    expect([different > 0, different <= lowest]).toEqual([true, true]);
  },
);
