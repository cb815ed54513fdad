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

export const TOO_LARGE = 'This file is too large.';

const WORDS: [RegExp, Discipline][] = [
  [/^swim/i, 'swim'],
  [/^(cycl|bicycl|bik|rid(e|ing))/i, 'bike'],
  [/^run/i, 'run'],
  [/^strength/i, 'strength'],
];

/** The first word that names one decides: "Run off the bike" is a run, "VirtualRide" a ride. */
function disciplineOf(sport: string): Discipline {
  const words = sport.split(/[^a-zA-Z]+|(?<=[a-z])(?=[A-Z])/);
  return words.map((word) => WORDS.find(([name]) => name.test(word))?.[1]).find(Boolean) ?? 'other';
}

/** A device that has no fix yet may write 0 and 0. */
const withoutFalseFix = (point: Point): Point =>
  point.latitude === 0 && point.longitude === 0 ? { ...point, latitude: NaN, longitude: NaN } : point;

/** The first sample of each lap. */
function lapsOf(points: Point[], lapTimes: number[]): number[] {
  let index = 0;
  const firsts = lapTimes
    .filter(Number.isFinite)
    .sort((a, b) => a - b)
    .map((lapTime) => {
      while (index < points.length && points[index]!.time < lapTime) index++;
      return index;
    });
  return [...new Set([0, ...firsts.filter((first) => first > 1 && first < points.length)])];
}

const MOST_STRIDES_A_MINUTE = 130;

const LONGEST_MS = 48 * 3600 * 1000;

export function recordingFrom({ sport, points: all, lapTimes, pool }: Activity): Recording {
  const points = all
    .filter(({ time }) => Number.isFinite(time))
    .map(withoutFalseFix)
    .sort((a, b) => a.time - b.time);
  const start = points[0]?.time ?? NaN;
  const length = (points.at(-1)?.time ?? NaN) - start;
  if (!(length >= 1000)) refuse('This file holds no recorded activity.');
  if (length > LONGEST_MS) refuse('This file spans more than two days.');

  const recording: Recording = {
    discipline: disciplineOf(sport),
    start,
    seconds: Float64Array.from(points, ({ time }) => (time - start) / 1000),
    laps: lapsOf(points, lapTimes),
    pool,
  };
  for (const name of CHANNELS) {
    const channel = Float64Array.from(points, (point) => (Number.isFinite(point[name]) ? point[name]! : NaN));
    if (channel.some(Boolean)) recording[name] = channel;
  }

  // Most files count one foot.
  if (recording.discipline === 'run') {
    recording.cadence &&= recording.cadence.map((count) => (count > MOST_STRIDES_A_MINUTE ? count : 2 * count));
  }
  recording.meters = distancesOf(recording);
  recording.speed ??= recording.meters && speedsOf(recording.meters, recording.seconds);
  return recording;
}

/** Without gaps: from the device's own count, else from the positions, else from the speed. */
function distancesOf({ seconds, meters, latitude, longitude, speed }: Recording): Channel | undefined {
  if (meters) return countedOn(meters);
  let total = 0;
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

/** Some devices start their count anew with each lap or sport. */
function countedOn(meters: Channel): Channel {
  let [before, count] = [0, 0];
  return meters.map((value) => {
    if (value > 0 && value < count / 2) [before, count] = [before + count, 0];
    count = Math.max(count, value || 0);
    return before + count;
  });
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
