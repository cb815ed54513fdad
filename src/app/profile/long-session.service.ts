import { inject, Service } from '@angular/core';
import type { Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';

/** The back end defines these fields. The client passes them on unchanged. */
export type LongSessionDetails = Record<string, unknown>;

const PATH = '/athletesvcs/athlete/profile/long-session-details';

/** Reads and saves the long-session details of the member to whom the access token belongs. */
@Service()
export class LongSessionService {
  private readonly api = inject(ApiService);

  getLongSession(): Observable<LongSessionDetails | null> {
    return this.api.request('GET', PATH);
  }

  updateLongSession(details: LongSessionDetails): Observable<void> {
    return this.api.send('POST', PATH, details);
  }
}
