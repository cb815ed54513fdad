import { HttpClient } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { parseOrKeep } from '#core/http/failures';
import { MAPS } from '#core/outside/maps';
import type { LatLng, Place, PlacePrediction, PredictionRequest } from '#core/position/place.records';
import { LocalstorageService, type StorageKey } from '#core/session/localstorage.service';
import type { GeoPlace } from './geo-settings';

export interface PredictionQuery {
  query: string;
  countryRestriction: string[];
  geoTypes: string[];
  geoLocation?: number[];
  radius?: number;
}

const nothing = () => false as const;

/** Searches for places. The promises don't reject: false means that nothing was found or that the request failed. */
@Service()
export class AutoCompleteSearchService {
  private readonly maps = inject(MAPS);
  private readonly http = inject(HttpClient);
  private readonly storage = inject(LocalstorageService);

  async getGeoPrediction({
    query,
    countryRestriction,
    geoTypes,
    geoLocation = [],
    radius,
  }: PredictionQuery): Promise<PlacePrediction[] | false> {
    const [lat, lng] = geoLocation;
    const request: PredictionRequest = {
      input: query,
      ...(countryRestriction.length > 0 && { componentRestrictions: { country: countryRestriction } }),
      ...(lat !== undefined && lng !== undefined && { location: { lat, lng }, radius }),
    };
    // The maps service accepts only one type per request.
    const requests = geoTypes.length ? geoTypes.map((type) => ({ ...request, types: [type] })) : [request];
    const lists = await Promise.all(requests.map((each) => this.maps.suggest(each).catch(() => [])));
    const predictions = this.getUniqueResults(lists.flat());
    return predictions.length > 0 && predictions;
  }

  getUniqueResults(predictions: PlacePrediction[]): PlacePrediction[] {
    return predictions.filter(
      ({ place_id }, index) => predictions.findIndex((other) => other.place_id === place_id) === index,
    );
  }

  getGeoPlaceDetail(placeId: string): Promise<Place | false> {
    return this.maps.details(placeId).then((place) => place ?? false, nothing);
  }

  getGeoLatLngDetail(location: LatLng): Promise<Place | false> {
    return this.maps
      .geocode({ location })
      .then<Place | false, false>(
        ({ results: [first] }) => (first ? this.getGeoPlaceDetail(first.place_id) : false),
        nothing,
      );
  }

  /** Whether the device's position says nothing about the athlete, since an acting coach uses the device. */
  isElsewhere(): boolean {
    return this.storage.actsAsAthlete();
  }

  /**
   * Returns the device's position, or false if it is unknown. There is no time limit, since the field shows a spinner
   * meanwhile.
   */
  getGeoCurrentLocation(): Promise<LatLng | false> {
    return new Promise((resolve) => {
      if (!navigator.geolocation || this.isElsewhere()) return resolve(false);
      navigator.geolocation.getCurrentPosition(
        ({ coords }) => resolve({ lat: coords.latitude, lng: coords.longitude }),
        ({ message }) => {
          console.warn(`Failed to get geo location: ${message}`);
          resolve(false);
        },
      );
    });
  }

  /** Returns the recent searches. Like every read of the storage, this is reactive. */
  getRecentList(key: string): GeoPlace[] {
    const stored = parseOrKeep(this.storage.getItem(key as StorageKey) ?? '[]');
    return Array.isArray(stored) ? stored : [];
  }

  addRecentList(key: string, place: GeoPlace, limit: number): void {
    const others = this.getRecentList(key).filter(({ description }) => description !== place.description);
    this.storage.setItem(key as StorageKey, JSON.stringify([place, ...others].slice(0, limit)));
  }

  getPredictions(url: string, query: string): Promise<unknown> {
    return this.askServer(url, { query });
  }

  getLatLngDetail(url: string, lat: number, lng: number): Promise<unknown> {
    return this.askServer(url, { lat, lng });
  }

  getPlaceDetails(url: string, placeId: string): Promise<unknown> {
    return this.askServer(url, { query: placeId });
  }

  private askServer(url: string, params: Record<string, string | number>): Promise<unknown> {
    return firstValueFrom(this.http.get(url, { params })).then((answer) => answer || false, nothing);
  }
}
