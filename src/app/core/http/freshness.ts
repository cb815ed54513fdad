import { Service } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { isAlike } from '../edits';
import { today } from '../time/days';
import {
  BehaviorSubject,
  catchError,
  concat,
  debounceTime,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  first,
  fromEvent,
  map,
  merge,
  type MonoTypeOperatorFunction,
  type Observable,
  of,
  repeat,
  startWith,
  Subject,
  switchMap,
  tap,
  throwError,
  timer,
} from 'rxjs';

/** The debounce time: the browser fires several events when the application becomes visible again. */
const CALM_MS = 300;

const timeZone = () => new Intl.DateTimeFormat().resolvedOptions().timeZone;

function msUntilTomorrow(): number {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1).getTime() - now.getTime();
}

/**
 * Tells the screens when their data may be out of date: after a change in this window, when the application becomes
 * visible or online again, and at midnight.
 */
@Service()
export class Freshness {
  private readonly changes = new Subject<void>();
  /** How many dialogs and forms are open. */
  private readonly forms = new BehaviorSubject(0);

  /**
   * Emits whenever data may be out of date: "changed here" after a change in this window, and "seen again" when
   * something may have changed elsewhere.
   */
  readonly mayBeOld: Observable<'changed here' | 'seen again'> = merge(
    // Delayed, so that a resource isn't read twice if its screen reloads it as well.
    this.changes.pipe(
      debounceTime(0),
      map(() => 'changed here' as const),
    ),
    merge(
      fromEvent(window, 'focus'),
      fromEvent(window, 'online'),
      fromEvent(document, 'visibilitychange').pipe(filter(() => document.visibilityState === 'visible')),
      // At midnight, for a screen that is left open.
      defer(() => timer(msUntilTomorrow())).pipe(repeat()),
    ).pipe(
      // Wait until no dialog or form is open. Because of the delay, a form that closes after a save reports its change
      // first.
      switchMap(() =>
        this.forms.pipe(
          debounceTime(CALM_MS),
          first((count) => !count),
        ),
      ),
      map(() => 'seen again' as const),
    ),
  );

  /** The current day, even if the application stays open past midnight. */
  readonly today = toSignal(this.mayBeOld.pipe(map(today)), { initialValue: today() });
  /**
   * The browser's time zone, which may change when the member travels. A `Date` that represents a calendar day may then
   * fall on another day, and must be created again.
   */
  readonly timeZone = toSignal(this.mayBeOld.pipe(map(timeZone)), { initialValue: timeZone() });

  tellChange(): void {
    this.changes.next();
  }

  /**
   * For a reading that must always have a value: if it fails, emits `standIn(failure)`, and repeats the reading whenever
   * data may be out of date, until it works.
   */
  withStandIn<Answer>(standIn: (failure: unknown) => Answer): MonoTypeOperatorFunction<Answer> {
    return (reading) =>
      reading.pipe(
        catchError((failure: unknown) => {
          const retry = this.mayBeOld.pipe(
            first(),
            switchMap(() => reading.pipe(this.withStandIn(standIn))),
          );
          return concat(of(standIn(failure)), retry);
        }),
      );
  }

  /**
   * Postpones automatic reloads, except those after a change in this window, until the returned function is called. For
   * an open dialog or form: changes made elsewhere must not mix with what the member is typing.
   */
  hold(): () => void {
    this.forms.next(this.forms.value + 1);
    return () => this.forms.next(this.forms.value - 1);
  }

  /** Whether a dialog or form is open. Its entries would be lost if the member had to leave the page. */
  isHeld(): boolean {
    return this.forms.value > 0;
  }

  /**
   * Calls `read`, and calls it again in the background whenever its answer may be out of date. Emits an answer only if
   * it has changed. If a later reading fails, the former answer stays. Use this as the stream of a resource. `sent`
   * emits records that were just saved, which are shown until they have been read again.
   */
  follow<Answer>(
    read: () => Observable<Answer>,
    sent: Observable<Answer> = EMPTY,
    isDue: (reason: 'changed here' | 'seen again') => boolean = () => true,
  ): Observable<Answer> {
    return defer(() => {
      let isKnown = false;
      const answer = defer(read).pipe(
        tap(() => (isKnown = true)),
        catchError((failure: unknown) => (isKnown ? EMPTY : throwError(() => failure))),
      );
      const readings = this.mayBeOld.pipe(
        filter(isDue),
        startWith(undefined),
        switchMap(() => answer),
      );
      return merge(readings, sent).pipe(distinctUntilChanged<Answer>(isAlike));
    });
  }

  /**
   * Calls `read` whenever data may be out of date, for a store that does the first reading itself. If `read` returns
   * undefined, nothing is read.
   */
  renew<Answer>(read: (reason: 'changed here' | 'seen again') => Observable<Answer> | undefined): Observable<Answer> {
    return this.mayBeOld.pipe(switchMap((reason) => (read(reason) ?? EMPTY).pipe(catchError(() => EMPTY))));
  }
}
