import { CM_TO_INCH, INCH_TO_CM, METER_TO_FEET, MILE_TO_KM, YARD_TO_METER } from '../constants/units';
import { formatDuration } from '../time/format-duration';

const FOOT_TO_METER = 0.3048;

/** Rounds halves away from zero. Adding 0 turns -0 into 0. */
const rounded = (value: number, decimals = 0): number => Number(value.toFixed(decimals)) + 0;

export const UnitUtils = {
  /**
   * Formats a pace in the member's unit. `seconds` is the time for a kilometre, or for 100 metres of a swim. The unit
   * of a swim depends on the pool, not on the measurement system. Returns "0" if there is no pace.
   */
  getPace(
    seconds: number | null | undefined,
    measurementSystem: string | undefined,
    sessionType: string | undefined,
    poolLengthUnit?: string | null,
    format = 'HH:mm:ss',
  ): string {
    const inPool = poolLengthUnit === 'yds' ? YARD_TO_METER : 1;
    const onLand = measurementSystem === 'standard' ? MILE_TO_KM : 1;
    const pace = (seconds ?? 0) * (sessionType === 'swim' ? inPool : onLand);
    return pace && Number.isFinite(pace) ? formatDuration(pace, format) : '0';
  },

  ftoc: (fahrenheit: number): number => rounded((5 / 9) * (fahrenheit - 32), 2),
  ctof: (celsius: number): number => rounded(1.8 * celsius + 32, 2),
  metersToFeet: (meters: number): number => rounded(METER_TO_FEET * meters),
  feetToMeters: (feet: number): number => rounded(FOOT_TO_METER * feet),
  getHeightInCms: (inches: number): number => inches * INCH_TO_CM,
  convertCmstoInches: (centimeters: number): number => Math.round(centimeters * CM_TO_INCH),
};

export const TemperatureUtils = { ftoc: UnitUtils.ftoc };
