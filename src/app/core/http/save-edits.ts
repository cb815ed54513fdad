import { map, type Observable, switchMap, tap } from 'rxjs';
import { withEdits } from '../edits';
import { cameFromBackEnd } from './failures';

/** By the record that was edited: what was sent without an answer. It may be stored, so setting it back is an edit too. */
const unanswered = new WeakMap<object, object[]>();

/**
 * For a record that the back end wants whole: reads it again, and sends it with the edits alone. Delivers what was sent.
 * Every try for the same record takes the same `before`. A screen that reads the record by itself takes an `EditedRecord`.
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
