import { refuse } from '../kit/answers.ts';
import { type Fields, numberIn, optional } from '../kit/fields.ts';
import type { Position } from './weather.ts';

export const ATHLETE = '/athletesvcs/athlete';
export const SCHEDULE = `${ATHLETE}/schedule`;

/** For `optional`, too: `optional(within(1, 10), body, 'sessionLevel')`. */
export function within(min: number, max: number) {
  return (fields: Fields, name: string): number => {
    const value = numberIn(fields, name);
    return value >= min && value <= max ? value : refuse(`"${name}" must lie between ${min} and ${max}.`);
  };
}

/** A device that may not tell its position sends nothing, or 0 and 0. */
export function positionIn(fields: Fields): Position | undefined {
  const latitude = optional(within(-90, 90), fields, 'latitude');
  const longitude = optional(within(-180, 180), fields, 'longitude');
  if (latitude === undefined || longitude === undefined) return undefined;
  return latitude || longitude ? { latitude, longitude } : undefined;
}
