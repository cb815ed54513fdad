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

/** One value for each sample; NaN where the sensor gave none. */
export type Channel = Float64Array;

/**
 * What a device recorded of one sport, channel by channel, in metres and seconds. A channel that it lacks is missing.
 * Cadence counts steps, turns of the cranks or strokes.
 */
export interface Recording extends Partial<Record<ChannelName, Channel>> {
  discipline: Discipline;
  /** Milliseconds since 1970. */
  start: number;
  /** The seconds by which the watch was ahead of UTC. */
  utcOffset: number;
  /** When each sample was taken, counted from the start. A sample stands for the time since the one before. */
  seconds: Channel;
  /** How much of that time the timer ran. */
  durations: Channel;
  laps: Lap[];
  totals?: Totals;
  pool?: Pool;
}

export interface Lap {
  /** Its first sample. It began with the sample before. */
  from: number;
  totals?: Totals;
}

export interface Pool {
  meters: number;
  inYards: boolean;
}

/** What the device itself has summed up. It holds, whatever the samples say. */
export type Totals = Partial<Omit<Summary, 'pool'>>;

/** The totals of a recording or of one lap. What was not recorded is missing. */
export interface Summary {
  seconds: number;
  movingSeconds: number;
  elapsedSeconds: number;
  meters?: number;
  maxSpeed?: number;
  /** Runs: the distance on level ground that would have cost the same. */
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
  /** Swims: how many, and of which kind, as the FIT format names it. */
  strokes?: number;
  stroke?: string;
  pool?: Pool;
}

export const momentOfSample = ({ start, seconds }: Recording, index: number): Date =>
  new Date(start + seconds[index]! * 1000);

export const startOfLap = (recording: Recording, { from }: Lap): Date =>
  momentOfSample(recording, Math.max(0, from - 1));

/** As the watch showed it. */
export function localStartOf({ start, utcOffset }: Recording): { day: Day; startMinute: number } {
  const { day, minute } = wallClockAt(start, utcOffset);
  return { day, startMinute: minute };
}

/** For each lap, its first sample and the one after its last. */
export const lapRangesOf = ({ laps, seconds }: Recording): [from: number, to: number][] =>
  laps.map(({ from }, index) => [from, laps[index + 1]?.from ?? seconds.length]);
