import type { Channel, Recording } from './recording.ts';

/** A part of a recording, from the end of one sample to the end of a later one. */
export type Stretch = [from: number, to: number];

/**
 * A whole recording counts as a stretch if it reaches this share of `gain`. A watch that is stopped at the finish line
 * often measures a little less than the race's distance.
 */
const SHORTEST_SHARE = 0.98;

/**
 * For each sample, returns the shortest stretch that ends there and over which `measure`, such as time or distance,
 * grows by at least `gain`. Leaves out samples that have none. If the whole recording is only slightly too short,
 * returns it as the only stretch.
 */
export function stretchesOf(measure: Channel, gain: number): Stretch[] {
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

export const over = (totals: Channel, [from, to]: Stretch): number => totals[to]! - totals[from]!;

export const bestOf = (stretches: Stretch[], merit: (stretch: Stretch) => number): Stretch | undefined =>
  stretches.reduce<Stretch | undefined>((best, each) => (best && merit(best) >= merit(each) ? best : each), undefined);

/** A tolerance for distances, since lengths in yards don't add up exactly. */
export const SLACK_METERS = 0.1;

/** Returns the distance up to each sample, in metres. */
export const wayOf = ({ meters, seconds }: Recording): Channel =>
  runningTotal(seconds.length, (total, index) => Math.max(total, meters?.[index] || 0));

/**
 * Returns the stretch with the highest average of a channel. `gain` is the length of the stretch, in the unit of
 * `measure`, which is time or distance. A stop lowers the average, as it does in a race.
 */
export function hardestStretch({ seconds, durations }: Recording, channel: Channel, measure: Channel, gain: number) {
  const amount = runningTotal(seconds.length, (total, index) => total + (channel[index] || 0) * durations[index]!);
  const averageOf = (stretch: Stretch) => over(amount, stretch) / over(seconds, stretch);
  const stretch = bestOf(stretchesOf(measure, gain), averageOf);
  return stretch && { stretch, average: averageOf(stretch) };
}
