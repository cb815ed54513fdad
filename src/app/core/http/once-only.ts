import { catchError, defer, type Observable, of, switchMap, tap, throwError } from 'rxjs';
import { cameFromBackEnd } from './failures';

/** For requests that must not happen twice, such as one that adds a record. */
export class OnceOnly {
  private isInDoubt = false;

  /**
   * When the answer is lost, `find` looks whether the change was stored all the same, and delivers what stands for the
   * answer, or undefined. The next try begins with that look, for the change may have been on its way still.
   */
  send<Answer>(request: Observable<Answer>, find: () => Observable<Answer | undefined>): Observable<Answer> {
    const foundOr = (otherwise: Observable<Answer>) =>
      defer(find).pipe(switchMap((answer) => (answer === undefined ? otherwise : of(answer))));
    const send = request.pipe(
      tap(() => (this.isInDoubt = false)),
      catchError((cause: unknown) => {
        const failure = throwError(() => cause);
        this.isInDoubt = !cameFromBackEnd(cause);
        return this.isInDoubt ? foundOr(failure).pipe(catchError(() => failure)) : failure;
      }),
    );
    return defer(() => (this.isInDoubt ? foundOr(send) : send));
  }
}
