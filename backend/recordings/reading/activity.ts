import type { ChannelName, Pool, Totals } from '../recording.ts';

// The readers of all file formats return these types, with the values as they are in the file, not yet checked. Times
// are seconds since 1970. A value that the file lacks is missing or NaN.

export type Point = { time: number } & Partial<Record<ChannelName, number>>;

/** A part of a recording for which the device has written totals: a leg, a lap or one length of a pool. */
export interface Span {
  start: number;
  totals: Totals;
}

export type Pause = [from: number, to: number];

/** One leg of a recorded file. A triathlon's file has several. */
export interface Activity extends Span {
  sport: string;
  points: Point[];
  laps: Span[];
  /** Missing if the file has no timer events. */
  pauses?: Pause[];
  /** Whether the file breaks off before its final totals. */
  isTorn?: boolean;
  pool?: Pool;
  /** The pool lengths that were swum, without the rests. */
  lengths?: Span[];
  /** Seconds by which the watch was ahead of UTC. */
  utcOffset?: number;
  /** When the watch wrote `utcOffset`. Missing if the file has no offset, or if its times are local ones. */
  offsetToldAt?: number;
}

export const TOO_LARGE = 'This file is too large.';
export const NO_ACTIVITY = 'This file holds no recorded activity.';
/** The limit for all samples of a file together: more than four days with a sample each second. */
export const MOST_SAMPLES = 400_000;
export const LONGEST_SECONDS = 7 * 86_400;
/** The limit for a whole file. For comparison: a swimrun changes sport some fifty times. */
export const MOST_LEGS = 200;
/** The limit for each leg. For comparison: a day on a running track has a thousand laps. */
export const MOST_LAPS = 5000;

export const isKnown = (value: number | undefined): value is number => Number.isFinite(value);

export const median = (values: Iterable<number>): number => {
  const sorted = Float64Array.from(values).sort();
  return sorted[sorted.length >> 1] ?? NaN;
};
