import { inject, Service } from '@angular/core';
import { type Observable, tap } from 'rxjs';
import { ApiService, type RequestOptions } from '#core/http/api.service';

const PATH = '/athletesvcs/social/circle';
/** Signs a request with the member's token, which isn't sent by default to a path that contains "/onboard". */
const SIGNED: RequestOptions = { signedFor: 'member' };

/** Asks the back end to invite a member to the community. */
@Service()
export class CircleCommunityService {
  private readonly api = inject(ApiService);

  inviteDuringOnBoard(memberId: number, resend = false): Observable<unknown> {
    return this.api.send('POST', `${PATH}/invite/onboard`, { memberId, resend }, SIGNED);
  }

  invite(memberId: number, resend = false): Observable<unknown> {
    return this.api.send('POST', `${PATH}/invite/single`, { memberId, resend });
  }

  checkInvitationStatus(memberId: number): Observable<unknown> {
    return this.api
      .read(`${PATH}/invitation-status/${memberId}`)
      .pipe(tap({ error: (failure: unknown) => console.error('Error checking invitation status:', failure) }));
  }
}
