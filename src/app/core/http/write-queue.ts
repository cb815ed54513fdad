import { inject, Service } from '@angular/core';
import { AsyncSubject, concat, defer, EMPTY, finalize, type Observable, Subject, timer } from 'rxjs';
import { SLOW_WRITE_MS } from '../constants/app-constants';
import { LocalstorageService } from '../session/localstorage.service';

/**
 * For writes that read a record anew and send the whole of it: one waits for the other, so that none undoes what was
 * saved just before. An answer that does not come holds them up for a while only.
 */
@Service()
export class WriteQueue {
  private readonly session = inject(LocalstorageService);
  /** By record: ends, without a value, when its last write has, or takes too long. */
  private readonly ends = new Map<string, Observable<never>>();

  /** Whoever has asked may leave: the write goes on, and goes to whom it was begun for. */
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
      concat(before, inTurn)
        .pipe(finalize(() => end.complete()))
        .subscribe(outcome);
      return outcome;
    });
  }
}
