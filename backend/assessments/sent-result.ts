import { between, type Bounds, BOUNDS, swim200Bounds } from '#assessments/bounds';
import { MILE_TO_KM } from '#core/constants/units';
import type { MeasurementSystem } from '#core/profile/profile.records';
import { durationIn, durationText } from '../kit/clock.ts';
import { choiceIn, type Fields, isAbsent, rangeIn } from '../kit/fields.ts';
import type { Sport } from '../prescriptions/zones.ts';
import type { BikeResult, Result, RunResult, SwimResult } from './thresholds.ts';

// A request doesn't say whether it saves a test or a threshold that the athlete already knows. Only in the latter case
// does it contain a threshold.

const secondsIn = (body: Fields, name: string, [min, max]: Bounds) =>
  durationIn(body, name, durationText(min), durationText(max));

export const wattsIn = (body: Fields, name: string): number => rangeIn(body, name, ...BOUNDS.power);

/** Reads the power of a test. Without a power meter, a form sends nothing or 0. */
const measuredWattsIn = (body: Fields, name: string) =>
  isAbsent(body[name]) || Number(body[name]) === 0 ? undefined : wattsIn(body, name);

export function secondsPerKmIn(body: Fields, name: string, system: MeasurementSystem): number {
  return secondsIn(body, name, BOUNDS.runPace[system]) / (system === 'standard' ? MILE_TO_KM : 1);
}

function swimIn(body: Fields): SwimResult {
  choiceIn(body, 'assessmentType', ['400/200']);
  const swim = { sport: 'swim', course: choiceIn(body, 'courseType', ['scy', 'scm', 'lcm']) } as const;
  if (!isAbsent(body['swim100time'])) {
    return { ...swim, test: 'MANUAL', secondsPer100: secondsIn(body, 'swim100time', BOUNDS.swimPace[swim.course]) };
  }
  const seconds400 = secondsIn(body, 'swim400time', BOUNDS.swim400);
  const [fastest, slowest] = swim200Bounds(seconds400);
  const seconds200 = secondsIn(body, 'swim200time', [fastest, Math.floor(slowest)]);
  return { ...swim, test: '400/200', seconds400, seconds200 };
}

/** The shortest and longest time of each test. For 25 km, the bike form accepts times as short as for 15 miles. */
const WIDEST = { ...BOUNDS.duration, tt_25k: [BOUNDS.duration.tt_15m[0], BOUNDS.duration.tt_25k[1]] } as const;

function bikeIn(body: Fields): BikeResult {
  const sport = 'bike';
  if (!isAbsent(body['thresholdValue'])) return { sport, test: 'MANUAL', watts: wattsIn(body, 'thresholdValue') };
  const test = choiceIn(body, 'assessmentType', ['20mp', '8mp', 'tt_15m', 'tt_25k']);
  const seconds = secondsIn(body, 'assessmentTime', WIDEST[test]);
  return test === '20mp' || test === '8mp'
    ? { sport, test, seconds, watts: wattsIn(body, 'power') }
    : { sport, test, seconds, watts: measuredWattsIn(body, 'power') };
}

function runIn(body: Fields, system: MeasurementSystem): RunResult {
  const sport = 'run';
  if (!isAbsent(body['thresholdValue'])) {
    return String(body['thresholdValue']).includes(':')
      ? { sport, test: 'MANUAL', secondsPerKm: secondsPerKmIn(body, 'thresholdValue', system) }
      : { sport, test: 'MANUAL', watts: wattsIn(body, 'thresholdValue') };
  }
  const test = choiceIn(body, 'assessmentType', ['tt_5k', 'tt_10k']);
  const seconds = secondsIn(body, 'assessmentTime', WIDEST[test]);
  return { sport, test, seconds, watts: measuredWattsIn(body, 'runAssessmentPower') };
}

export function resultIn(body: Fields, sport: Sport, system: MeasurementSystem): Result {
  if (sport === 'swim') return swimIn(body);
  return sport === 'bike' ? bikeIn(body) : runIn(body, system);
}

/** Whether a form would accept this result of a test. */
export function isPlausible(result: Result): boolean {
  if (result.test === 'MANUAL') return true;
  if (result.sport === 'swim') {
    return between(result.seconds400, BOUNDS.swim400) && between(result.seconds200, swim200Bounds(result.seconds400));
  }
  return between(result.seconds, WIDEST[result.test]) && (!result.watts || between(result.watts, BOUNDS.power));
}
