import { computed, inject, Service, type Signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { answerOf } from '#core/http/answer-of';
import { ApiService } from '#core/http/api.service';
import { retriedResource } from '#core/http/retried-resource';
import type {
  IdVerificationCompletion,
  IdVerificationState,
  IdVerificationToken,
  VerifiedIdentity,
} from '#core/profile/account.records';
import { IdStatus } from '#core/profile/id-status';
import { UserProfileService } from '#core/profile/user-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';

@Service()
export class IdVerificationService {
  private readonly api = inject(ApiService);
  private readonly profiles = inject(UserProfileService);
  private readonly session = inject(LocalstorageService);

  verificationInitial(): Observable<IdVerificationState> {
    return this.profiles.getProfileVerificationDetails();
  }

  verificationToken(): Observable<IdVerificationToken> {
    return this.post('token');
  }

  verificationComplete(applicationId: string): Observable<IdVerificationCompletion | null> {
    return this.post(`complete/${encodeURIComponent(applicationId)}`);
  }

  private post<Answer>(step: string): Observable<Answer> {
    const memberId = this.session.getMemberId() ?? '';
    return this.api.request('POST', `/athletesvcs/athlete/profile/${memberId}/verification/${step}`, {});
  }
}

/** Reads the member's verified identity. Undefined until it has been read, and if the member isn't verified. */
export function injectVerifiedIdentity(): Signal<VerifiedIdentity | undefined> {
  const service = inject(IdVerificationService);
  const state = answerOf(retriedResource({ stream: () => service.verificationInitial() }));
  return computed(() => (Number(state()?.status) === IdStatus.VERIFIED ? (state()?.data ?? {}) : undefined));
}
