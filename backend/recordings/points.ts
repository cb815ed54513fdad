import { refuse } from '../kit/answers.ts';
import type { Discipline } from '../prescriptions/zones.ts';
import { type Channel, type ChannelName, CHANNELS, type Recording } from './recording.ts';
import { metersBetween } from './terrain.ts';

/** One sample as a file has it. A value that it lacks is missing or NaN. */
export type Point = { time: number } & Partial<Record<ChannelName, number>>;

/** What the readers of all kinds of file deliver. Times are milliseconds since 1970. */
export interface Activity {
  /** In the file's own words. */
  sport: string;
  points: Point[];
  lapTimes: number[];
  pool?: Recording['pool'];
}

const WORDS: [RegExp, Discipline][] = [
  [/swim/i, 'swim'],
  [/cycl|bik|ride/i, 'bike'],
  [/run/i, 'run'],
  [/strength/i, 'strength'],
];

const LONGEST_MS = 48 * 3600 * 1000;

export function recordingFrom({ sport, points: all, lapTimes, pool }: Activity): Recording {
  const points = all.filter(({ time }) => Number.isFinite(time)).sort((a, b) => a.time - b.time);
  const start = points[0]?.time ?? NaN;
  const length = (points.at(-1)?.time ?? NaN) - start;
  if (!(length >= 1000)) refuse('This file holds no recorded activity.');
  if (length > LONGEST_MS) refuse('This file spans more than two days.');

  const laps = lapTimes.map((lapTime) => points.findIndex(({ time }) => time >= lapTime));
  const recording: Recording = {
    discipline: WORDS.find(([words]) => words.test(sport))?.[1] ?? 'other',
    start,
    seconds: Float64Array.from(points, ({ time }) => (time - start) / 1000),
    laps: [...new Set([0, ...laps.filter((index) => index > 1)])].sort((a, b) => a - b),
    pool,
  };
  for (const name of CHANNELS) {
    const channel = Float64Array.from(points, (point) => (Number.isFinite(point[name]) ? point[name]! : NaN));
    if (channel.some(Boolean)) recording[name] = channel;
  }

  // Files count one foot.
  if (recording.discipline === 'run') recording.cadence &&= recording.cadence.map((strides) => 2 * strides);
  recording.meters = distancesOf(recording);
  recording.speed ??= recording.meters && speedsOf(recording.meters, recording.seconds);
  return recording;
}

/** Without gaps: from the device's own count, else from the positions, else from the speed. */
function distancesOf({ seconds, meters, latitude, longitude, speed }: Recording): Channel | undefined {
  let total = 0;
  if (meters) return meters.map((value) => (total = Math.max(total, value || 0)));
  if (latitude && longitude) {
    let last = latitude.findIndex(Number.isFinite);
    const at = (index: number) => ({ latitude: latitude[index]!, longitude: longitude[index]! });
    return seconds.map((_, index) => {
      const step = metersBetween(at(last), at(index));
      if (Number.isNaN(step)) return total;
      last = index;
      return (total += step);
    });
  }
  return speed?.map((value, index) => (total += value * (seconds[index]! - seconds[index - 1]!) || 0));
}

const SPEED_SAMPLES = 3;

/** Over a few samples, because positions jitter. */
function speedsOf(meters: Channel, seconds: Channel): Channel {
  return meters.map((distance, index) => {
    const from = Math.max(0, index - SPEED_SAMPLES);
    const time = seconds[index]! - seconds[from]!;
    return time ? (distance - meters[from]!) / time : 0;
  });
}
