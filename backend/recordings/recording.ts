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
 * What a device recorded, channel by channel, in metres and seconds. A channel that it lacks is missing.
 * Cadence counts steps, turns of the cranks or strokes.
 */
export interface Recording extends Partial<Record<ChannelName, Channel>> {
  discipline: Discipline;
  /** Milliseconds since 1970. */
  start: number;
  /** When each sample was taken, counted from the start. A sample stands for the time since the one before. */
  seconds: Channel;
  /** The first sample of each lap. */
  laps: number[];
  pool?: { meters: number; inYards: boolean };
}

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
  pool?: Recording['pool'];
}

export const momentOfSample = ({ start, seconds }: Recording, index: number): Date =>
  new Date(start + seconds[index]! * 1000);

/** For each lap, its first sample and the one after its last. */
export const lapRangesOf = ({ laps, seconds }: Recording): [from: number, to: number][] =>
  laps.map((from, index) => [from, laps[index + 1] ?? seconds.length]);
