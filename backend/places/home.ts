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

/** A town and its position. A town that isn't found has no position, and gets a temperate climate at sea level. */
export interface Home extends Town {
  latitude?: number;
  longitude?: number;
  elevationMeters?: number;
}

export function positionOf({ latitude, longitude }: Partial<Home> = {}): Position | undefined {
  return latitude === undefined || longitude === undefined ? undefined : { latitude, longitude };
}

/**
 * Returns the home at the chosen point. If no point was chosen, an unchanged town keeps its position, and a new one
 * gets the position of the known city with that name.
 */
export function homeAt(town: Town, chosen?: LatLng, former?: Home): Home {
  const { city, region, countryCode } = town;
  if (!chosen && former?.city === city && former.region === region && former.countryCode === countryCode) return former;
  const point = chosen ?? cityNamed(city, region, countryCode)?.location;
  return point ? { ...town, latitude: point.lat, longitude: point.lng, elevationMeters: elevationAt(point) } : town;
}

/** Returns the time zone at the town's position or, if the position isn't known, that of its state or country. */
export function timeZoneOf(town: Partial<Home> = {}): TimeZone | undefined {
  const position = positionOf(town);
  return position ? timeZoneAt(position) : timeZoneIn(town.countryCode ?? '', town.region ?? '');
}

/**
 * Reads the position of the place that was chosen in a form's place search. An address typed by hand has no position.
 */
export function chosenPointIn({ geocodeResults }: Fields): LatLng | undefined {
  const { geometry } = fieldsOf(fieldsOf(geocodeResults)[0]);
  const point = fieldsOf(fieldsOf(geometry)['location']);
  if (isAbsent(point['lat'])) return undefined;
  return { lat: rangeIn(point, 'lat', -90, 90), lng: rangeIn(point, 'lng', -180, 180) };
}
