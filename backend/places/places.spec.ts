import { describe, expect, it } from 'vitest';
import type { Place, PlacePrediction } from '#core/position/place.records';
import type { ClosestWeather } from '#schedule/schedule.records';
import { athletes } from '../account/members.ts';
import { JONAS, LUCIA, MARTA, NORA, PRIYA, SAM, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { CITIES, nearestCity, searchCities } from './cities.ts';
import { clockPlaceOf, homeAt } from './home.ts';
import { timeZoneAt } from './time-zones.ts';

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

  it.each([
    [{ city: 'Lyons', region: 'CO', countryCode: 'US' }, 'America/Denver'],
    [{ city: 'Winden', region: '', countryCode: 'DE' }, 'Europe/Berlin'],
    [{ city: '', region: '', countryCode: '' }, undefined],
  ])('tells the time zone of %j, also of a town that it lacks', (town, zone) => {
    const place = clockPlaceOf(homeAt(town));
    expect(place && timeZoneAt(place)).toBe(zone);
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

describe('a home', () => {
  it.each([
    ['munich', '', 'DE', 519],
    ['München', 'BY', 'DE', 519],
    ['Portland', 'ME', 'US', 19],
    ['Birmingham', '', 'GB', 140],
    ['York', 'PA', 'US', undefined],
    ['', '', 'US', undefined],
  ])('in "%s" (%s, %s) lies at %s metres', (city, region, countryCode, meters) => {
    const home = homeAt({ city, region, countryCode });
    expect([home.city, home.elevationMeters]).toEqual([city, meters]);
  });

  it('lies at the chosen place, stays there while the town does, and moves with the address', async () => {
    const { as, context } = await startBackend();
    const post = (path: string, body: object) => as(NORA.id).payloadOf('POST', `/athletesvcs/${path}`, { body });
    const home = () => context.store.get(athletes, NORA.id)!.home;
    const moveTo = (accountAddress: object) =>
      post('athlete/sub/updatecontactinfo', { email: NORA.email, accountAddress });

    await post('onboard/user/save-basic-profile', {
      paymentDetails: { city: 'Niwot', state: 'CO', country: 'US' },
      geocodeResults: [{ geometry: { location: { lat: 40.1, lng: -105.17 } } }],
    });
    await moveTo({ address: '2 Main Street', city: 'Niwot', state: 'CO', countryCode: 'US' });
    expect(home()).toMatchObject({ city: 'Niwot', latitude: 40.1, elevationMeters: 1655 });
    await moveTo({ city: 'Kiel', countryCode: 'DE' });
    expect(home()).toMatchObject({ city: 'Kiel', elevationMeters: 5 });
    await moveTo({ city: 'Kleinkleckersdorf', countryCode: 'DE' });
    expect(home()).toEqual({ city: 'Kleinkleckersdorf', region: '', countryCode: 'DE' });
  });
});

it('gives the weather of another place its own elevation, thinner air and some wind', async () => {
  const tom = (await startBackend()).as(TOM.id);
  const lookUp = (header: object) =>
    tom.payloadOf<ClosestWeather>('POST', '/athletesvcs/athlete/weather/closestWeather', { header, body: {} });
  const [austin, boulder] = [await lookUp({}), await lookUp({ latitude: 40.01, longitude: -105.27 })];

  expect([austin.elevationMeters, boulder.elevationFt]).toEqual([149, 5430]);
  expect(austin.hourlyList[7]!.pressure).toBeCloseTo(1000, -2);
  expect(boulder.hourlyList[7]!.pressure).toBeLessThan(850);
  expect(boulder.hourlyList.every(({ windSpeedMps }) => windSpeedMps > 0)).toBe(true);
});
