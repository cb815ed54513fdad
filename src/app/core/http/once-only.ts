import { inject, Service } from '@angular/core';
import { catchError, defer, type Observable, of, switchMap, tap, throwError } from 'rxjs';
import { LocalstorageService } from '../session/localstorage.service';
import { cameFromBackEnd } from './failures';

/** Delivers what stands for the answer once the change is found, and undefined before. */
type Look<Answer> = () => Observable<Answer | undefined>;

/** Sends requests that must not happen twice, such as one that adds a record. */
@Service()
export class OnceOnly {
  private readonly memberId = inject(LocalstorageService).memberId;
  /** What nobody knows whether it was stored, each with the look of its first try: that knows what was there before. */
  private readonly doubts = new Map<string, Look<unknown>>();

  /**
   * When the answer is lost, `look` tells whether the change was stored all the same. The next try of the same `content`
   * begins with that look, for the change may have been on its way still.
   */
  send<Answer>(content: unknown, request: Observable<Answer>, look: Look<Answer>): Observable<Answer> {
    return defer(() => {
      const key = JSON.stringify([this.memberId(), content]);
      const former = this.doubts.get(key) as Look<Answer> | undefined;
      const settle = () => this.doubts.delete(key);
      const foundOr = (otherwise: Observable<Answer>) =>
        defer(former ?? look).pipe(
          switchMap((answer) => (answer === undefined ? otherwise : of(answer).pipe(tap(settle)))),
        );
      const send = request.pipe(
        tap(settle),
        catchError((cause: unknown) => {
          const failure = throwError(() => cause);
          if (cameFromBackEnd(cause)) {
            settle();
            return failure;
          }
          this.doubts.set(key, former ?? look);
          return foundOr(failure).pipe(catchError(() => failure));
        }),
      );
      return former ? foundOr(send) : send;
    });
  }
}
