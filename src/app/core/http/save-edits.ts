import { map, type Observable, switchMap, tap } from 'rxjs';
import { withEdits } from '../edits';
import { cameFromBackEnd } from './failures';

/**
 * The versions of a record that were sent without getting an answer. The key is the record as it was before the edits.
 * These versions may have been stored, so a field that gets its former value back must be sent too.
 */
const unanswered = new WeakMap<object, object[]>();

/**
 * Saves the edits of a record that the back end expects as a whole: reads it again, applies the edits and sends it.
 * Emits the record that was sent. Pass the same `before` object for every try. A screen that reads the record itself
 * uses an `EditedRecord`.
 */
export const saveEdits = <Stored extends object, Before extends Partial<Stored>>(
  read: Observable<Stored>,
  before: Before,
  edited: Stored,
  send: (record: Stored) => Observable<unknown>,
  merge: (stored: Stored, before: Before, edited: Stored) => Stored = withEdits,
): Observable<Stored> => {
  const formers = [before, ...((unanswered.get(before) as Before[] | undefined) ?? [])];
  const note = (failure: unknown) => cameFromBackEnd(failure) || unanswered.set(before, [...formers.slice(1), edited]);
  return read.pipe(
    map((stored) => formers.reduce((record, former) => merge(record, former, edited), stored)),
    switchMap((record) =>
      send(record).pipe(
        tap({ error: note }),
        map(() => record),
      ),
    ),
  );
};
