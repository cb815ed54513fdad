import { describe, expect, it } from 'vitest';
import type { Place, PlacePrediction } from '#core/position/place.records';
import type { ClosestWeather } from '#schedule/schedule.records';
import { athletes } from '../account/members.ts';
import { JONAS, LUCIA, MARTA, NORA, PRIYA, SAM, TOM } from '../account/people.ts';
import { startBackend } from '../testing.ts';
import { CITIES, type City, nearestCity, searchCities } from './cities.ts';
import { CLOCKS, timeZoneIn } from './clocks.ts';
import { COUNTRIES } from './countries.ts';
import { homeAt, timeZoneOf } from './home.ts';
import { timeZoneAt, utcOffsetIn } from './time-zones.ts';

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

describe('a home', () => {
  it.each([
    ['munich', '', 'DE', 519],
    ['München', 'BY', 'DE', 519],
    ['Portland', 'ME', 'US', 19],
    ['Birmingham', '', 'GB', 140],
    ['York', 'PA', 'US', undefined],
    ['Portland', 'CT', 'US', undefined],
    ['Portland', 'Maine', 'US', 19],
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

describe('the clocks of a home', () => {
  it.each([
    ['Princeton', 'NJ', 'US', 'America/New_York'],
    ['Portland', 'CT', 'US', 'America/New_York'],
    ['El Paso', 'TX', 'US', 'America/Denver'],
    ['Sioux Falls', 'South Dakota', 'US', 'America/Chicago'],
    ['Moncton', 'NB', 'CA', 'America/Halifax'],
    ['Puebla', 'PUE', 'MX', 'America/Mexico_City'],
    ['Omsk', 'OMS', 'RU', 'Asia/Omsk'],
    ['Almaty', 'ALA', 'KZ', 'Asia/Almaty'],
    ['Somewhere', '', 'US', 'America/New_York'],
    ['Winden', '', 'DE', 'Europe/Berlin'],
    ['', '', '', undefined],
  ])('in "%s" (%s, %s) are those of %4$s', (city, region, countryCode, zone) => {
    expect(timeZoneOf(homeAt({ city, region, countryCode }))).toBe(zone);
  });

  const clocksOf = (zone = '') => ['2026-01-15', '2026-07-15'].map((day) => utcOffsetIn(zone, Date.parse(day))).join();

  it('are known for each state that a form offers, wherever a country has several', () => {
    const hasSeveral = (code: string) => new Set(new Intl.Locale(`und-${code}`).getTimeZones()?.map(clocksOf)).size > 1;
    // By law, all of China has the same time.
    const countries = [...COUNTRIES.values()].filter(({ code }) => code !== 'CN' && hasSeveral(code));
    expect(countries.length).toBeGreaterThan(20);
    for (const { code, states } of countries) {
      const known = CLOCKS.filter(({ countryCode }) => countryCode === code).flatMap((clock) => clock.states);
      expect(known.sort()).toEqual(states.map((state) => state.code).sort());
    }
  });

  it('are those of its state in every city but those at a border', () => {
    const isOdd = ({ countryCode, region, location: { lat, lng } }: City) =>
      CLOCKS.some((clock) => clock.countryCode === countryCode && clock.states.includes(region)) &&
      clocksOf(timeZoneIn(countryCode, region)) !== clocksOf(timeZoneAt({ latitude: lat, longitude: lng }));
    expect(CITIES.filter(isOdd).map(({ name }) => name)).toEqual(['Chattanooga', "Coeur d'Alene", 'El Paso']);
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
