import { KM_TO_MILE, METER_TO_FEET, METER_TO_YARD, type MeasurementSystem } from '#core/constants/units';
import { formatDuration } from '#core/time/format-duration';
import { TimeUtils } from '#core/time/time-utils';
import { UnitUtils } from '#core/units/unit-utils';
import type { Numeric } from './session-data.records';

// Conversions for the statistics, splits and charts. NaN stands for a value that wasn't measured.

export type Measured = Numeric | null | undefined;
export type PoolUnits = 'yds' | 'm';

/** Determines the units in which a session's values are shown. */
export interface Units {
  isStandard: boolean;
  isSwim: boolean;
  /** The unit of a swim's distance. */
  poolUnits: PoolUnits;
}

/** A formatted value. The text is empty if there is no value. */
export interface Reading {
  text: string;
  unit?: string;
}

/** Returns the member's units. If the pool's unit is known, a swim's distances are in that unit instead. */
export function unitsOf(system: MeasurementSystem | undefined, sessionType: string, poolLengthUnits?: string): Units {
  const isStandard = system === 'standard';
  const inYards = poolLengthUnits ? poolLengthUnits === 'yards' : isStandard;
  return { isStandard, isSwim: sessionType === 'swim', poolUnits: inYards ? 'yds' : 'm' };
}

export const numberOf = (value: Measured): number => (value === null || value === '' ? NaN : Number(value));

export const rounded = (value: number, decimals = 0): number => Math.round(value * 10 ** decimals) / 10 ** decimals;

/** Converts metres to miles or kilometres. */
export const roadDistanceOf = (meters: Measured, { isStandard }: Units): number =>
  (numberOf(meters) / 1000) * (isStandard ? KM_TO_MILE : 1);

/** Converts metres to miles or kilometres, or to yards or metres for a swim. */
export const distanceOf = (meters: Measured, units: Units): number =>
  units.isSwim ? numberOf(meters) * (units.poolUnits === 'yds' ? METER_TO_YARD : 1) : roadDistanceOf(meters, units);

export const speedOf = (metersPerSecond: Measured, units: Units): number =>
  rounded(roadDistanceOf(metersPerSecond, units) * 3600, 1);

export const heightOf = (meters: Measured, { isStandard }: Units): number =>
  numberOf(meters) * (isStandard ? METER_TO_FEET : 1);

export const degreesOf = (fahrenheit: Measured, { isStandard }: Units): number =>
  Math.round(isStandard ? numberOf(fahrenheit) : (numberOf(fahrenheit) - 32) / 1.8);

/**
 * Returns a pace in seconds per mile or kilometre, or per 100 yards or metres for a swim. `distance` must be in the
 * units of `distanceOf`, and should be unrounded.
 */
export const paceOf = (seconds: Measured, distance: Measured, { isSwim }: Units): number =>
  (numberOf(seconds) * (isSwim ? 100 : 1)) / numberOf(distance);

/** Converts a pace in seconds per kilometre, or per 100 metres for a swim, to the units of `paceOf`. */
export function convertedPaceOf(seconds: Measured, { isStandard, isSwim, poolUnits }: Units): number {
  const system = isStandard ? 'standard' : 'metric';
  return secondsIn(UnitUtils.getPace(numberOf(seconds), system, isSwim ? 'swim' : undefined, poolUnits));
}

/** Reads "HH:MM:SS", "MM:SS" or plain seconds. */
export const secondsIn = (time: Measured): number => TimeUtils.calculateTimeInSecs(String(time ?? ''));

/** Formats seconds as "5:30" or "1:05:30". Returns an empty string for 0, NaN and infinity. */
export function clockOf(seconds: number): string {
  if (!(seconds > 0 && seconds < Infinity)) return '';
  // `formatDuration` rounds down, but the result of a division may be slightly below a whole second.
  const exact = rounded(seconds, 6);
  return formatDuration(exact, exact < 3600 ? 'm:ss' : 'H:mm:ss');
}

/** Shortens a time or pace from the back end: "00:05:30" becomes "5:30". */
export const shortClockOf = (time: Measured): string => clockOf(secondsIn(time));

/** Formats a height or a temperature without trailing zeros. 0 is a valid value. */
export function levelOf(value: Measured, decimals = 2): string {
  const figure = rounded(numberOf(value), decimals);
  return Number.isFinite(figure) ? String(figure) : '';
}

/** Formats an amount. Devices write 0 for what they didn't measure, so the result is empty for 0. */
export function figureOf(value: Measured, decimals = 2): string {
  const figure = levelOf(value, decimals);
  return figure === '0' ? '' : figure;
}

/** Formats a number with exactly `decimals` decimal places. 0 is a valid value. */
export const fixedOf = (value: number, decimals = 0): string => (Number.isFinite(value) ? value.toFixed(decimals) : '');

/** Formats an elevation or a difference in elevation. 0 is a valid value. The decimals of a string are dropped. */
export const formatElevation = (height: Measured): string =>
  levelOf(typeof height === 'string' ? parseInt(height, 10) : height);

export function unitNamesOf({ isStandard, isSwim, poolUnits }: Units) {
  const road = isStandard ? 'mi' : 'km';
  const hundred = poolUnits === 'yds' ? '100y' : '100m';
  return {
    road,
    distance: isSwim ? poolUnits : road,
    pace: `/ ${isSwim ? hundred : road}`,
    speed: isStandard ? 'mph' : 'kph',
    height: isStandard ? 'ft' : 'm',
  };
}
