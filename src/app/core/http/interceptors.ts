import { HttpErrorResponse, type HttpInterceptorFn, type HttpRequest } from '@angular/common/http';
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { catchError, from, type Observable, switchMap, throwError } from 'rxjs';
import { CommonUtils } from '../common-utils';
import { DEFAULT_ERROR_MESSAGE } from '../constants/app-constants';
import { sameId } from '../ids';
import { moduleData } from '../module-data';
import { AuthService } from '../session/auth.service';
import { LocalstorageService } from '../session/localstorage.service';
import { PwaUpdateService } from '../update/pwa-update.service';
import type { ServiceEnvelope, ServiceError } from './envelope.records';
import { ErrorCode, errorCodeOf, parseOrKeep, serverMessageOf } from './failures';
import { ProxyLogin } from './proxy-login';
import { SERVICE_PATH } from './service-path';
import { KEEPS_SIGN_IN, SIGNED_FOR, type Signer } from './signer';

const PUBLIC_PATH = /\/onboard|confirmemail|resetpassword|resendverifyemail|wattrell|forgot-password/;

/** Returns the path of a request to the back end, relative to its base URL. Null if the address leads elsewhere. */
function backEndPath(address: string): string | null {
  const base = new URL(`${inject(moduleData).baseApiUrl}/`, location.origin).href;
  const { href } = new URL(address, document.baseURI);
  const path = href.startsWith(base) ? href.slice(base.length - 1).split('?')[0]! : '';
  return SERVICE_PATH.test(path) ? path : null;
}

function tokenFor(signer: Signer, session: LocalstorageService): string | undefined {
  if (typeof signer === 'object') return signer.token;
  if (signer === 'nobody') return undefined;
  const asCoach = signer !== 'member' || (session.isCoachLogin() && !session.actsAsAthlete());
  return asCoach ? session.getCoachAccessToken() : session.getAccessToken();
}

function runAsFor(signer: Signer, session: LocalstorageService): string | undefined {
  if (typeof signer === 'object') return signer.coachRunAs;
  return ['member', 'coach'].includes(signer) && session.actsAsAthlete() ? session.getCoachRunAs() : undefined;
}

/**
 * Whether the stored sign-in contradicts itself: the token of its user type is missing, or the coach acts as a
 * different athlete from the stored one.
 */
function isDamaged(session: LocalstorageService): boolean {
  if (session.actsAsAthlete()) return !sameId(session.getCoachRunAs(), session.getMemberId());
  return session.hasUserSignedIn() && !tokenFor('member', session);
}

/**
 * Throws the failure again, with its answer parsed. A refusal arrives as a string or a file if the request was for text
 * or a file.
 */
function withReadableAnswer(failure: unknown): Observable<never> {
  if (!(failure instanceof HttpErrorResponse)) return throwError(() => failure);
  const { error, headers, status, url } = failure;
  const failWith = (text: string) =>
    throwError(() => new HttpErrorResponse({ error: parseOrKeep(text), headers, status, url: url ?? undefined }));
  if (error instanceof Blob) return from(error.text()).pipe(switchMap(failWith));
  return typeof error === 'string' ? failWith(error) : throwError(() => failure);
}

const isExpiry = (failure: unknown) =>
  failure instanceof HttpErrorResponse && failure.status === 500 && errorCodeOf(failure) === ErrorCode.SESSION_EXPIRED;

/**
 * Returns the request with the new token in its body's envelope. In an upload, the envelope is a string in the form
 * data.
 */
function withToken(request: HttpRequest<unknown>, ended: string, renewed: string): HttpRequest<unknown> {
  const inText = (text: string) => text.replaceAll(ended, renewed);
  if (!(request.body instanceof FormData))
    return request.clone({ body: JSON.parse(inText(JSON.stringify(request.body))) });
  const body = new FormData();
  for (const [name, value] of request.body) body.append(name, typeof value === 'string' ? inText(value) : value);
  return request.clone({ body });
}

export const authInterceptor: HttpInterceptorFn = (request, next) => {
  const session = inject(LocalstorageService);
  const auth = inject(AuthService);
  const path = backEndPath(request.url);
  if (!path) return next(request);
  if (CommonUtils.isKeyAPI(path)) inject(PwaUpdateService).checkForUpdate();

  const signer = request.context.get(SIGNED_FOR) ?? (PUBLIC_PATH.test(path) ? 'nobody' : 'member');
  const token = tokenFor(signer, session);
  const CoachRunAs = runAsFor(signer, session);
  const coachToken = session.getCoachAccessToken();
  const proxyLogin = inject(ProxyLogin);

  const send = (signed: HttpRequest<unknown>, bearer = token) => {
    const setHeaders = { ...(bearer && { Authorization: `Bearer ${bearer}` }), ...(CoachRunAs && { CoachRunAs }) };
    return session.following(next(signed.clone({ setHeaders })).pipe(catchError(withReadableAnswer)));
  };
  const signOutWhenRefused = (failure: unknown) => {
    if (!(failure instanceof HttpErrorResponse) || session.isOvertaken()) return;
    const expired = isExpiry(failure);
    const denied = expired || [401, 403].includes(failure.status);
    // A token that was only being tried, or has been replaced meanwhile, says nothing about the present sign-in.
    const isStored = !!token && [session.getAccessToken(), session.getCoachAccessToken()].includes(token);
    if (!(expired && isStored) && !(denied && signer === 'member' && isDamaged(session))) return;
    console.log('Session Expired redirecting to Login Screen');
    auth.logout(true);
  };
  return send(request).pipe(
    catchError((failure: unknown) => {
      // The athlete's token has expired, but the coach who acts with it can get a new one.
      if (isExpiry(failure) && signer === 'member' && CoachRunAs && token && coachToken && token !== coachToken)
        return proxyLogin
          .renew(token, CoachRunAs, coachToken)
          .pipe(switchMap((renewed) => send(withToken(request, token, renewed), renewed)));
      if (!request.context.get(KEEPS_SIGN_IN)) signOutWhenRefused(failure);
      return throwError(() => failure);
    }),
  );
};

export const languageInterceptor: HttpInterceptorFn = (request, next) => {
  // The coach's portal isn't translated, so its data must not be either.
  const isCoachs = ['coach', 'coachAlone'].includes(String(request.context.get(SIGNED_FOR)));
  if (isCoachs || !backEndPath(request.url)) return next(request);
  return next(request.clone({ setHeaders: { 'X-Desired-Language': inject(LocalstorageService).getUserLanguage() } }));
};

/** While an onboarding page is open, converts failed requests to an envelope with a message that the page can show. */
export const onboardErrorInterceptor: HttpInterceptorFn = (request, next) => {
  const router = inject(Router);
  return next(request).pipe(
    catchError((failure: unknown) => {
      const reshape = router.url.includes('/onboard') && failure instanceof HttpErrorResponse && failure.error != null;
      return throwError(() => (reshape ? onboardingError(failure) : failure));
    }),
  );
};

function onboardingError(failure: HttpErrorResponse): { header: { status: string }; body: { response: ServiceError } } {
  const answer = failure.error as string | Partial<ServiceEnvelope>;
  const [status, msg] =
    typeof answer === 'string'
      ? [String(failure.status), answer]
      : // `isAnswerLost` recognises a lost answer by this "0".
        [answer.header?.status ?? (failure.status ? '' : '0'), serverMessageOf(failure)];
  return {
    header: { status },
    body: { response: { code: errorCodeOf(failure) ?? '', msg: msg || DEFAULT_ERROR_MESSAGE } },
  };
}
