import { expect, it } from 'vitest';
import { activityStatsOf, splitOf } from './stats-wire.ts';

const RUNNER = { discipline: 'run', kilograms: 60 };
const RUN = { seconds: 3495, movingSeconds: 3495, elapsedSeconds: 3495, meters: 10_248, levelMeters: 10_248 };

it("a run's laps have the power of its totals: the watch's, else the computed one", () => {
  const powerOf = (watts?: number) => splitOf({ ...RUN, watts }, RUNNER, new Date(0)).avgGAPower;
  expect([powerOf(403), powerOf()]).toEqual([403, 186]);
});

it('the distance is exact enough for the client to round it, and to reach the same pace', () => {
  const { distance, avgPace } = activityStatsOf({ ...RUN, seconds: 3494 }, RUNNER, true);
  expect([Number(distance).toFixed(1), Math.floor(3494 / Number(distance)), avgPace]).toEqual([
    '10.2',
    340,
    '00:05:40',
  ]);
});
