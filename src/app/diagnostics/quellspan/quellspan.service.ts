import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import type { QuellspanCoachValues, QuellspanProfile } from './quellspan.records';

@Service()
export class QuellspanService {
  private readonly api = inject(ApiService);

  qvx(): Observable<QuellspanProfile | null> {
    return this.api.read('/athletesvcs/athlete/quellspan');
  }

  /** Saves the coach's ratings. The request is sent with the athlete's token; the coach's is in the envelope. */
  saveQVX(
    coachId: number | undefined,
    athleteId: number | undefined,
    values: QuellspanCoachValues,
  ): Observable<unknown> {
    const envelope = this.api.envelope({ coachId, athleteId, ...values }, {}, 'coach');
    return this.api.send('POST', '/athletesvcs/athlete/coach/updateqvx', envelope);
  }
}
