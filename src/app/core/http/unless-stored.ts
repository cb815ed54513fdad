import { catchError, type Observable, of, switchMap, throwError } from 'rxjs';
import { isAnswerLost } from './failures';

/**
 * Sends a write and, if its answer is lost, checks whether it was stored. `look` reads the record, and emits a
 * substitute for the answer if the record contains all that was sent, else undefined. For a write that may be sent
 * twice, such as an edit; otherwise use `OnceOnly`.
 */
export const unlessStored = <Answer>(
  write: Observable<Answer>,
  look: Observable<Answer | undefined>,
): Observable<Answer> =>
  write.pipe(
    catchError((failure: unknown) => {
      const failed = throwError(() => failure);
      if (!isAnswerLost(failure)) return failed;
      return look.pipe(
        catchError(() => failed),
        switchMap((answer) => (answer === undefined ? failed : of(answer))),
      );
    }),
  );
