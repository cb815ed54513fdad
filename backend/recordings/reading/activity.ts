import type { ChannelName, Pool, Totals } from '../recording.ts';

// What the readers of all kinds of file deliver: the file's own words, not yet checked.
// Times are seconds since 1970. A value that the file lacks is missing or NaN.

export type Point = { time: number } & Partial<Record<ChannelName, number>>;

/** A stretch that the device has summed up: a leg, a lap, or one length of a pool. */
export interface Span {
  start: number;
  totals: Totals;
}

export type Pause = [from: number, to: number];

/** One sport of a file. */
export interface Activity extends Span {
  sport: string;
  points: Point[];
  laps: Span[];
  /** Missing when the file does not tell of its timer. */
  pauses?: Pause[];
  /** The file ends before its closing totals. */
  isTorn?: boolean;
  pool?: Pool;
  /** Those that were swum, without the rests. */
  lengths?: Span[];
  /** Seconds by which the watch was ahead of UTC. */
  utcOffset?: number;
  /** When it told so, if that was a moment and no time on its display. */
  offsetToldAt?: number;
}

export const TOO_LARGE = 'This file is too large.';
export const NO_ACTIVITY = 'This file holds no recorded activity.';
/** Of a whole file: more than four days, second by second. */
export const MOST_SAMPLES = 400_000;
export const LONGEST_SECONDS = 7 * 86_400;
/** A swimrun changes sport some fifty times. */
export const MOST_LEGS = 200;
/** A day on a running track has a thousand. */
export const MOST_LAPS = 5000;

export const isKnown = (value: number | undefined): value is number => Number.isFinite(value);

export const median = (values: Iterable<number>): number => {
  const sorted = Float64Array.from(values).sort();
  return sorted[sorted.length >> 1] ?? NaN;
};
