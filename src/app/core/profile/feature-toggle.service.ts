import { inject, Service } from '@angular/core';
import { catchError, map, type Observable, of } from 'rxjs';
import { isTrue } from '../flag';
import { ApiService } from '../http/api.service';
import type { FeatureToggle } from './feature-toggle.records';

@Service()
export class FeatureToggleService {
  private readonly api = inject(ApiService);

  /** Asked anew each time. A question that fails counts as "off". */
  isFeatureToggled(name: FeatureToggle): Observable<boolean> {
    return this.api.read(`/athletesvcs/athlete/feature-toggle/${name}`).pipe(
      map((answer) => isTrue(answer)),
      catchError(() => of(false)),
    );
  }
}
