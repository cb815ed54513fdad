import { METER_TO_FEET } from '#core/constants/units';
import type { MemberPreferences } from '#core/profile/profile.records';
import { type Day, daysBetween } from '#core/time/days';
import { randomFor } from '../kit/random.ts';
import type { Home } from './home.ts';

export interface Weather {
  celsius: number;
  /** Per cent. */
  humidity: number;
  elevationMeters: number;
}

export interface Position {
  latitude: number;
  longitude: number;
}

export const toFahrenheit = (celsius: number): number => celsius * 1.8 + 32;
export const toCelsius = (fahrenheit: number): number => (fahrenheit - 32) / 1.8;

const TEMPERATE_LATITUDE = 48;
const wave = (share: number) => Math.cos(2 * Math.PI * share);

/** Stands in for a weather service: the climate of the latitude, the season and the hour, and a mood for each day. */
export function outdoorWeather({ home }: { home?: Home }, day: Day, minuteOfDay: number, position?: Position): Weather {
  const latitude = (position ?? home)?.latitude ?? TEMPERATE_LATITUDE;
  const summer = wave(daysBetween('2000-07-20', day) / 365.25) * Math.sign(latitude);
  const afternoon = wave((minuteOfDay - 15 * 60) / 1440);
  const mood = randomFor(`${day} ${Math.round(latitude)}`)() - 0.5;
  return {
    celsius: Math.round(36 - 0.52 * Math.abs(latitude) + 9 * summer + 4 * afternoon + 6 * mood),
    humidity: Math.round(64 - 14 * afternoon - 24 * mood),
    elevationMeters: home?.elevationMeters ?? 0,
  };
}

export function indoorWeather({ preferences }: { preferences: Partial<MemberPreferences> }): Weather {
  return {
    celsius: toCelsius(Number(preferences.indoorTemperature ?? 68)),
    humidity: Number(preferences.indoorHumidity ?? 45),
    elevationMeters: Number(preferences.indoorElevation ?? 0) / METER_TO_FEET,
  };
}

/** The share of the usual pace and power that the same effort yields in heat and thin air. */
export function yieldIn({ celsius, humidity, elevationMeters }: Weather): number {
  const heat = Math.max(0, celsius - 20) * 0.003 * (0.5 + humidity / 100);
  const altitude = Math.max(0, elevationMeters - 600) * 0.00003;
  return 1 - heat - altitude;
}
