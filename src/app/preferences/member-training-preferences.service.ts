import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import type { ServiceEnvelope } from '#core/http/envelope.records';
import type { MemberTrainingPreferences } from './training-preferences.records';

const PATH = '/athletesvcs/athlete/member-training-preferences/';

@Service()
export class MemberTrainingPreferencesService {
  private readonly api = inject(ApiService);

  getMemberTrainingPreferences(memberId: number | undefined): Observable<MemberTrainingPreferences> {
    return this.api.request<ServiceEnvelope<MemberTrainingPreferences | null>>('GET', PATH + (memberId ?? '')).pipe(
      map(({ header, body }) => {
        if (header?.status !== 'success') throw new Error('Error in fetching other member training preferences');
        return body?.response ?? {};
      }),
    );
  }

  saveMemberTrainingPreference(memberId: number | undefined, record: MemberTrainingPreferences): Observable<unknown> {
    return this.api.send('POST', PATH + (memberId ?? ''), record);
  }
}
