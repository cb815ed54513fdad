import type { Discipline } from '../../prescriptions/zones.ts';
import { type Channel, type ChannelName, CHANNELS, type Totals } from '../recording.ts';
import { isKnown, LONGEST_SECONDS, median, type Point } from './activity.ts';

type Range = [least: number, most: number];

/** The fastest plausible speeds, in metres per second. */
export const FASTEST: Record<Discipline, number> = { swim: 3, run: 12, bike: 35, strength: 12, other: 60 };

const RANGES: Record<ChannelName, Range> = {
  meters: [0, 5_000_000],
  speed: [0, FASTEST.other],
  heartRate: [25, 240],
  watts: [0, 2500],
  cadence: [0, 250],
  altitude: [-450, 9000],
  latitude: [-90, 90],
  longitude: [-180, 180],
  celsius: [-60, 70],
};

/** The plausible range of each total. Some exclude 0, which devices write for values that they haven't measured. */
const TOTAL_RANGES: Partial<Record<keyof Totals, Range>> = {
  seconds: [0, LONGEST_SECONDS],
  movingSeconds: [1, LONGEST_SECONDS],
  elapsedSeconds: [0, LONGEST_SECONDS],
  meters: RANGES.meters,
  heartRate: RANGES.heartRate,
  maxHeartRate: RANGES.heartRate,
  watts: [1, RANGES.watts[1]],
  maxWatts: [1, RANGES.watts[1]],
  cadence: [1, RANGES.cadence[1]],
  maxCadence: [1, RANGES.cadence[1]],
  ascent: [0, 50_000],
  descent: [0, 50_000],
  celsius: RANGES.celsius,
  maxCelsius: RANGES.celsius,
  calories: [0, 50_000],
  strokes: [0, 1_000_000],
};

const isWithin = (value: unknown, [least, most]: Range) => typeof value === 'number' && value >= least && value <= most;

/** Returns the totals that are present and plausible, with strokes only for swims. */
export function possibleTotals(totals: Totals, discipline: Discipline): Totals {
  const ranges = { ...TOTAL_RANGES, maxSpeed: [0.01, FASTEST[discipline]] } as Record<string, Range>;
  const possible = Object.entries(totals).filter(([name, value]) =>
    ranges[name] ? isWithin(value, ranges[name]) : value,
  );
  const { strokes, stroke, ...others } = Object.fromEntries(possible) as Totals;
  return discipline === 'swim'
    ? { ...others, ...(isKnown(strokes) && { strokes }), ...(stroke && { stroke }) }
    : others;
}

/** Returns the channels that have any data, with NaN for implausible values. */
export function channelsOf(points: Point[]): Partial<Record<ChannelName, Channel>> {
  // A device that hasn't found its position yet may write 0 for both coordinates.
  const hasFix = ({ latitude, longitude }: Point) =>
    (latitude || longitude) && isWithin(latitude, RANGES.latitude) && isWithin(longitude, RANGES.longitude);
  const channels: Partial<Record<ChannelName, Channel>> = {};
  for (const name of CHANNELS) {
    const isPosition = name === 'latitude' || name === 'longitude';
    const channel = Float64Array.from(points, (point) =>
      (isPosition ? hasFix(point) : isWithin(point[name], RANGES[name])) ? point[name]! : NaN,
    );
    if (channel.some(isPosition ? isKnown : Boolean)) channels[name] = channel;
  }
  return channels;
}

const NEIGHBOURS = 7;
const ALTITUDE_LEEWAY_METERS = 30;

/** Sets altitudes far from their neighbours to NaN. An altimeter records such values while it settles. */
export function withoutFalseHeights(altitude: Channel, seconds: Channel): Channel {
  // Well above sea level, an altitude of exactly 0 means that none was measured.
  const hasFalseZeros = median(altitude.filter((height) => !!height)) > 2 * ALTITUDE_LEEWAY_METERS;
  const known = [...altitude.keys()].filter((at) => isKnown(altitude[at]) && !(hasFalseZeros && altitude[at] === 0));
  const kept = altitude.map(() => NaN);
  known.forEach((at, place) => {
    const from = Math.max(0, Math.min(place - NEIGHBOURS, known.length - 2 * NEIGHBOURS - 1));
    const around = known.slice(from, from + 2 * NEIGHBOURS + 1);
    const leeway = ALTITUDE_LEEWAY_METERS + (seconds[around.at(-1)!]! - seconds[around[0]!]!) / 2;
    if (Math.abs(altitude[at]! - median(around.map((index) => altitude[index]!))) <= leeway) kept[at] = altitude[at]!;
  });
  return kept;
}
