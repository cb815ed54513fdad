import { inject, Service, untracked } from '@angular/core';
import { catchError, defer, type Observable, of, timeout } from 'rxjs';
import { type GeocodeRequest, MAPS } from '../outside/maps';
import { LocalstorageService } from '../session/localstorage.service';
import { WebStorageService } from '../session/web-storage.service';
import { getShortAddressComponent } from './place-labels';
import type { Place } from './place.records';

export interface Coordinates {
  latitude: number;
  longitude: number;
}

export interface PositionFailure {
  error: GeolocationPositionError;
  message: string;
}

interface LastPosition extends Coordinates {
  measuredAt: number;
}

const LAST_POSITION = 'lastPosition';
const KEPT_MS = 48 * 3_600_000;
const FRESH_MS = 5 * 60_000;

const PERMISSION_DENIED = 1;
const REASONS: Record<number, string> = {
  [PERMISSION_DENIED]: 'Denied the request for Geolocation. Maybe, ask the user in a more polite way?',
  2: 'Location information is unavailable.',
  3: 'The request to get location timed out.',
};

/** Rounds a coordinate to about a kilometre for storage: enough for the weather, but too coarse to find a home. */
const coarse = (degrees: number) => Math.round(degrees * 100) / 100;

@Service()
export class GeolocationService {
  private readonly maps = inject(MAPS);
  private readonly webStorage = inject(WebStorageService);
  private readonly session = inject(LocalstorageService);
  private askedAt = -Infinity;
  private exact?: Coordinates;

  /**
   * Returns the position after `timeout` milliseconds at most, not counting the time in which the browser asks for
   * permission. Fails with a `PositionFailure`. Returns undefined while a coach acts as an athlete, since the device
   * isn't where the athlete is.
   */
  getCurrentPosition(timeout = 5000): Promise<GeolocationPosition | undefined> {
    this.askedAt = Date.now();
    return new Promise((resolve, reject: (failure: PositionFailure) => void) => {
      if (!navigator.geolocation || this.session.actsAsAthlete()) return resolve(undefined);
      navigator.geolocation.getCurrentPosition(
        (position) => {
          const { latitude, longitude } = position.coords;
          const last: LastPosition = {
            latitude: coarse(latitude),
            longitude: coarse(longitude),
            measuredAt: Date.now(),
          };
          this.webStorage.set(LAST_POSITION, last);
          this.exact = { latitude, longitude };
          resolve(position);
        },
        (error) => {
          if (error.code === PERMISSION_DENIED) this.webStorage.clear(LAST_POSITION);
          reject({ error, message: `Failed to determine location: ${REASONS[error.code] ?? error.message}` });
        },
        { enableHighAccuracy: false, timeout, maximumAge: 0 },
      );
    });
  }

  /**
   * Emits the position for a request that can also be sent without one. If the browser would have to ask for
   * permission, emits the last known position instead: some browsers report "prompt" for a temporary permission too,
   * and would ask each time.
   */
  positionIfAllowed(longestWait = 5000): Observable<Coordinates | null> {
    const find = async (): Promise<Coordinates | null> => {
      if (this.session.actsAsAthlete()) return null;
      const permission = await navigator.permissions?.query({ name: 'geolocation' }).catch(() => undefined);
      if (permission?.state === 'prompt') return this.lastKnownPosition();
      if (permission?.state === 'denied') return null;
      const position = await this.getCurrentPosition(longestWait);
      return position ? { latitude: position.coords.latitude, longitude: position.coords.longitude } : null;
    };
    const position = defer(find).pipe(
      timeout(longestWait),
      catchError(({ message }: Error | PositionFailure) => {
        console.warn(`Going on without a position: ${message}`);
        return of(null);
      }),
    );
    return this.session.following(position);
  }

  /** Returns the last known position at once, and updates it for the next call. For requests that must not wait. */
  lastKnownPosition(): Coordinates | null {
    return untracked(() => {
      if (this.session.actsAsAthlete()) return null;
      if (Date.now() - this.askedAt > FRESH_MS) this.getCurrentPosition().catch(() => undefined);
      const last = this.webStorage.get<LastPosition | null>(LAST_POSITION, null);
      return last && Date.now() - last.measuredAt < KEPT_MS
        ? (this.exact ?? { latitude: last.latitude, longitude: last.longitude })
        : null;
    });
  }

  /** Returns the places at a point. Fails with `{ results, status }` if there are none, or if the search fails. */
  geocode(latitude: number, longitude: number): Promise<Place[]> {
    return this.find({ location: { lat: latitude, lng: longitude } });
  }

  getLocationBySearchText(address: string): Promise<Place[]> {
    return this.find({ address });
  }

  /** Returns the first entry of a type, such as "country", from a place's address components or a list of places. */
  getAddressComponent<Typed extends { types: string[] }>(
    list: readonly Typed[] | undefined,
    type: string,
  ): Typed | undefined {
    return list?.find(({ types }) => types.includes(type));
  }

  async getAddress({ latitude, longitude }: Coordinates) {
    const [place] = await this.geocode(latitude, longitude);
    const part = (type: string) => getShortAddressComponent(place, type) ?? '';
    return (
      place && {
        country: part('country'),
        state: part('administrative_area_level_1'),
        city: part('locality'),
        zip: part('postal_code'),
      }
    );
  }

  private async find(request: GeocodeRequest): Promise<Place[]> {
    const answer = await this.maps.geocode(request).catch(() => ({ results: [], status: 'ERROR' }));
    if (answer.status !== 'OK') throw answer;
    return answer.results;
  }
}
