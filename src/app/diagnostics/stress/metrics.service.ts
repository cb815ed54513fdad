import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService, type RequestOptions } from '#core/http/api.service';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import { type Day, writeDay } from '#core/time/days';
import type { StressMeasure, TavrinWeek, TrainingStressSeries } from './stress.records';

@Service()
export class MetricsService {
  private readonly api = inject(ApiService);

  getTrainingStressData(measure: StressMeasure = 'stress', startDate?: Day): Observable<TrainingStressSeries[]> {
    return this.trainingStressDataRequest(`training-stress/${measure === 'stress' ? 'ulv' : measure}`, {
      startDate: startDate && writeDay(startDate, 'DDMMYYYY'),
    });
  }

  getTavrinData(startDate?: Day, noOfWeeks?: number): Observable<TavrinWeek[]> {
    return this.trainingStressDataRequest(
      'tavrin-weekly/',
      startDate ? { startDate: writeDay(startDate, 'DDMMYYYY'), noOfWeeks } : {},
    );
  }

  /** Requests a list. Emits an empty list if the answer contains none. */
  trainingStressDataRequest<Entry>(path: string, query: RequestOptions['query']): Observable<Entry[]> {
    return this.api
      .request<Partial<ServiceEnvelope<Entry[]>> | null>('GET', `/athletesvcs/athlete/${path}`, null, { query })
      .pipe(map((answer) => (Array.isArray(answer?.body?.response) ? answer.body.response : [])));
  }
}
