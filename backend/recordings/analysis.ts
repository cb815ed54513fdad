import { noZoneSeconds, type Scale, zoneOf, type ZoneSeconds } from '../prescriptions/zones.ts';
import { type Channel, CHANNELS, type Recording, type Summary } from './recording.ts';
import { costOfGrade } from './terrain.ts';

/** A recording with the channels that are worked out from it. */
export interface Analysis extends Recording {
  /** The seconds that each sample stands for; none after a pause. */
  durations: Channel;
  /** Runs: the speed on level ground that would cost the same. */
  levelSpeed?: Channel;
}

const SHORTEST_PAUSE_SECONDS = 20;
const GRADE_SAMPLES = 12;
const STEEPEST_GRADE = 0.25;

export function analyse(recording: Recording): Analysis {
  const { seconds, speed, meters, altitude } = recording;
  // Some devices write a sample only now and then, so a pause is a gap far longer than the usual one.
  const pause = Math.max(SHORTEST_PAUSE_SECONDS, (4 * seconds.at(-1)!) / seconds.length);
  const durations = new Float64Array(seconds.length);
  for (let index = 1; index < seconds.length; index++) {
    const gap = seconds[index]! - seconds[index - 1]!;
    durations[index] = gap > pause ? 0 : gap;
  }
  if (recording.discipline !== 'run' || !speed) return { ...recording, durations };

  const levelSpeed = speed.slice();
  for (let index = GRADE_SAMPLES; meters && altitude && index < speed.length; index++) {
    const run = meters[index]! - meters[index - GRADE_SAMPLES]!;
    const grade = (altitude[index]! - altitude[index - GRADE_SAMPLES]!) / run;
    if (Math.abs(grade) < STEEPEST_GRADE) levelSpeed[index]! *= costOfGrade(grade);
  }
  return { ...recording, durations, levelSpeed };
}

const SLOWEST_MOVING_SPEED = 0.2;
/** Smaller changes of altitude are the sensor's noise. */
const CLIMB_METERS = 1;
const CALORIES_PER_KILOGRAM_HOUR = 7;

function rounded(value: number | undefined, digits = 0): number | undefined {
  return Number.isFinite(value) ? Number(value!.toFixed(digits)) : undefined;
}

/** The samples from `from` up to, not including, `to`. */
export function summarise(analysis: Analysis, kilograms: number, from = 0, to = analysis.seconds.length): Summary {
  const { durations, discipline } = analysis;

  function measure(channel: Channel | undefined, above = -Infinity) {
    let [seconds, total, min, max] = [0, 0, Infinity, -Infinity];
    for (let index = from; channel && index < to; index++) {
      const value = channel[index]!;
      if (!(value > above)) continue;
      seconds += durations[index]!;
      total += value * durations[index]!;
      if (value < min) min = value;
      if (value > max) max = value;
    }
    return { seconds, total, min, max, mean: total / seconds };
  }

  const before = Math.max(0, from - 1);
  const { seconds } = measure(durations);
  const speed = measure(analysis.speed, SLOWEST_MOVING_SPEED);
  const level = measure(analysis.levelSpeed);
  const heartRate = measure(analysis.heartRate, 0);
  const watts = measure(analysis.watts);
  const cadence = measure(analysis.cadence, 0);
  const altitude = measure(analysis.altitude);
  const celsius = measure(analysis.celsius);
  const meters = analysis.meters && analysis.meters[to - 1]! - analysis.meters[before]!;

  let calories = (CALORIES_PER_KILOGRAM_HOUR * kilograms * seconds) / 3600;
  // A body turns about a quarter of its fuel into work, so a kilojoule at the pedals costs a kilocalorie.
  if (discipline === 'bike' && watts.total) calories = watts.total / 1000;
  if (level.total) calories = (kilograms * level.total) / 1000;

  return {
    seconds: Math.round(seconds),
    movingSeconds: Math.round(speed.seconds || seconds),
    elapsedSeconds: Math.round(analysis.seconds[to - 1]! - analysis.seconds[before]!),
    meters: rounded(meters, 1),
    maxSpeed: rounded(speed.max, 3),
    levelMeters: rounded(level.total) || undefined,
    maxLevelSpeed: rounded(level.max, 3),
    heartRate: rounded(heartRate.mean),
    maxHeartRate: rounded(heartRate.max),
    watts: rounded(watts.mean),
    maxWatts: rounded(watts.max),
    cadence: rounded(cadence.mean),
    maxCadence: rounded(cadence.max),
    ...(analysis.altitude && climbOf(analysis.altitude.subarray(before, to))),
    minAltitude: rounded(altitude.min),
    maxAltitude: rounded(altitude.max),
    celsius: rounded(celsius.mean),
    minCelsius: rounded(celsius.min),
    maxCelsius: rounded(celsius.max),
    calories: rounded(calories),
    pool: analysis.pool,
  };
}

function climbOf(altitudes: Channel): { ascent: number; descent: number } {
  let [ascent, descent, level] = [0, 0, NaN];
  for (const altitude of altitudes) {
    if (Number.isNaN(level)) level = altitude;
    const change = altitude - level;
    if (!(Math.abs(change) >= CLIMB_METERS)) continue;
    if (change > 0) ascent += change;
    else descent -= change;
    level = altitude;
  }
  return { ascent: Math.round(ascent), descent: Math.round(descent) };
}

/** Nothing when the channel or the threshold is missing. */
export function timeInZones(
  { durations }: Analysis,
  channel: Channel | undefined,
  scale: Scale,
  threshold: number | undefined,
): ZoneSeconds | undefined {
  if (!channel || !threshold) return undefined;
  const zones = noZoneSeconds();
  for (let index = 0; index < channel.length; index++) {
    if (channel[index]! >= 0) zones[zoneOf(scale, channel[index]! / threshold) - 1]! += durations[index]!;
  }
  return zones.map(Math.round);
}

const endOf = ({ start, seconds }: Recording) => start + seconds.at(-1)! * 1000;
const richnessOf = (recording: Recording) => recording.seconds.at(-1)! * CHANNELS.filter((n) => recording[n]).length;

/** Several files as one session. Where two devices recorded the same effort, the fuller one counts. */
export function joined(recordings: Recording[]): Recording {
  const parts: Recording[] = [];
  for (const recording of recordings.toSorted((a, b) => richnessOf(b) - richnessOf(a))) {
    const middle = (recording.start + endOf(recording)) / 2;
    if (!parts.some((part) => part.start <= middle && middle <= endOf(part))) parts.push(recording);
  }
  return parts.sort((a, b) => a.start - b.start).reduce(appended);
}

function appended(first: Recording, second: Recording): Recording {
  const concat = (a: Channel | undefined, b: Channel | undefined, shift = 0) => {
    const values = new Float64Array(first.seconds.length + second.seconds.length).fill(NaN);
    if (a) values.set(a);
    if (b) values.set(shift ? b.map((value) => value + shift) : b, first.seconds.length);
    return values;
  };
  const whole: Recording = {
    ...first,
    seconds: concat(first.seconds, second.seconds, first.seconds.at(-1)),
    laps: [...first.laps, ...second.laps.map((lap) => lap + first.seconds.length)],
  };
  for (const name of CHANNELS) if (first[name] || second[name]) whole[name] = concat(first[name], second[name]);
  if (whole.meters) {
    const distanceOf = ({ meters, seconds }: Recording) => meters ?? new Float64Array(seconds.length);
    whole.meters = concat(distanceOf(first), distanceOf(second), distanceOf(first).at(-1));
  }
  return whole;
}
