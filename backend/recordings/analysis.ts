import { noZoneSeconds, type Scale, zoneOf, type ZoneSeconds } from '../prescriptions/zones.ts';
import { climbsOf, smoothHeightsOf } from './heights.ts';
import type { Channel, Recording } from './recording.ts';
import { costOfGrade } from './terrain.ts';

/** A recording plus the channels that are calculated from it. */
export interface Analysis extends Recording {
  /** For each sample, the metres climbed. Negative on a descent. */
  climbs?: Channel;
  /** Only for runs: the grade-adjusted speed, which would take the same effort on level ground. */
  levelSpeed?: Channel;
}

/**
 * The distance over which gradients are measured. Over a shorter one, a small change in altitude while a runner stands
 * still would look like a cliff.
 */
const GRADE_METERS = 80;
const STEEPEST_GRADE = 0.25;

export function analyse(recording: Recording): Analysis {
  const { speed, meters, altitude } = recording;
  const heights = altitude && smoothHeightsOf(altitude, recording);
  const climbs = heights && climbsOf(heights);
  if (recording.discipline !== 'run' || !speed) return { ...recording, climbs };

  const levelSpeed = meters && heights ? levelSpeedOf(speed, meters, heights) : speed;
  return { ...recording, climbs, levelSpeed };
}

function levelSpeedOf(speed: Channel, meters: Channel, heights: Channel): Channel {
  const last = meters.length - 1;
  let [from, to] = [0, 0];
  return speed.map((value, index) => {
    while (meters[from + 1]! <= meters[index]! - GRADE_METERS / 2) from++;
    while (to < last && meters[to]! < meters[index]! + GRADE_METERS / 2) to++;
    const way = meters[to]! - meters[from]!;
    const grade = (heights[to]! - heights[from]!) / way;
    return way >= GRADE_METERS / 2 && Math.abs(grade) < STEEPEST_GRADE ? value * costOfGrade(grade) : value;
  });
}

/**
 * Returns the seconds in each zone, or undefined if the channel or the threshold is missing. The sum of the samples'
 * seconds may differ a little from `total`, the time on the device's timer, so the result is scaled accordingly. With a
 * `reach`, each sample counts for the median zone of all samples at most `reach` seconds before or after it. This evens
 * out an uneven effort, while a sprint that lasts longer than the reach keeps its seconds.
 */
export function timeInZones(
  { seconds, durations }: Recording,
  total: number,
  channel: Channel | undefined,
  scale: Scale,
  threshold: number | undefined,
  reach = 0,
): ZoneSeconds | undefined {
  if (!channel || !threshold) return undefined;
  const zoneAt = channel.map((value) => (value >= 0 ? zoneOf(scale, value / threshold) : 0));
  const [zones, around] = [noZoneSeconds(), noZoneSeconds()];
  let [sampled, known, from, to] = [0, 0, 0, 0];
  const count = (index: number, sign: number) => {
    if (!zoneAt[index]) return;
    around[zoneAt[index] - 1]! += sign * durations[index]!;
    known += sign * durations[index]!;
  };
  for (let index = 0; index < channel.length; index++) {
    sampled += durations[index]!;
    while (to < channel.length && seconds[to]! <= seconds[index]! + reach) count(to++, 1);
    while (seconds[from]! < seconds[index]! - reach) count(from++, -1);
    if (zoneAt[index]) zones[zoneReachedBy(known / 2, around)]! += durations[index]!;
  }
  return zones.map((each) => Math.round((each * total) / sampled) || 0);
}

/** Adds up the seconds from the easiest zone on, and returns the index of the zone in which they reach `seconds`. */
function zoneReachedBy(seconds: number, zoneSeconds: ZoneSeconds): number {
  let [zone, left] = [0, seconds];
  while (zone < zoneSeconds.length - 1 && zoneSeconds[zone]! < left) left -= zoneSeconds[zone++]!;
  return zone;
}
