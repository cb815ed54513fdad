import { METER_TO_FEET } from '#core/constants/units';
import type { MemberPreferences } from '#core/profile/profile.records';
import { type Day, daysBetween } from '#core/time/days';
import { randomFor } from '../kit/random.ts';
import { elevationAt } from './cities.ts';
import type { Home } from './home.ts';

export interface Weather {
  celsius: number;
  /** Relative humidity in per cent. */
  humidity: number;
  elevationMeters: number;
}

export interface OutdoorWeather extends Weather {
  windSpeedMps: number;
  /** In hectopascals, at the place's own elevation. */
  pressure: number;
}

export interface Position {
  latitude: number;
  longitude: number;
}

export const toFahrenheit = (celsius: number): number => celsius * 1.8 + 32;
export const toCelsius = (fahrenheit: number): number => (fahrenheit - 32) / 1.8;

const TEMPERATE_LATITUDE = 48;
const SEA_LEVEL_PRESSURE = 1013;
/** The height over which air pressure falls by the factor e. */
const THINNING_METERS = 8400;
const wave = (share: number) => Math.cos(2 * Math.PI * share);

/** Stands in for a weather service: the climate of the latitude, season and hour, varied at random from day to day. */
export function outdoorWeather(
  { home }: { home?: Home },
  day: Day,
  minuteOfDay: number,
  position?: Position,
): OutdoorWeather {
  const latitude = (position ?? home)?.latitude ?? TEMPERATE_LATITUDE;
  const summer = wave(daysBetween('2000-07-20', day) / 365.25) * Math.sign(latitude);
  const afternoon = wave((minuteOfDay - 15 * 60) / 1440);
  const random = randomFor(`${day} ${Math.round(latitude)}`);
  const mood = random() - 0.5;
  const breeze = random();
  const elevationMeters = position
    ? elevationAt({ lat: position.latitude, lng: position.longitude })
    : (home?.elevationMeters ?? 0);
  return {
    celsius: Math.round(36 - 0.52 * Math.abs(latitude) + 9 * summer + 4 * afternoon + 6 * mood),
    humidity: Math.round(64 - 14 * afternoon - 24 * mood),
    elevationMeters,
    windSpeedMps: Math.round(10 * (1.5 + afternoon + 5 * breeze ** 2)) / 10,
    pressure: Math.round((SEA_LEVEL_PRESSURE + 24 * mood) * Math.exp(-elevationMeters / THINNING_METERS)),
  };
}

/** Describes the sky that fits the weather: the more humid, the greyer. */
export function skyOf({ celsius, humidity }: Weather): string {
  if (humidity >= 80) return celsius > 1 ? 'Light rain' : 'Light snow';
  return humidity >= 66 ? 'Cloudy' : 'Clear';
}

export function indoorWeather({ preferences }: { preferences: Partial<MemberPreferences> }): Weather {
  return {
    celsius: toCelsius(Number(preferences.indoorTemperature ?? 68)),
    humidity: Number(preferences.indoorHumidity ?? 45),
    elevationMeters: Number(preferences.indoorElevation ?? 0) / METER_TO_FEET,
  };
}

/** Returns the share of the usual pace or power that the same effort yields in heat and thin air. */
export function yieldIn({ celsius, humidity, elevationMeters }: Weather): number {
  const heat = Math.max(0, celsius - 20) * 0.003 * (0.5 + humidity / 100);
  const altitude = Math.max(0, elevationMeters - 600) * 0.00003;
  return 1 - heat - altitude;
}
