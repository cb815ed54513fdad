import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type { GeneticsData } from './genetics.records';

const PATH = '/geneticsvcs/athlete/genetics/';

/**
 * The value of `state` in the link that leads back from the DNA-testing provider. It shows that the `code` in the same
 * link comes from that provider.
 */
export const GENETICS_OAUTH_STATE = 'twentythreeandme';

@Service()
export class GeneticsService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);

  getGeneticsData(): Observable<GeneticsData | null> {
    return this.api.request('GET', `${PATH}getGeneInfoWithResult`, null, { query: this.member() });
  }

  /** Emits whether the member has results. A failed request leads to an error, not to false. */
  getConnectionStatus(): Observable<boolean> {
    return this.getGeneticsData().pipe(map((data) => !!data?.genetics?.length));
  }

  uploadFile(file: File): Observable<unknown> {
    const form = new FormData();
    form.append('file', file);
    return this.api.send('POST', `${PATH}manual/upload`, form, { query: this.member() });
  }

  addGeneticDevice(code: string): Observable<unknown> {
    return this.api.send('POST', `${PATH}addGeneticDevice`, { ...this.member(), code }, { query: this.member() });
  }

  private member() {
    return { athleteId: this.session.athlete().athleteId ?? '' };
  }
}
