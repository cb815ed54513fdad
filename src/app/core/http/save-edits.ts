import { linkedSignal, type WritableSignal } from '@angular/core';
import { map, type Observable, switchMap } from 'rxjs';
import { withEdits } from '../edits';

/** For a record that the back end wants whole: reads it again, and sends it with the edits alone. Delivers what was sent. */
export const saveEdits = <Stored extends object>(
  read: Observable<Stored>,
  before: Partial<Stored>,
  edited: Stored,
  send: (record: Stored) => Observable<unknown>,
): Observable<Stored> =>
  read.pipe(
    map((stored) => withEdits(stored, before, edited)),
    switchMap((record) => send(record).pipe(map(() => record))),
  );

/** A draft of what is stored. When that is read again, what has been edited stays in it. */
export const draftOver = <Stored extends object | undefined>(stored: () => Stored): WritableSignal<Stored> =>
  linkedSignal<Stored, Stored>({
    source: stored,
    computation: (now, previous) =>
      now && previous?.source && previous.value ? withEdits(now, previous.source, previous.value) : now,
  });
