import type { CourseType } from '#assessments/assessment.records';
import { MILE_TO_KM, YARD_TO_METER } from '#core/constants/units';

export const TEST_KILOMETERS = { tt_15m: 15 * MILE_TO_KM, tt_25k: 25, tt_5k: 5, tt_10k: 10 };

/**
 * How long the same number of yards or metres takes in each kind of pool, relative to a 25-metre pool: yards are
 * shorter, and a 50-metre pool has fewer push-offs from the wall.
 */
export const POOL_FACTORS: Record<CourseType, number> = { scy: YARD_TO_METER, scm: 1, lcm: 1.02 };

/** Returns the power needed to overcome air and rolling resistance on a flat road, with a bike of 9 kilograms. */
export function roadWatts(kilometers: number, seconds: number, kilograms: number): number {
  const speed = (kilometers * 1000) / seconds;
  return 0.2 * speed ** 3 + 0.05 * (kilograms + 9) * speed;
}

/** Returns the time for a distance at this power: the inverse of `roadWatts`, found by bisection. */
export function roadSeconds(kilometers: number, watts: number, kilograms: number): number {
  let [fast, slow] = [1, 86_400];
  while (slow - fast > 0.001) {
    const middle = (fast + slow) / 2;
    if (roadWatts(kilometers, middle, kilograms) > watts) fast = middle;
    else slow = middle;
  }
  return slow;
}

/** Returns the power that can be held for an hour, estimated from the power held for `seconds`. */
export const hourWatts = (watts: number, seconds: number): number => watts * (seconds / 3600) ** 0.05;

/**
 * Returns the factor that converts a race's pace to the threshold pace, by Riegel's formula. The threshold pace is that
 * of a 15-kilometre race, which takes about an hour.
 */
export const slowingFrom = (raceKilometers: number): number => (15 / raceKilometers) ** 0.06;

export const raceSeconds = (kilometers: number, thresholdSecondsPerKm: number): number =>
  (kilometers * thresholdSecondsPerKm) / slowingFrom(kilometers);

const RUN_JOULES_PER_KG_AND_KM = 1080;

export const runWattsAt = (secondsPerKm: number, kilograms: number): number =>
  (RUN_JOULES_PER_KG_AND_KM * kilograms) / secondsPerKm;

export const runPaceAt = (watts: number, kilograms: number): number => (RUN_JOULES_PER_KG_AND_KM * kilograms) / watts;
