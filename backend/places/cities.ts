import { readFileSync } from 'node:fs';
import type { LatLng } from '#core/position/place.records';
import { plainLetters } from '#core/search';
import { stateCodeOf } from './countries.ts';

export interface City {
  id: string;
  name: string;
  /** Empty if `cities.csv` has no region for the city. */
  region: string;
  countryCode: string;
  country: string;
  location: LatLng;
  elevationMeters: number;
  /** The city's names in other languages, separated by spaces. */
  otherNames: string;
  /** The words that a search can match. `name` has those of all the city's names; `all` adds region and country. */
  words: { name: string[]; all: string[] };
}

const EARTH_RADIUS_METERS = 6_371_000;
const countryNames = new Intl.DisplayNames('en', { type: 'region' });

/** Splits a text into words without accents, so that "malaga" finds Málaga. */
const wordsOf = (text: string): string[] => plainLetters(text).match(/[\p{L}\d]+/gu) ?? [];

function readCity(line: string): City {
  const [countryCode = '', name = '', region = '', lat, lng, elevation, otherNames = ''] = line.split(',');
  const country = countryNames.of(countryCode) ?? countryCode;
  const names = `${name} ${otherNames}`;
  return {
    id: wordsOf(`${countryCode} ${region} ${name}`).join('-'),
    name,
    region,
    countryCode,
    country,
    location: { lat: Number(lat), lng: Number(lng) },
    elevationMeters: Number(elevation),
    otherNames,
    words: { name: wordsOf(names), all: wordsOf(`${names} ${region} ${country} ${countryCode}`) },
  };
}

export const CITIES = readFileSync(new URL('cities.csv', import.meta.url), 'utf8')
  .trim()
  .split(/\r?\n/)
  .slice(1)
  .map(readCity);

export function metersBetween(from: LatLng, to: LatLng): number {
  const radians = (degrees: number) => (degrees * Math.PI) / 180;
  const haversine = (degrees: number) => Math.sin(radians(degrees) / 2) ** 2;
  const across = Math.cos(radians(from.lat)) * Math.cos(radians(to.lat)) * haversine(to.lng - from.lng);
  return 2 * EARTH_RADIUS_METERS * Math.asin(Math.sqrt(Math.min(1, haversine(to.lat - from.lat) + across)));
}

export function nearestCity(point: LatLng): City {
  return CITIES.reduce((best, city) =>
    metersBetween(point, city.location) < metersBetween(point, best.location) ? city : best,
  );
}

/** Returns the elevation of the nearest city, since no other heights are known. */
export const elevationAt = (point: LatLng): number => nearestCity(point).elevationMeters;

/**
 * Finds a city by its whole name, in any language. If several cities have that name, returns the one in `region` or, if
 * there is none, the first. In the United States, a known state must match, since towns in different states often have
 * the same name.
 */
export function cityNamed(name: string, region: string, countryCode: string): City | undefined {
  const plain = (text: string) => ` ${wordsOf(text).join(' ')} `;
  const wanted = plain(name);
  if (!wanted.trim()) return undefined;
  const namesakes = CITIES.filter((city) => city.countryCode === countryCode).filter(
    (city) => plain(city.name) === wanted || plain(city.otherNames).includes(wanted),
  );
  const state = countryCode === 'US' ? stateCodeOf(countryCode, region) : undefined;
  const compatriot = namesakes.find((city) => plain(city.region) === plain(state ?? region));
  return compatriot ?? (state ? undefined : namesakes[0]);
}

/** Returns the cities that match all words of `text`, even unfinished ones. The best matches by name come first. */
export function searchCities(text: string): City[] {
  const wanted = wordsOf(text);
  const [first] = wanted;
  if (!first) return [];

  const rank = ({ words: { name } }: City) =>
    [name.includes(first), name[0]!.startsWith(first), name.some((word) => word.startsWith(first)), true].indexOf(true);
  return CITIES.filter(({ words }) => wanted.every((start) => words.all.some((word) => word.startsWith(start)))).sort(
    (one, other) => rank(one) - rank(other),
  );
}
