import type { MeasurementSystem } from '#core/profile/profile.records';
import { typedNumber } from '#core/text';
import { UnitUtils } from '#core/units/unit-utils';

/** The indoor conditions as strings, as in the form's fields. */
export interface IndoorValues {
  temperature: string;
  humidity: string;
  elevation: string;
}

export type Range = readonly [lowest: number, highest: number];

export const TAVRIN_RANGE: Range = [60, 90];

export const INDOOR_MEASURES: Record<MeasurementSystem, Record<keyof IndoorValues, { unit: string; range: Range }>> = {
  standard: {
    temperature: { unit: 'F', range: [0, 120] },
    humidity: { unit: '%', range: [0, 100] },
    elevation: { unit: 'ft', range: [0, 7000] },
  },
  metric: {
    temperature: { unit: 'C', range: [-18, 49] },
    humidity: { unit: '%', range: [0, 100] },
    elevation: { unit: 'm', range: [0, 2100] },
  },
};

const numberIn = (typed: string) => typedNumber(typed) ?? NaN;

export const isWithin = (typed: string, [lowest, highest]: Range): boolean =>
  numberIn(typed) >= lowest && numberIn(typed) <= highest;

/**
 * Takes the comma out of an elevation such as "5,280". The other values don't go into the thousands: there, a comma
 * always marks decimals.
 */
export const withPlainElevation = (values: IndoorValues): IndoorValues => ({
  ...values,
  elevation: values.elevation.replace(/^\s*([1-9]\d{0,2}),(?=\d{3}\b)/, '$1'),
});

/** Converts a typed number to another unit. Returns any other string unchanged. */
const converted = (typed: string, convert: (value: number) => number) =>
  Number.isFinite(numberIn(typed)) ? String(convert(numberIn(typed))) : typed;

export const toMetric = ({ temperature, humidity, elevation }: IndoorValues): IndoorValues => ({
  temperature: converted(temperature, UnitUtils.ftoc),
  humidity,
  elevation: converted(elevation, UnitUtils.feetToMeters),
});

/**
 * Converts edited metric values back to Fahrenheit and feet. Unedited values are taken from `origin`, which has them as
 * they were before the conversion to metric, so that rounding can't alter them.
 */
export function toStandard({ temperature, humidity, elevation }: IndoorValues, origin: IndoorValues): IndoorValues {
  const untouched = toMetric(origin);
  return {
    temperature: temperature === untouched.temperature ? origin.temperature : converted(temperature, UnitUtils.ctof),
    humidity,
    elevation: elevation === untouched.elevation ? origin.elevation : converted(elevation, UnitUtils.metersToFeet),
  };
}
