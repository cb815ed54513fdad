import { inject, signal, type Signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, finalize, map, of, switchMap, tap, timer } from 'rxjs';
import { DEBOUNCE_MS } from '#core/constants/app-constants';
import { cameFromBackEnd } from '#core/http/failures';
import { OnboardService } from '#sign-in/onboard.service';

/** Checks whether another member has the e-mail address, once the typing pauses. An undefined address isn't checked. */
export function injectEmailCheck(address: Signal<string | undefined>) {
  const onboard = inject(OnboardService);
  const isRunning = signal(false);
  const check = rxResource({
    params: address,
    stream: ({ params }) =>
      timer(DEBOUNCE_MS).pipe(
        tap(() => isRunning.set(true)),
        switchMap(() => onboard.emailChecker(params).pipe(finalize(() => isRunning.set(false)))),
        map(() => undefined),
        catchError((failure: unknown) =>
          of(cameFromBackEnd(failure) ? 'account.validation.emailTaken' : 'error.somethingWrongTryAgain'),
        ),
      ),
  });
  return {
    /** Whether the request has been sent and not answered yet. */
    isRunning: isRunning.asReadonly(),
    /** Whether there is no result yet: the request is running, or will be sent when the typing pauses. */
    isOpen: check.isLoading,
    /** The message key for the error, if any. An address that couldn't be checked is an error, too. */
    fault: check.value.asReadonly(),
  };
}
