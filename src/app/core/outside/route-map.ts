import { InjectionToken } from '@angular/core';
import { environment } from '#environment';
import type { LatLng } from '../position/place.records';
import { loadMapsScript } from './maps';

export interface RouteMap {
  /** Draws the track on a map, which replaces the element's content. Fails if the maps service can't be reached. */
  draw(element: HTMLElement, track: LatLng[], center: LatLng): Promise<void>;
}

const mapsService: RouteMap = {
  async draw(element, track, center) {
    await loadMapsScript();
    const map = new google.maps.Map(element, { center, zoom: 13, gestureHandling: 'cooperative' });
    if (!track.length) return;
    new google.maps.Polyline({ map, path: track, strokeColor: '#00b1fd' });
    new google.maps.Marker({ map, position: track[0], title: 'Start', draggable: false });
    new google.maps.Marker({ map, position: track.at(-1), title: 'Finish', draggable: false });
  },
};

/**
 * Draws tracks on a map. Null without a `MAPS_KEY` in the settings: the track is then drawn without a map beneath it.
 */
export const ROUTE_MAP = new InjectionToken<RouteMap | null>('ROUTE_MAP', {
  factory: () => (environment.MAPS_KEY ? mapsService : null),
});
