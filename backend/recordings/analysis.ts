import { noZoneSeconds, type Scale, zoneOf, type ZoneSeconds } from '../prescriptions/zones.ts';
import { climbsOf, smoothHeightsOf } from './heights.ts';
import type { Channel, Recording } from './recording.ts';
import { costOfGrade } from './terrain.ts';

/** A recording with the channels that are worked out from it. */
export interface Analysis extends Recording {
  /** The metres gained or, below zero, lost with each sample. */
  climbs?: Channel;
  /** Runs: the speed on level ground that would cost the same. */
  levelSpeed?: Channel;
}

/** The way over which a slope is taken. Where a runner stops, a shorter one makes a cliff of a small rise. */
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

/** Nothing when the channel or the threshold is missing. `seconds` is the timer's total, which the samples may miss by a little. */
export function timeInZones(
  { durations }: Recording,
  seconds: number,
  channel: Channel | undefined,
  scale: Scale,
  threshold: number | undefined,
): ZoneSeconds | undefined {
  if (!channel || !threshold) return undefined;
  const zones = noZoneSeconds();
  let sampled = 0;
  for (let index = 0; index < channel.length; index++) {
    sampled += durations[index]!;
    if (channel[index]! >= 0) zones[zoneOf(scale, channel[index]! / threshold) - 1]! += durations[index]!;
  }
  return zones.map((each) => Math.round((each * seconds) / sampled) || 0);
}
