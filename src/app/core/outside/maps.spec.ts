import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { environment } from '#environment';
import { MAPS } from './maps';

type Reply = (answer: unknown, status: string) => void;

class LatLng {
  constructor(private readonly point: object) {}
  toJSON = () => this.point;
}

const POINT = { lat: 41.98, lng: 2.82 };
const GIRONA = { place_id: 'girona', geometry: { location: new LatLng(POINT) } };
const PLAIN_GIRONA = { place_id: 'girona', geometry: { location: POINT } };

const scriptOf = (key: string) => document.querySelector(`script[src*="key=${key}&"]`)!;

/** A script is loaded once per address, so every test has a key of its own. */
function mapsWithKey(key: string, status = 'OK') {
  const answering = (answer: unknown) =>
    vi.fn((_request: unknown, reply: Reply) => reply(status === 'OK' ? answer : null, status));
  const getPlacePredictions = answering([{ place_id: 'girona' }]);
  const places = {
    AutocompleteService: class {
      getPlacePredictions = getPlacePredictions;
    },
    PlacesService: class {
      getDetails = answering(GIRONA);
    },
  };
  class Geocoder {
    geocode = answering([GIRONA]);
  }
  function arrive(): void {
    vi.stubGlobal('google', { maps: { LatLng, Geocoder, places } });
    scriptOf(key).dispatchEvent(new Event('load'));
  }

  Object.assign(environment, { MAPS_KEY: key });
  return { maps: TestBed.inject(MAPS), getPlacePredictions, arrive };
}

afterEach(() => {
  Object.assign(environment, { MAPS_KEY: '' });
  vi.unstubAllGlobals();
});

it.each([
  ['OK', [[{ place_id: 'girona' }], PLAIN_GIRONA, { results: [PLAIN_GIRONA], status: 'OK' }]],
  ['ZERO_RESULTS', [[], null, { results: [], status: 'ZERO_RESULTS' }]],
])('waits for the maps service, and makes plain data of its answers with the status %s', async (status, expected) => {
  const { maps, getPlacePredictions, arrive } = mapsWithKey(status, status);
  const answers = Promise.all([
    maps.suggest({ input: 'Gir', location: POINT, radius: 500 }),
    maps.details('girona'),
    maps.geocode({ location: POINT }),
  ]);
  arrive();

  expect(await answers).toStrictEqual(expected);
  expect(getPlacePredictions.mock.calls[0]![0]).toEqual({ input: 'Gir', location: expect.any(LatLng), radius: 500 });
});

it('fails without telling the key while the script cannot be had, and tries again with the next question', async () => {
  const { maps, arrive } = mapsWithKey('secret');
  const failure = maps.details('girona').catch(String);
  scriptOf('secret').dispatchEvent(new Event('error'));
  expect(await failure).toMatch(/^Error: Could not load/);
  expect(await failure).not.toContain('secret');

  const second = maps.details('girona');
  arrive();
  expect(await second).toEqual(PLAIN_GIRONA);
});
