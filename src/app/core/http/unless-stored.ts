import { catchError, type Observable, of, switchMap, throwError } from 'rxjs';
import { isAnswerLost } from './failures';

/**
 * For a write that may well be sent twice, such as an edit. When its answer is lost, `look` reads the record, and delivers
 * what stands for the answer if all that was sent is in it, else undefined.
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
