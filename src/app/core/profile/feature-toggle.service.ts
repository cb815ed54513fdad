import { inject, Service } from '@angular/core';
import { catchError, concat, first, map, type Observable, of, switchMap } from 'rxjs';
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
   * Asked anew each time. A question that fails counts as "off", or as `unanswered` when nobody has answered it, and is
   * asked again once that may work.
   */
  isFeatureToggled(name: FeatureToggle, unanswered = false): Observable<boolean> {
    return this.api.read(`/athletesvcs/athlete/feature-toggle/${name}`).pipe(
      map((answer) => isTrue(answer)),
      catchError((failure: unknown) => {
        const nextAnswer = this.freshness.mayBeOld.pipe(
          first(),
          switchMap(() => this.isFeatureToggled(name, unanswered)),
        );
        return concat(of(unanswered && !cameFromBackEnd(failure)), nextAnswer);
      }),
    );
  }
}
