import type { LatLng, Place, PlacePrediction } from '#core/position/place.records';
import type { AutoCompleteSearchService } from './auto-complete-search.service';
import type { GeoSettings } from './geo-settings';

export interface PlaceSource {
  suggest(text: string): Promise<PlacePrediction[] | false>;
  details(placeId: string): Promise<Place | false>;
  placeAt(point: LatLng): Promise<Place | false>;
}

async function follow<Found>(answer: Promise<unknown>, keys: string[]): Promise<Found | false> {
  const found = keys.reduce((record, key) => (record as Record<string, unknown> | undefined)?.[key], await answer);
  return (found as Found | undefined) || false;
}

/** Returns the source of places: the maps service, or the servers that the settings name. */
export function placeSource(search: AutoCompleteSearchService, settings: GeoSettings): PlaceSource {
  if (settings.useGoogleGeoApi) {
    const { geoCountryRestriction: countryRestriction, geoTypes, geoLocation, geoRadius: radius } = settings;
    return {
      suggest: (query) => search.getGeoPrediction({ query, countryRestriction, geoTypes, geoLocation, radius }),
      details: (placeId) => search.getGeoPlaceDetail(placeId),
      placeAt: (point) => search.getGeoLatLngDetail(point),
    };
  }
  return {
    suggest: (text) =>
      follow(search.getPredictions(settings.geoPredictionServerUrl, text), settings.serverResponseListHierarchy),
    details: (placeId) =>
      follow(search.getPlaceDetails(settings.geoLocDetailServerUrl, placeId), settings.serverResponseDetailHierarchy),
    placeAt: ({ lat, lng }) =>
      follow(search.getLatLngDetail(settings.geoLatLangServiceUrl, lat, lng), settings.serverResponseatLangHierarchy),
  };
}
