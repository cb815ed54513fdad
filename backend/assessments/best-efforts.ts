import { YARD_TO_METER } from '#core/constants/units';
import type { Channel, Recording } from '../recordings/recording.ts';
import type { Facts } from './entries.ts';
import { TEST_KILOMETERS } from './formulas.ts';

export type TestKind = '400/200' | '20mp' | keyof typeof TEST_KILOMETERS;

/** From the end of one sample to the end of a later one. */
type Stretch = [from: number, to: number];

const TWENTY_MINUTES = 1200;
/** A watch that is stopped at the line has often measured a little less. */
const SHORTEST_SHARE = 0.98;
const SHORTEST_LONG_POOL = 45;

/** Every shortest stretch over which a growing measure gains so much; the whole, where that is only just too short. */
function stretchesOf(measure: Channel, gain: number): Stretch[] {
  const stretches: Stretch[] = [];
  for (let from = 0, to = 1; to < measure.length; to++) {
    while (measure[to]! - measure[from + 1]! >= gain) from++;
    if (measure[to]! - measure[from]! >= gain) stretches.push([from, to]);
  }
  const isNearlyEnough = measure.at(-1)! - measure[0]! >= gain * SHORTEST_SHARE;
  return !stretches.length && isNearlyEnough ? [[0, measure.length - 1]] : stretches;
}

function runningTotal(length: number, next: (total: number, index: number) => number): Channel {
  const totals = new Float64Array(length);
  for (let index = 0, total = 0; index < length; index++) totals[index] = total = next(total, index);
  return totals;
}

const over = (totals: Channel, [from, to]: Stretch) => totals[to]! - totals[from]!;

const bestOf = (stretches: Stretch[], merit: (stretch: Stretch) => number) =>
  stretches.reduce<Stretch | undefined>((best, each) => (best && merit(best) >= merit(each) ? best : each), undefined);

/** Over the samples that have a value. */
function average({ durations }: Recording, channel: Channel | undefined, [from, to]: Stretch): number | undefined {
  let [sum, time] = [0, 0];
  for (let index = from + 1; channel && index <= to; index++) {
    if (Number.isNaN(channel[index])) continue;
    sum += channel[index]! * durations[index]!;
    time += durations[index]!;
  }
  return Math.round(sum / time) || undefined;
}

/** A stop counts, as it does in a race. */
function fastest({ meters, seconds }: Recording, length: number, apartFrom?: Stretch) {
  const covered = runningTotal(seconds.length, (total, index) => Math.max(total, meters?.[index] || 0));
  const speedOf = (stretch: Stretch) => over(covered, stretch) / over(seconds, stretch);
  const isApart = ([from, to]: Stretch) => !apartFrom || to <= apartFrom[0] || from >= apartFrom[1];
  // Lengths in yards do not add up exactly.
  const stretch = bestOf(stretchesOf(covered, length - 0.1).filter(isApart), speedOf);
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
  // Whoever swam the 400 has swum half of it in half the time.
  const seconds200 = Math.min(short.seconds, Math.floor(long.seconds / 2));
  return { result: { sport: 'swim', test: '400/200', course, seconds400: long.seconds, seconds200 } };
}

function powerTest(recording: Recording): Found {
  const { seconds, durations, watts, heartRate } = recording;
  const work = runningTotal(seconds.length, (total, index) => total + (watts?.[index] || 0) * durations[index]!);
  const powerOf = (stretch: Stretch) => over(work, stretch) / over(seconds, stretch);
  const best = bestOf(stretchesOf(seconds, TWENTY_MINUTES), powerOf);
  if (!best || powerOf(best) < 1) return undefined;
  return {
    result: { sport: 'bike', test: '20mp', seconds: TWENTY_MINUTES, watts: Math.round(powerOf(best)) },
    heartRate: average(recording, heartRate, best),
  };
}

/** Nothing where the recording is too short for the test, or lacks what it measures. */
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
