import { inject, InjectionToken } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { environment } from '#environment';
import { ApiService, type RequestOptions } from '../http/api.service';
import type { LatLng, Place, PlacePrediction, PredictionRequest } from '../position/place.records';
import { loadScript } from './load-script';

export type GeocodeRequest = { location: LatLng } | { address: string };

export interface Geocoding {
  /** The places that were found, the best match first. */
  results: Place[];
  /** "OK" if there are results, otherwise a reason such as "ZERO_RESULTS". */
  status: string;
}

/** Finds places. Finding none is a normal result; a promise is rejected if the service can't be reached. */
export interface Maps {
  suggest(request: PredictionRequest): Promise<PlacePrediction[]>;
  details(placeId: string): Promise<Place | null>;
  geocode(request: GeocodeRequest): Promise<Geocoding>;
}

/** Loads the script of the maps service. Requires a `MAPS_KEY` in the settings. */
export function loadMapsScript(): Promise<void> {
  const query = new URLSearchParams({ key: environment.MAPS_KEY, libraries: 'places' });
  return loadScript(`https://maps.googleapis.com/maps/api/js?${query}`);
}

/** Converts an answer from the maps service to plain data. The service sends coordinates as objects with methods. */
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

/**
 * Finds places in the back end's table of cities, instead of the maps service. The table has no other kinds of places,
 * so `types` is ignored.
 */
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
