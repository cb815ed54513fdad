import { inject, Service } from '@angular/core';
import { AsyncSubject, concat, defer, EMPTY, finalize, type Observable, Subject, timer } from 'rxjs';
import { SLOW_WRITE_MS } from '../constants/app-constants';
import { LocalstorageService } from '../session/localstorage.service';
import { countWrite } from './running-writes';

/**
 * Runs the writes to a record one after the other. Each reads the whole record and sends it back, so simultaneous
 * writes would undo each other's changes. A write without an answer delays the next one for `SLOW_WRITE_MS` at most.
 */
@Service()
export class WriteQueue {
  private readonly session = inject(LocalstorageService);
  /** For each record, an observable that completes when the record's last write has ended, or takes too long. */
  private readonly ends = new Map<string, Observable<never>>();

  /** Adds a write to the record's queue. It runs even if the caller unsubscribes, and for the member who started it. */
  add<Answer>(record: string, write: () => Observable<Answer>): Observable<Answer> {
    return defer(() => {
      const key = `${this.session.getMemberId()} ${record}`;
      const [outcome, end] = [new AsyncSubject<Answer>(), new Subject<never>()];
      const before = this.session.following(this.ends.get(key) ?? EMPTY);
      this.ends.set(key, end);
      const inTurn = defer(() => {
        timer(SLOW_WRITE_MS).subscribe(() => end.complete());
        return write();
      });
      countWrite(concat(before, inTurn))
        .pipe(finalize(() => end.complete()))
        .subscribe(outcome);
      return outcome;
    });
  }
}
