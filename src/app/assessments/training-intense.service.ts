import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService, ONLY_READS } from '#core/http/api.service';
import type { RequestHeader } from '#core/http/envelope.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { HomeWeather, PaceUnits, TrainingIntensities } from './intensity.records';

const ATHLETE = '/athletesvcs/athlete';

@Service()
export class TrainingIntenseService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  /** Temperature, humidity and elevation are whole numbers in the member's units. */
  getTrainingIntensities(
    temperature: number,
    humidity: number,
    elevation: number,
    swimUnits: PaceUnits['swimUnits'],
    runUnits: PaceUnits['runUnits'],
  ): Observable<TrainingIntensities> {
    const body = { athleteId: this.session.memberId(), swimUnits, runUnits, temperature, humidity, elevation };
    return this.api.postEnvelope(`${ATHLETE}/ti/get`, body, ONLY_READS);
  }

  getWeather(
    lookupType: string,
    position: Pick<RequestHeader, 'latitude' | 'longitude'> | null,
  ): Observable<HomeWeather> {
    const body = { athleteId: this.session.memberId(), lookupType };
    return this.api
      .post<HomeWeather | null>(`${ATHLETE}/weather/lookup`, this.api.envelope(body, position ?? {}), ONLY_READS)
      .pipe(
        map((weather) => {
          if (!weather) throw new Error('The answer holds no weather');
          return weather;
        }),
      );
  }
}
