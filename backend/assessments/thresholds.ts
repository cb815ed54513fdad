import type { CourseType } from '#assessments/assessment.records';
import { type Weather, yieldIn } from '../places/weather.ts';
import { hourWatts, POOL_FACTORS, roadWatts, runPaceAt, runWattsAt, slowingFrom, TEST_KILOMETERS } from './formulas.ts';

/** The times are for 100, 200 and 400 yards or metres, whichever the pool is measured in. */
export type SwimResult = { sport: 'swim'; course: CourseType } & (
  { test: 'MANUAL'; secondsPer100: number } | { test: '400/200'; seconds400: number; seconds200: number }
);

export type BikeResult = { sport: 'bike' } & (
  | { test: 'MANUAL'; watts: number }
  | { test: '20mp' | '8mp'; seconds: number; watts: number }
  | { test: 'tt_15m' | 'tt_25k'; seconds: number; watts?: number }
);

export type RunResult = { sport: 'run' } & (
  | { test: 'MANUAL'; secondsPerKm: number }
  | { test: 'MANUAL'; watts: number }
  | { test: 'tt_5k' | 'tt_10k'; seconds: number; watts?: number }
);

/** A test's result, or a threshold that the athlete already knows ("MANUAL"). */
export type Result = SwimResult | BikeResult | RunResult;

/** An unrounded threshold. The pace of a swim is converted to a 25-metre pool. */
export type Threshold =
  | { sport: 'swim'; secondsPer100m: number }
  | { sport: 'bike'; watts: number }
  | { sport: 'run'; secondsPerKm: number; watts: number };

/**
 * The minimum thresholds for a ride without power values, as traffic and hills may have slowed it. The first is for the
 * score. The second is for the training: workouts for a lower threshold would be too slow to ride.
 */
const [LEAST_SCORED_WATTS_PER_KG, LEAST_TRAINED_WATTS_PER_KG] = [1, 1.5];

function swimPace(result: SwimResult): number {
  const pace = result.test === 'MANUAL' ? result.secondsPer100 : (result.seconds400 - result.seconds200) / 2;
  return pace / POOL_FACTORS[result.course];
}

function bikeWatts(result: BikeResult, kilograms: number): number {
  switch (result.test) {
    case 'MANUAL':
      return result.watts;
    case '20mp':
    case '8mp':
      return hourWatts(result.watts, result.seconds);
    default: {
      const { test, seconds, watts } = result;
      if (watts) return hourWatts(watts, seconds);
      return Math.max(roadWatts(TEST_KILOMETERS[test], seconds, kilograms), LEAST_SCORED_WATTS_PER_KG * kilograms);
    }
  }
}

function runPaceAndPower(result: RunResult, kilograms: number): { secondsPerKm: number; watts: number } {
  if (result.test === 'MANUAL') {
    return 'watts' in result
      ? { secondsPerKm: runPaceAt(result.watts, kilograms), watts: result.watts }
      : { secondsPerKm: result.secondsPerKm, watts: runWattsAt(result.secondsPerKm, kilograms) };
  }
  const kilometers = TEST_KILOMETERS[result.test];
  const slowing = slowingFrom(kilometers);
  const secondsPerKm = (result.seconds / kilometers) * slowing;
  return { secondsPerKm, watts: result.watts ? result.watts / slowing : runWattsAt(secondsPerKm, kilograms) };
}

export function thresholdOf(result: Result, kilograms: number): Threshold {
  switch (result.sport) {
    case 'swim':
      return { sport: 'swim', secondsPer100m: swimPace(result) };
    case 'bike':
      return { sport: 'bike', watts: bikeWatts(result, kilograms) };
    case 'run':
      return { sport: 'run', ...runPaceAndPower(result, kilograms) };
  }
}

/**
 * Returns the threshold on which the training is based. For a ride without power values, it has a higher minimum than
 * the threshold for the score.
 */
export function trainingThresholdOf(result: Result, kilograms: number): Threshold {
  const threshold = thresholdOf(result, kilograms);
  if (threshold.sport !== 'bike' || ('watts' in result && result.watts)) return threshold;
  return { ...threshold, watts: Math.max(threshold.watts, LEAST_TRAINED_WATTS_PER_KG * kilograms) };
}

/** Returns a threshold with speed and power multiplied by `factor`. */
export function scaled(threshold: Threshold, factor: number): Threshold {
  switch (threshold.sport) {
    case 'swim':
      return { ...threshold, secondsPer100m: threshold.secondsPer100m / factor };
    case 'bike':
      return { ...threshold, watts: threshold.watts * factor };
    case 'run':
      return { ...threshold, secondsPerKm: threshold.secondsPerKm / factor, watts: threshold.watts * factor };
  }
}

/**
 * Removes the effect of heat and altitude from a threshold. A swim's stays as it is, as the water is assumed to be the
 * same everywhere.
 */
export const normalise = (local: Threshold, weather: Weather): Threshold =>
  local.sport === 'swim' ? local : scaled(local, 1 / yieldIn(weather));
