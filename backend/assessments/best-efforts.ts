import { YARD_TO_METER } from '#core/constants/units';
import type { Channel, Recording } from '../recordings/recording.ts';
import {
  bestOf,
  hardestStretch,
  over,
  SLACK_METERS,
  type Stretch,
  stretchesOf,
  wayOf,
} from '../recordings/stretches.ts';
import type { Facts } from './entries.ts';
import { TEST_KILOMETERS } from './formulas.ts';

export type TestKind = '400/200' | '20mp' | keyof typeof TEST_KILOMETERS;

const TWENTY_MINUTES = 1200;
const SHORTEST_LONG_POOL = 45;

/** Returns the average of a channel, such as the heart rate, over those samples of a stretch that have a value. */
function average({ durations }: Recording, channel: Channel | undefined, [from, to]: Stretch): number | undefined {
  let [sum, time] = [0, 0];
  for (let index = from + 1; channel && index <= to; index++) {
    if (Number.isNaN(channel[index])) continue;
    sum += channel[index]! * durations[index]!;
    time += durations[index]!;
  }
  return Math.round(sum / time) || undefined;
}

/** Returns the fastest stretch of `length` metres and its time. Time spent standing still counts, as in a race. */
function fastest(recording: Recording, length: number, apartFrom?: Stretch) {
  const way = wayOf(recording);
  const speedOf = (stretch: Stretch) => over(way, stretch) / over(recording.seconds, stretch);
  const isApart = ([from, to]: Stretch) => !apartFrom || to <= apartFrom[0] || from >= apartFrom[1];
  const stretch = bestOf(stretchesOf(way, length - SLACK_METERS).filter(isApart), speedOf);
  return stretch && { stretch, seconds: Math.round(length / speedOf(stretch)) };
}

type Found = Pick<Facts, 'result' | 'heartRate'> | undefined;

function swimTest(recording: Recording): Found {
  const { inYards = false, meters = 0 } = recording.pool ?? {};
  const unit = inYards ? YARD_TO_METER : 1;
  const long = fastest(recording, 400 * unit);
  const short = long && fastest(recording, 200 * unit, long.stretch);
  if (!long || !short) return undefined;
  const course = inYards ? 'scy' : meters >= SHORTEST_LONG_POOL ? 'lcm' : 'scm';
  // The faster half of the 400 is a 200 as well, so the best 200 took at most half as long as the 400.
  const seconds200 = Math.min(short.seconds, Math.floor(long.seconds / 2));
  return { result: { sport: 'swim', test: '400/200', course, seconds400: long.seconds, seconds200 } };
}

function powerTest(recording: Recording): Found {
  const { seconds, watts, heartRate } = recording;
  const best = watts && hardestStretch(recording, watts, seconds, TWENTY_MINUTES);
  if (!best || best.average < 1) return undefined;
  return {
    result: { sport: 'bike', test: '20mp', seconds: TWENTY_MINUTES, watts: Math.round(best.average) },
    heartRate: average(recording, heartRate, best.stretch),
  };
}

/** Returns a test's result, or undefined if the recording is too short or lacks the values for the test. */
export function testIn(recording: Recording, test: TestKind): Found {
  if (test === '400/200') return swimTest(recording);
  if (test === '20mp') return powerTest(recording);
  const best = fastest(recording, TEST_KILOMETERS[test] * 1000);
  if (!best) return undefined;
  const values = { seconds: best.seconds, watts: average(recording, recording.watts, best.stretch) };
  const isRun = test === 'tt_5k' || test === 'tt_10k';
  return {
    result: isRun ? { sport: 'run', test, ...values } : { sport: 'bike', test, ...values },
    heartRate: average(recording, recording.heartRate, best.stretch),
  };
}
