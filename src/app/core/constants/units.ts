import type { MeasurementSystem as System } from '../profile/profile.records.ts';

export const KM_TO_MILE = 0.62137;
export const MILE_TO_KM = 1.60934;
export const YARD_TO_METER = 0.9144;
export const METER_TO_YARD = 1.09361;
export const METER_TO_FEET = 3.28084;
export const INCH_TO_CM = 2.54;
export const CM_TO_INCH = 0.393701;
export const KG_TO_LB = 2.20462;
export const LB_TO_KG = 0.453592;
export const SWIM_YARDS_PACE_FACTOR = 5.4864;

export type MeasurementSystem = System;
export const MeasurementSystem = { STANDARD: 'standard', METRIC: 'metric' } as const;

export type DistanceUnit = keyof typeof DistanceUnit;
export const DistanceUnit = { KILOMETERS: 'KILOMETERS', MILES: 'MILES', YARDS: 'YARDS', METERS: 'METERS' } as const;

export const DISTANCE_UNIT_CHOICES = [
  { text: 'units.miles', value: DistanceUnit.MILES },
  { text: 'units.kilometers', value: DistanceUnit.KILOMETERS },
] as const;

export const WeightUnit = { LBS: 'lbs', KG: 'kg' } as const;
