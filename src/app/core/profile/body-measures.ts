import type { MeasurementSystem } from './profile.records.ts';

// What a member's body may measure. The back end uses this module too.

export const YOUNGEST_AGE = 16;
/** Asked of a new member only. */
export const OLDEST_AGE = 100;

/** Of a height or an arm span. Both ends are allowed. */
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

/** 69 inches read 5'09". */
export function feetAndInches(inches: number): string {
  const whole = Math.round(inches);
  return `${Math.floor(whole / 12)}'${String(whole % 12).padStart(2, '0')}"`;
}

/** The inches of 5'9 or 5'09"; null for a text of another form. */
export function readFeetAndInches(text: string): number | null {
  const parts = /^(\d)'(\d{0,2})"?$/.exec(text);
  return parts && 12 * Number(parts[1]) + Number(parts[2]);
}
