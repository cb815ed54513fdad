import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import type { RequestHeader } from '#core/http/envelope.records';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { HomeWeather, PaceUnits, TrainingIntensities } from './intensity.records';

const ATHLETE = '/athletesvcs/athlete';

@Service()
export class TrainingIntenseService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  /** The three values are whole numbers in the member's units. */
  getTrainingIntensities(
    temperature: number,
    humidity: number,
    elevation: number,
    swimUnits: PaceUnits['swimUnits'],
    runUnits: PaceUnits['runUnits'],
  ): Observable<TrainingIntensities> {
    const body = { athleteId: this.session.memberId(), swimUnits, runUnits, temperature, humidity, elevation };
    return this.api.postEnvelope(`${ATHLETE}/ti/get`, body);
  }

  getWeather(
    lookupType: string,
    position: Pick<RequestHeader, 'latitude' | 'longitude'> | null,
  ): Observable<HomeWeather> {
    const body = { athleteId: this.session.memberId(), lookupType };
    return this.api.post(`${ATHLETE}/weather/lookup`, this.api.envelope(body, position ?? {}));
  }
}
