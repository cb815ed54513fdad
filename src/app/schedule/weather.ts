import type { AthleteProfile } from '#core/profile/profile.records';
import type { ScheduledSession } from './schedule.records';
import type { Numeric } from '#session-data/session-data.records';

export type Units = Partial<Pick<AthleteProfile, 'measurementSystem'>>;

export type WeatherField = 'temperature' | 'humidity' | 'elevation';

/** The weather of a session, in the member's units. Unknown values are missing. */
export interface WeatherValues {
  overrideTemp?: Numeric;
  overrideHumidity?: Numeric;
  overrideElevation?: Numeric;
}

interface Range {
  min: number;
  max: number;
  message: string;
}

const HUMIDITY: Range = { min: 0, max: 100, message: 'validation.humidityValidValue' };

const STANDARD: Record<WeatherField, Range> = {
  temperature: { min: -20, max: 120, message: 'validation.tempValidValue' },
  humidity: HUMIDITY,
  elevation: { min: 0, max: 7000, message: 'validation.elevValidValue' },
};

const METRIC: Record<WeatherField, Range> = {
  temperature: { min: -29, max: 49, message: 'validation.tempRangeError' },
  humidity: HUMIDITY,
  elevation: { min: 0, max: 2100, message: 'validation.elevRangeError' },
};

export const isStandard = ({ measurementSystem }: Units): boolean => measurementSystem === 'standard';

export function weatherOf({ weatherData }: Pick<ScheduledSession, 'weatherData'>, units: Units): WeatherValues {
  return {
    overrideTemp: isStandard(units) ? weatherData?.tempF : weatherData?.tempC,
    overrideHumidity: weatherData?.humidity,
    overrideElevation: isStandard(units) ? weatherData?.elevationFt : weatherData?.elevationMeters,
  };
}

export const weatherRangeOf = (field: WeatherField, units: Units): Range =>
  (isStandard(units) ? STANDARD : METRIC)[field];

export const isWithin = (entry: string, { min, max }: Range): boolean =>
  !!entry.trim() && Number(entry) >= min && Number(entry) <= max;

/** Returns the message key for an invalid entry, or undefined for a valid one. */
export function faultOf(field: WeatherField, entry: string, units: Units): string | undefined {
  const range = weatherRangeOf(field, units);
  return isWithin(entry, range) ? undefined : range.message;
}
