import { KM_TO_MILE, METER_TO_FEET, METER_TO_YARD, type MeasurementSystem } from '#core/constants/units';
import { formatDuration } from '#core/time/format-duration';
import { TimeUtils } from '#core/time/time-utils';
import { UnitUtils } from '#core/units/unit-utils';
import type { Numeric } from './session-data.records';

// The rules that statistics, splits and charts share. What was not measured is not-a-number throughout.

export type Measured = Numeric | null | undefined;
export type PoolUnits = 'yds' | 'm';

/** What decides the units of a session's numbers. */
export interface Units {
  isStandard: boolean;
  isSwim: boolean;
  /** What a swim is counted in. */
  poolUnits: PoolUnits;
}

/** A value as it is shown. Without a text there is none. */
export interface Reading {
  text: string;
  unit?: string;
}

/** The member's own units, unless a pool says otherwise. */
export function unitsOf(system: MeasurementSystem | undefined, sessionType: string, poolLengthUnits?: string): Units {
  const isStandard = system === 'standard';
  const inYards = poolLengthUnits ? poolLengthUnits === 'yards' : isStandard;
  return { isStandard, isSwim: sessionType === 'swim', poolUnits: inYards ? 'yds' : 'm' };
}

export const numberOf = (value: Measured): number => (value === null || value === '' ? NaN : Number(value));

export const rounded = (value: number, decimals = 0): number => Math.round(value * 10 ** decimals) / 10 ** decimals;

/** Miles or kilometres. */
export const roadDistanceOf = (meters: Measured, { isStandard }: Units): number =>
  (numberOf(meters) / 1000) * (isStandard ? KM_TO_MILE : 1);

/** For a swim yards or metres, else miles or kilometres. */
export const distanceOf = (meters: Measured, units: Units): number =>
  units.isSwim ? numberOf(meters) * (units.poolUnits === 'yds' ? METER_TO_YARD : 1) : roadDistanceOf(meters, units);

export const speedOf = (metersPerSecond: Measured, units: Units): number =>
  rounded(roadDistanceOf(metersPerSecond, units) * 3600, 1);

export const heightOf = (meters: Measured, { isStandard }: Units): number =>
  numberOf(meters) * (isStandard ? METER_TO_FEET : 1);

export const degreesOf = (fahrenheit: Measured, { isStandard }: Units): number =>
  Math.round(isStandard ? numberOf(fahrenheit) : (numberOf(fahrenheit) - 32) / 1.8);

/** Seconds per mile or kilometre, for a swim per 100. The distance is in those units, and not rounded. */
export const paceOf = (seconds: Measured, distance: Measured, { isSwim }: Units): number =>
  (numberOf(seconds) * (isSwim ? 100 : 1)) / numberOf(distance);

/** The same, of a pace per kilometre or per 100 metres. */
export function convertedPaceOf(seconds: Measured, { isStandard, isSwim, poolUnits }: Units): number {
  const system = isStandard ? 'standard' : 'metric';
  return secondsIn(UnitUtils.getPace(numberOf(seconds), system, isSwim ? 'swim' : undefined, poolUnits));
}

/** Of "HH:MM:SS", "MM:SS" or plain seconds. */
export const secondsIn = (time: Measured): number => TimeUtils.calculateTimeInSecs(String(time ?? ''));

/** "5:30", "1:05:30"; empty for no time. */
export function clockOf(seconds: number): string {
  if (!(seconds > 0 && seconds < Infinity)) return '';
  // A division may land a hair below a whole second.
  const exact = rounded(seconds, 6);
  return formatDuration(exact, exact < 3600 ? 'm:ss' : 'H:mm:ss');
}

/** A time or a pace that came as a text. */
export const shortClockOf = (time: Measured): string => clockOf(secondsIn(time));

/** Of a height or a temperature, where 0 is a value. Without trailing zeros. */
export function levelOf(value: Measured, decimals = 2): string {
  const figure = rounded(numberOf(value), decimals);
  return Number.isFinite(figure) ? String(figure) : '';
}

/** Of an amount. Devices write 0 for what they did not measure, so 0 is no value. */
export function figureOf(value: Measured, decimals = 2): string {
  const figure = levelOf(value, decimals);
  return figure === '0' ? '' : figure;
}

/** With exactly these decimals, and 0 is a value. */
export const fixedOf = (value: number, decimals = 0): string => (Number.isFinite(value) ? value.toFixed(decimals) : '');

/** A height gained or lost, where 0 is a value. Of a text only the whole part counts. */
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
