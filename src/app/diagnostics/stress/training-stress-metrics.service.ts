import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { addMonths, today, writeDay } from '#core/time/days';
import { MetricsService } from './metrics.service';
import type { TrainingStressMetricsRow } from './stress.records';

@Service()
export class TrainingStressMetricsService {
  private readonly metrics = inject(MetricsService);

  /** Requests the rows from a year ago until a year from now. */
  getTrainingStressMetricsData(): Observable<TrainingStressMetricsRow[]> {
    const [startDate, endDate] = [-12, 12].map((months) => writeDay(addMonths(today(), months), 'DDMMYYYY'));
    return this.metrics.trainingStressDataRequest('training-stress-metrics', { startDate, endDate });
  }
}
