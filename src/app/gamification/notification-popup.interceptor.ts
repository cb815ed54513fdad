import { type HttpInterceptorFn, HttpResponse } from '@angular/common/http';
import { inject, Injector } from '@angular/core';
import { tap } from 'rxjs';
import { SIGNED_FOR } from '#core/http/signer';
import { LocalstorageService } from '#core/session/localstorage.service';
import { isAthleteInPerson } from './athlete-in-person';

/** The methods of requests that may earn a reward. PATCH completes a session. */
const CHANGING_METHODS = ['POST', 'PATCH'];
const ignoredURLs = ['login', 'onboard', 'resetpassword', 'resendverifyemail', 'mark-as-read'];

/** Looks for new rewards after the athlete has saved something. The code for that is only loaded then. */
export const notificationPopupInterceptor: HttpInterceptorFn = (request, next) => {
  const { method, url, context } = request;
  const isMembers = (context.get(SIGNED_FOR) ?? 'member') === 'member';
  const changes = CHANGING_METHODS.includes(method) && url.includes('athlete');
  const mayEarn = changes && !ignoredURLs.some((part) => url.includes(part));
  if (!isMembers || !mayEarn) return next(request);

  const session = inject(LocalstorageService);
  const injector = inject(Injector);
  return next(request).pipe(
    tap((event) => {
      if (!(event instanceof HttpResponse) || !isAthleteInPerson(session)) return;
      void import('./reward-popups').then(({ RewardPopups }) => injector.get(RewardPopups).lookForRewards());
    }),
  );
};
