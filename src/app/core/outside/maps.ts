import { inject, InjectionToken } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '#environment';
import { ApiService, type RequestOptions } from '../http/api.service';
import type { LatLng, Place, PlacePrediction, PredictionRequest } from '../position/place.records';
import { loadScript } from './load-script';

export type GeocodeRequest = { location: LatLng } | { address: string };

export interface Geocoding {
  /** Best match first. */
  results: Place[];
  /** "OK" when there are results. */
  status: string;
}

/** Finding nothing is an answer; a promise fails only when the party cannot be reached. */
export interface Maps {
  suggest(request: PredictionRequest): Promise<PlacePrediction[]>;
  details(placeId: string): Promise<Place | null>;
  geocode(request: GeocodeRequest): Promise<Geocoding>;
}

/** Only for an installation that has a `MAPS_KEY`. */
export function loadMapsScript(): Promise<void> {
  const query = new URLSearchParams({ key: environment.MAPS_KEY, libraries: 'places' });
  return loadScript(`https://maps.googleapis.com/maps/api/js?${query}`);
}

/** The service's coordinates are objects with methods, which write themselves as plain numbers. */
const asPlainData = <Plain>(answer: unknown): Plain => JSON.parse(JSON.stringify(answer));

const mapsService: Maps = {
  async suggest({ location, ...request }) {
    await loadMapsScript();
    return new Promise((resolve) =>
      new google.maps.places.AutocompleteService().getPlacePredictions(
        { ...request, ...(location && { location: new google.maps.LatLng(location) }) },
        (predictions, status) => resolve(status === 'OK' ? (predictions ?? []) : []),
      ),
    );
  },
  async details(placeId) {
    await loadMapsScript();
    return new Promise((resolve) =>
      new google.maps.places.PlacesService(document.createElement('div')).getDetails({ placeId }, (place, status) =>
        resolve(status === 'OK' ? asPlainData(place) : null),
      ),
    );
  },
  async geocode(request) {
    await loadMapsScript();
    return new Promise((resolve) =>
      new google.maps.Geocoder().geocode(request, (results, status) =>
        resolve({ results: asPlainData(results ?? []), status }),
      ),
    );
  },
};

/** The back end's table of cities. It knows no other kinds of place, so `types` mean nothing to it. */
function cityTable(api: ApiService): Maps {
  const ask = <Payload>(path: string, query: RequestOptions['query']) =>
    firstValueFrom(api.read<Payload>(`/athletesvcs/places/${path}`, { query, signedFor: 'nobody' }));

  return {
    suggest: ({ input, componentRestrictions, location, radius }) =>
      ask('suggestions', { input, countries: componentRestrictions?.country.join(), ...location, radius }),
    details: (placeId) => ask('details', { placeId }),
    async geocode(request) {
      const results = await ask<Place[]>('geocode', 'location' in request ? { ...request.location } : request);
      return { results, status: results.length ? 'OK' : 'ZERO_RESULTS' };
    },
  };
}

export const MAPS = new InjectionToken<Maps>('MAPS', {
  factory: () => (environment.MAPS_KEY ? mapsService : cityTable(inject(ApiService))),
});
