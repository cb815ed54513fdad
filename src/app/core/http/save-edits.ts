import { map, type Observable, switchMap } from 'rxjs';
import { withEdits } from '../edits';

/**
 * For a record that the back end wants whole: reads it again, and sends it with the edits alone. Delivers what was sent.
 * A screen that reads the record by itself takes an `EditedRecord`.
 */
export const saveEdits = <Stored extends object, Before extends Partial<Stored>>(
  read: Observable<Stored>,
  before: Before,
  edited: Stored,
  send: (record: Stored) => Observable<unknown>,
  merge: (stored: Stored, before: Before, edited: Stored) => Stored = withEdits,
): Observable<Stored> =>
  read.pipe(
    map((stored) => merge(stored, before, edited)),
    switchMap((record) => send(record).pipe(map(() => record))),
  );
