import type { Analysis } from './analysis.ts';
import type { Channel, Summary } from './recording.ts';

const SLOWEST_MOVING_SPEED = 0.2;
/** How long a best pace must be held, so that a few quick steps or a sensor's error don't count. */
const BEST_PACE_SECONDS = 20;
const CALORIES_PER_KILOGRAM_HOUR = 7;

const known = (value: number) => (Number.isFinite(value) ? value : undefined);

/** Calculates the totals of the samples from index `from` up to, but not including, `to`. They aren't rounded. */
export function measureSamples(analysis: Analysis, kilograms: number, from: number, to: number): Summary {
  const { durations, discipline } = analysis;

  function measure(channel: Channel | undefined, above = -Infinity) {
    let [seconds, total, min, max] = [0, 0, Infinity, -Infinity];
    for (let index = from; channel && index < to; index++) {
      const value = channel[index]!;
      if (!(value > above) || !durations[index]) continue;
      seconds += durations[index]!;
      total += value * durations[index]!;
      if (value < min) min = value;
      if (value > max) max = value;
    }
    return { seconds, total, min: known(min), max: known(max), mean: known(total / seconds) };
  }

  /** Returns the highest average over `BEST_PACE_SECONDS`, or the average of all samples if they last less. */
  function bestHeld(channel: Channel | undefined): number | undefined {
    let [start, seconds, total, best] = [from, 0, 0, 0];
    for (let index = from; channel && index < to; index++) {
      seconds += durations[index]!;
      total += durations[index]! * (channel[index]! || 0);
      while (seconds - durations[start]! >= BEST_PACE_SECONDS) {
        seconds -= durations[start]!;
        total -= durations[start]! * (channel[start++]! || 0);
      }
      if (seconds >= BEST_PACE_SECONDS || (index === to - 1 && !best)) best = Math.max(best, total / seconds);
    }
    return best || undefined;
  }

  const [before, last] = [Math.max(0, from - 1), Math.max(0, to - 1)];
  const { seconds } = measure(durations);
  const speed = measure(analysis.speed, SLOWEST_MOVING_SPEED);
  const level = measure(analysis.levelSpeed, SLOWEST_MOVING_SPEED);
  const heartRate = measure(analysis.heartRate, 0);
  const watts = measure(analysis.watts);
  const cadence = measure(analysis.cadence, 0);
  const altitude = measure(analysis.altitude);
  const celsius = measure(analysis.celsius);
  const meters = analysis.meters && analysis.meters[last]! - analysis.meters[before]!;
  const climbs = analysis.climbs?.subarray(from, to);

  let calories = (CALORIES_PER_KILOGRAM_HOUR * kilograms * seconds) / 3600;
  // A body turns about a quarter of its fuel into work, so a kilojoule at the pedals costs a kilocalorie.
  if (discipline === 'bike' && watts.total) calories = watts.total / 1000;
  if (level.total) calories = (kilograms * level.total) / 1000;

  return {
    seconds,
    movingSeconds: analysis.speed ? speed.seconds : seconds,
    elapsedSeconds: analysis.seconds[last]! - analysis.seconds[before]!,
    meters,
    maxSpeed: discipline === 'run' ? bestHeld(analysis.speed) : speed.max,
    levelMeters: (Number(meters) * level.total) / speed.total || undefined,
    maxLevelSpeed: bestHeld(analysis.levelSpeed),
    heartRate: heartRate.mean,
    maxHeartRate: heartRate.max,
    watts: watts.mean,
    maxWatts: watts.max,
    cadence: cadence.mean,
    maxCadence: cadence.max,
    ascent: climbs?.reduce((total, change) => total + Math.max(0, change), 0),
    descent: climbs?.reduce((total, change) => total - Math.min(0, change), 0),
    minAltitude: altitude.min,
    maxAltitude: altitude.max,
    celsius: celsius.mean,
    minCelsius: celsius.min,
    maxCelsius: celsius.max,
    calories,
    strokes: discipline === 'swim' && analysis.cadence ? cadence.total / 60 : undefined,
    pool: analysis.pool,
  };
}
