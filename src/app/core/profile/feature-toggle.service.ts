import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { isTrue } from '../flag';
import { ApiService } from '../http/api.service';
import { cameFromBackEnd } from '../http/failures';
import { Freshness } from '../http/freshness';
import type { FeatureToggle } from './feature-toggle.records';

@Service()
export class FeatureToggleService {
  private readonly api = inject(ApiService);
  private readonly freshness = inject(Freshness);

  /**
   * Asks the back end whether a feature is on; the answer isn't cached. If the request fails, emits false, or
   * `unanswered` if there was no answer at all. The request is then repeated as soon as `Freshness` reports that data
   * may be out of date.
   */
  isFeatureToggled(name: FeatureToggle, unanswered = false): Observable<boolean> {
    return this.api.read(`/athletesvcs/athlete/feature-toggle/${name}`).pipe(
      map((answer) => isTrue(answer)),
      this.freshness.withStandIn((failure) => unanswered && !cameFromBackEnd(failure)),
    );
  }
}
