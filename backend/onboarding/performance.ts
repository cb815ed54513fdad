import { MILE_TO_KM, YARD_TO_METER } from '#core/constants/units';
import { refuse } from '../kit/answers.ts';
import { choiceIn, type Fields, rangeIn, textIn } from '../kit/fields.ts';

const SWIM_METERS = {
  '100 meters': 100,
  '400 meters': 400,
  '100 yards': 100 * YARD_TO_METER,
  '400 yards': 400 * YARD_TO_METER,
};
const BIKE_KILOMETERS = { '15 miles': 15 * MILE_TO_KM, '25 kilometers': 25 };
const RUN_KILOMETERS = { '1 kilometer': 1, '1 mile': MILE_TO_KM, '5 kilometers': 5, '10 kilometers': 10 };

function distanceIn(fields: Fields, name: string, distances: Record<string, number>): number {
  return distances[choiceIn(fields, name, Object.keys(distances))]!;
}

function secondsIn(fields: Fields, name: string): number {
  const time = textIn(fields, name).trim();
  const seconds = /^\d+(:\d+){0,2}$/.test(time) ? time.split(':').reduce((sum, part) => sum * 60 + Number(part), 0) : 0;
  return seconds || refuse(`"${name}" must be a time.`);
}

export function swimSecondsPer100m(answers: Fields): number {
  return Math.round((secondsIn(answers, 'thresholdValue') * 100) / distanceIn(answers, 'swimDistance', SWIM_METERS));
}

/** From a ride's time: the power that air and tyres take at that speed on a flat road. */
export function bikeWatts(answers: Fields, weightKg: number): number {
  if (answers['bikeDistance'] === 'manual') return Math.round(rangeIn(answers, 'thresholdValue', 30, 700));
  const speed = (distanceIn(answers, 'bikeDistance', BIKE_KILOMETERS) * 1000) / secondsIn(answers, 'bikeDistanceTime');
  return Math.round(0.2 * speed ** 3 + 0.05 * (weightKg + 9) * speed);
}

/** From a race: the pace that could be held over 15 kilometres, about an hour. */
export function runSecondsPerKm(answers: Fields): number {
  const kilometers = distanceIn(answers, 'runDistance', RUN_KILOMETERS);
  if (kilometers < 5) return Math.round(secondsIn(answers, 'thresholdValue') / kilometers);
  return Math.round((secondsIn(answers, 'runDistanceTime') / kilometers) * (15 / kilometers) ** 0.06);
}

const score = (value: number) => Math.min(100, Math.max(1, Math.round(value)));

export const swimScore = (secondsPer100m: number): number => score(44 * (104 / secondsPer100m) ** 2.5);
export const bikeScore = (wattsPerKg: number): number => score(22 * wattsPerKg - 16);
export const runScore = (secondsPerKm: number): number => score(58 * (268 / secondsPerKm) ** 1.7);
