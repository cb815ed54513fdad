import type { Day } from '#core/time/days';
import { wallClockAt } from '../places/time-zones.ts';
import type { Discipline } from '../prescriptions/zones.ts';

export const CHANNELS = [
  'meters',
  'speed',
  'heartRate',
  'watts',
  'cadence',
  'altitude',
  'latitude',
  'longitude',
  'celsius',
] as const;

export type ChannelName = (typeof CHANNELS)[number];

/** One value for each sample, or NaN if the sensor gave none. */
export type Channel = Float64Array;

/**
 * One leg as a device recorded it, with a channel for each kind of value, in metres and seconds. Channels without data
 * are missing. Cadence is steps, turns of the cranks or strokes per minute.
 */
export interface Recording extends Partial<Record<ChannelName, Channel>> {
  discipline: Discipline;
  /** When the recording started, in milliseconds since 1970. */
  start: number;
  /** The seconds by which the watch was ahead of UTC. */
  utcOffset: number;
  /**
   * When each sample was taken, in seconds since the start. A sample's values apply to the time since the previous
   * sample.
   */
  seconds: Channel;
  /** For each sample, how many seconds the timer was running since the previous one. */
  durations: Channel;
  laps: Lap[];
  totals?: Totals;
  pool?: Pool;
}

export interface Lap {
  /**
   * The index of the lap's first sample. The lap began at the time of the sample before it; the first lap began with
   * the recording.
   */
  from: number;
  totals?: Totals;
}

export interface Pool {
  meters: number;
  inYards: boolean;
}

/**
 * The totals that the device itself has written. They take precedence over the samples, except for a run's best pace.
 */
export type Totals = Partial<Omit<Summary, 'pool'>>;

/** The totals of a recording or of one lap. Values that weren't recorded are missing. */
export interface Summary {
  seconds: number;
  movingSeconds: number;
  elapsedSeconds: number;
  meters?: number;
  maxSpeed?: number;
  /** Only for runs: the distance on level ground that would take the same effort. */
  levelMeters?: number;
  maxLevelSpeed?: number;
  heartRate?: number;
  maxHeartRate?: number;
  watts?: number;
  maxWatts?: number;
  cadence?: number;
  maxCadence?: number;
  ascent?: number;
  descent?: number;
  minAltitude?: number;
  maxAltitude?: number;
  celsius?: number;
  minCelsius?: number;
  maxCelsius?: number;
  calories?: number;
  /** Only for swims: the number of strokes, and their kind as the FIT format names it, such as "freestyle". */
  strokes?: number;
  stroke?: string;
  pool?: Pool;
}

export const momentOfSample = ({ start, seconds }: Recording, index: number): Date =>
  new Date(start + seconds[index]! * 1000);

export const startOfLap = (recording: Recording, { from }: Lap): Date =>
  momentOfSample(recording, Math.max(0, from - 1));

/** Returns the start in the watch's local time. */
export function localStartOf({ start, utcOffset }: Recording): { day: Day; startMinute: number } {
  const { day, minute } = wallClockAt(start, utcOffset);
  return { day, startMinute: minute };
}

/** Returns for each lap the index of its first sample, and the index after its last. */
export const lapRangesOf = ({ laps, seconds }: Recording): [from: number, to: number][] =>
  laps.map(({ from }, index) => [from, laps[index + 1]?.from ?? seconds.length]);
