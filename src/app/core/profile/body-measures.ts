import type { MeasurementSystem } from './profile.records.ts';

// The limits for a member's age and body measures. The back end uses this module too.

export const YOUNGEST_AGE = 16;
/** The highest age that a new member can enter. Doesn't apply to existing members. */
export const OLDEST_AGE = 100;

/** The limits for a height or an arm span, inclusive. */
export const HEIGHT_RANGES = {
  standard: { min: 48, max: 88, unit: 'in' },
  metric: { min: 121.92, max: 223.52, unit: 'cm' },
} as const;

export const WEIGHT_RANGES = {
  standard: { min: 75, max: 450, unit: 'lbs' },
  metric: { min: 34, max: 204, unit: 'kg' },
} as const;

const isWithin = (value: number, { min, max }: { min: number; max: number }) => value >= min && value <= max;

export const isHeightInRange = (height: number, system: MeasurementSystem): boolean =>
  isWithin(height, HEIGHT_RANGES[system]);

export const isWeightInRange = (weight: number, system: MeasurementSystem): boolean =>
  isWithin(weight, WEIGHT_RANGES[system]);

/** Formats a height: 69 inches become 5'09". */
export function feetAndInches(inches: number): string {
  const whole = Math.round(inches);
  return `${Math.floor(whole / 12)}'${String(whole % 12).padStart(2, '0')}"`;
}

/** Returns the inches of a height like 5'9 or 5'09", or null if the string has another form. */
export function readFeetAndInches(text: string): number | null {
  const parts = /^(\d)'(\d{0,2})"?$/.exec(text);
  return parts && 12 * Number(parts[1]) + Number(parts[2]);
}
