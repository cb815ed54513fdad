import { describe, expect, it } from 'vitest';
import type { Place, PlacePrediction } from '#core/position/place.records';
import { athletes } from '../account/members.ts';
import { JONAS, LUCIA, MARTA, PRIYA, SAM, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { CITIES, nearestCity, searchCities } from './cities.ts';

describe('the table of cities', () => {
  it.each([
    ['bou', 'Boulder'],
    ['MALAGA', 'Málaga'],
    ['Münch', 'Munich'],
    ['york', 'New York'],
    ['Portland, ME', 'Portland'],
    ['Freiburg, BW, Germany', 'Freiburg'],
    ['xyzzy', undefined],
    [' , ', undefined],
  ])('answers "%s" with %s first', (text, name) => {
    expect(searchCities(text)[0]?.name).toBe(name);
  });

  it('tells every city from the others, and finds the nearest one across the date line', () => {
    expect(new Set(CITIES.map(({ id }) => id)).size).toBe(CITIES.length);
    expect(nearestCity({ lat: -41, lng: -179 }).countryCode).toBe('NZ');
  });

  it('knows where the members of the seed live', async () => {
    const { as, context } = await startBackend();
    for (const { id } of [MARTA, TOM, LUCIA, JONAS, PRIYA, SAM]) {
      const { city, region, countryCode, latitude, longitude } = context.store.get(athletes, id)!.home!;
      const [place] = await as().payloadOf<Place[]>(
        'GET',
        `/athletesvcs/places/geocode?lat=${latitude}&lng=${longitude}`,
      );
      expect(place?.address_components.map(({ short_name }) => short_name)).toEqual([city, region, countryCode]);
    }
  });

  it('keeps to the countries asked for, favours a centre, and has the details of what it suggests', async () => {
    const { payloadOf } = (await startBackend()).as();
    const suggest = (query: string) =>
      payloadOf<PlacePrediction[]>('GET', `/athletesvcs/places/suggestions?input=birm&${query}`);

    const english = await suggest('countries=gb');
    expect(english.map(({ description }) => description)).toEqual(['Birmingham, England, United Kingdom']);
    expect(await suggest('lat=51&lng=0&radius=500000')).toEqual([english[0], expect.anything()]);
    const place = await payloadOf<Place>('GET', `/athletesvcs/places/details?placeId=${english[0]!.place_id}`);
    expect(place.geometry.location).toEqual({ lat: 52.49, lng: -1.89 });
  });
});
