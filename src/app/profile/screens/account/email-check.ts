import { inject, signal, type Signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { catchError, finalize, map, of, switchMap, tap, timer } from 'rxjs';
import { DEBOUNCE_MS } from '#core/constants/app-constants';
import { cameFromBackEnd } from '#core/http/failures';
import { OnboardService } from '#sign-in/onboard.service';

/** Asks whether another member has the address, once the typing pauses. Give it nothing where there is none to ask about. */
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
    /** The request is on its way. */
    isRunning: isRunning.asReadonly(),
    /** The answer is still to come, be it only because the typing has not paused. */
    isOpen: check.isLoading,
    /** A message key. An address that could not be checked is refused too. */
    fault: check.value.asReadonly(),
  };
}
