import type { AddressComponent, LatLng, Place, PlacePrediction } from '#core/position/place.records';
import { success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { type Fields, numberIn, optional, textIn } from '../kit/fields.ts';
import { CITIES, type City, metersBetween, nearestCity, searchCities } from './cities.ts';

const MOST_RESULTS = 5;

const pointIn = (query: Fields): LatLng => ({ lat: numberIn(query, 'lat'), lng: numberIn(query, 'lng') });
const surroundingsOf = ({ region, country }: City) => [region, country].filter(Boolean).join(', ');
const addressOf = (city: City) => `${city.name}, ${surroundingsOf(city)}`;

function predictionOf(city: City): PlacePrediction {
  return {
    place_id: city.id,
    description: addressOf(city),
    structured_formatting: { main_text: city.name, secondary_text: surroundingsOf(city) },
  };
}

function placeOf(city: City): Place {
  const components: AddressComponent[] = [
    { long_name: city.name, short_name: city.name, types: ['locality', 'political'] },
    { long_name: city.region, short_name: city.region, types: ['administrative_area_level_1', 'political'] },
    { long_name: city.country, short_name: city.countryCode, types: ['country', 'political'] },
  ];
  return {
    place_id: city.id,
    formatted_address: addressOf(city),
    address_components: components.filter(({ short_name }) => short_name),
    geometry: { location: city.location },
    types: ['locality', 'political'],
  };
}

/** Stands in for the maps service if an installation has no key for it. Open to all, as it returns no member's data. */
export const placesArea: Area = {
  name: 'places',

  routes(router) {
    router.open('GET', '/athletesvcs/places/suggestions', ({ query }) => {
      const countries = optional(textIn, query, 'countries')?.toUpperCase().split(',');
      const radius = optional(numberIn, query, 'radius');
      const isFar = (city: City) => Number(!!radius && metersBetween(pointIn(query), city.location) > radius);
      const cities = searchCities(textIn(query, 'input'))
        .filter(({ countryCode }) => countries?.includes(countryCode) ?? true)
        .sort((one, other) => isFar(one) - isFar(other));
      return success(cities.slice(0, MOST_RESULTS).map(predictionOf));
    });

    router.open('GET', '/athletesvcs/places/details', ({ query }) => {
      const placeId = textIn(query, 'placeId');
      const city = CITIES.find(({ id }) => id === placeId);
      return success(city ? placeOf(city) : null);
    });

    router.open('GET', '/athletesvcs/places/geocode', ({ query }) => {
      const cities = 'address' in query ? searchCities(String(query['address'])) : [nearestCity(pointIn(query))];
      return success(cities.slice(0, MOST_RESULTS).map(placeOf));
    });
  },
};
