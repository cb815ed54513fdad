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

const GRADE_SAMPLES = 12;
const STEEPEST_GRADE = 0.25;

export function analyse(recording: Recording): Analysis {
  const { speed, meters, altitude } = recording;
  const heights = altitude && smoothHeightsOf(altitude, recording);
  const climbs = heights && climbsOf(heights);
  if (recording.discipline !== 'run' || !speed) return { ...recording, climbs };

  const levelSpeed = speed.slice();
  for (let index = GRADE_SAMPLES; meters && heights && index < speed.length; index++) {
    const [from, to] = [index - GRADE_SAMPLES, index];
    const grade = (heights[to]! - heights[from]!) / (meters[to]! - meters[from]!);
    if (Math.abs(grade) < STEEPEST_GRADE) levelSpeed[index - GRADE_SAMPLES / 2]! *= costOfGrade(grade);
  }
  return { ...recording, climbs, levelSpeed };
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
