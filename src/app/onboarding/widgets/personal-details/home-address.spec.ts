import type { Place } from '#core/position/place.records';
import { isUnresolved, NO_LOCATION, townAmong } from './home-address';

const placeOf = (...types: string[]) =>
  ({
    types: types.slice(0, 1),
    formatted_address: `The ${types[0]}`,
    address_components: types.map((type) => ({ short_name: type, long_name: type, types: [type] })),
  }) as Place;

it.each([
  [['locality', 'country'], false],
  [['postal_code', 'country'], false],
  [['country'], true],
  [['locality'], true],
])('takes a place of %j for unresolved: %s', (types, verdict) => {
  expect(isUnresolved({ text: 'Somewhere', place: placeOf(...types) })).toBe(verdict);
});

it('finds the town behind street addresses, else the next larger place', () => {
  const results = ['street_address', 'country', 'postal_code', 'locality'].map((type) => placeOf(type));
  expect(townAmong(results).text).toBe('The locality');
  expect(townAmong(results.slice(0, 3)).text).toBe('The postal_code');
  expect(townAmong(results.slice(0, 1))).toBe(NO_LOCATION);
});
