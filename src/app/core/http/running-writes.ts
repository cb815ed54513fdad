import { defer, finalize, type Observable } from 'rxjs';

let running = 0;

/** Counts a write as running, from its subscription to its end. */
export const countWrite = <Answer>(write: Observable<Answer>): Observable<Answer> =>
  defer(() => {
    running++;
    return write.pipe(finalize(() => running--));
  });

/** Whether a save or an upload is running, which a reload of the page would cut off. */
export const isWriting = (): boolean => running > 0;
