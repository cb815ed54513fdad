import { HttpContext, HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, defer, map, type Observable, shareReplay, tap, throwError } from 'rxjs';
import type { ProxyLoginResponse } from '#sign-in/onboarding.records';
import type { Id } from '../ids';
import { TranslateHolder } from '../language/translate-holder';
import { AuthService } from '../session/auth.service';
import { LocalstorageService } from '../session/localstorage.service';
import { ApiService, ONLY_READS } from './api.service';
import { Freshness } from './freshness';
import { KEEPS_SIGN_IN } from './signer';

/** Requests the token with which a coach acts as an athlete. The token expires after a day. */
@Service()
export class ProxyLogin {
  private readonly api = inject(ApiService);
  private readonly auth = inject(AuthService);
  private readonly freshness = inject(Freshness);
  private readonly session = inject(LocalstorageService);
  /**
   * The renewals, with the expired tokens as keys. All requests that fail with the same expired token share a renewal,
   * even late ones.
   */
  private readonly renewals = new Map<string, Observable<string>>();

  /** Requests a token and the athlete's profile. Stores nothing, so a refusal leaves the present sign-in as it is. */
  send(athleteId: Id, coachToken: string, context?: HttpContext): Observable<ProxyLoginResponse> {
    const signedFor = { token: coachToken };
    const envelope = this.api.envelope({ athleteId }, {}, signedFor);
    const options = { ...ONLY_READS, signedFor, context };
    return this.api.confirmed('POST', '/athletesvcs/athlete/coach/proxylogin', envelope, options);
  }

  /**
   * Emits a new token for the athlete. If the coach's own token has expired too, the coach is sent to the login page,
   * unless a dialog or form is open, whose entries would be lost.
   */
  renew(ended: string, athleteId: Id, coachToken: string): Observable<string> {
    const context = () => new HttpContext().set(KEEPS_SIGN_IN, this.freshness.isHeld());
    const renewal =
      this.renewals.get(ended) ??
      defer(() => this.send(athleteId, coachToken, context())).pipe(
        map(({ header }) => header.accessToken || coachToken),
        tap((token) => this.session.getAccessToken() === ended && this.auth.renewToken(token)),
        catchError(() => throwError(() => accessEnded())),
        shareReplay(1),
      );
    this.renewals.set(ended, renewal);
    return renewal;
  }
}

const accessEnded = () =>
  new HttpErrorResponse({
    status: 500,
    error: { header: { status: 'error' }, body: { response: { msg: TranslateHolder.instant('saving.accessEnded') } } },
  });
