import type { LatLng } from '#core/position/place.records';
import { type Fields, fieldsOf, isAbsent, rangeIn } from '../kit/fields.ts';
import { cityNamed, elevationAt } from './cities.ts';
import { timeZoneIn } from './clocks.ts';
import { type TimeZone, timeZoneAt } from './time-zones.ts';
import type { Position } from './weather.ts';

export interface Town {
  city: string;
  region: string;
  countryCode: string;
}

/** A town that cannot be found has no position, and gets a temperate climate at sea level. */
export interface Home extends Town {
  latitude?: number;
  longitude?: number;
  elevationMeters?: number;
}

export function positionOf({ latitude, longitude }: Partial<Home> = {}): Position | undefined {
  return latitude === undefined || longitude === undefined ? undefined : { latitude, longitude };
}

/** At the chosen point, else where it was while the town is the same, else at the city of that name. */
export function homeAt(town: Town, chosen?: LatLng, former?: Home): Home {
  const { city, region, countryCode } = town;
  if (!chosen && former?.city === city && former.region === region && former.countryCode === countryCode) return former;
  const point = chosen ?? cityNamed(city, region, countryCode)?.location;
  return point ? { ...town, latitude: point.lat, longitude: point.lng, elevationMeters: elevationAt(point) } : town;
}

/** Where nobody knows where the town lies, its state tells, or its country. */
export function timeZoneOf(town: Partial<Home> = {}): TimeZone | undefined {
  const position = positionOf(town);
  return position ? timeZoneAt(position) : timeZoneIn(town.countryCode ?? '', town.region ?? '');
}

/** Where the place lies that a form's search has found. An address typed by hand has none. */
export function chosenPointIn({ geocodeResults }: Fields): LatLng | undefined {
  const { geometry } = fieldsOf(fieldsOf(geocodeResults)[0]);
  const point = fieldsOf(fieldsOf(geometry)['location']);
  if (isAbsent(point['lat'])) return undefined;
  return { lat: rangeIn(point, 'lat', -90, 90), lng: rangeIn(point, 'lng', -180, 180) };
}
