import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import type { Id } from './schedule.records';

@Service()
export class ThresholdProjectionService {
  private readonly api = inject(ApiService);

  getThresholdProjectionData(segmentPlanId: Id): Observable<unknown> {
    const path = `/vantrix/segment-plan-details/${encodeURIComponent(segmentPlanId)}/threshold-projections`;
    return this.api.request('GET', path);
  }
}
