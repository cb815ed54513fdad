import { type ResourceRef, Service } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { isAlike } from '../edits';
import { today } from '../time/days';
import {
  BehaviorSubject,
  catchError,
  debounceTime,
  defer,
  distinctUntilChanged,
  EMPTY,
  filter,
  first,
  fromEvent,
  map,
  merge,
  type Observable,
  repeat,
  startWith,
  Subject,
  switchMap,
  tap,
  throwError,
  timer,
} from 'rxjs';

/** The browser tells in several ways that the application is seen again. */
const CALM_MS = 300;

const timeZone = () => new Intl.DateTimeFormat().resolvedOptions().timeZone;

function msUntilTomorrow(): number {
  const now = new Date();
  return new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1).getTime() - now.getTime();
}

/**
 * Tells when what is on show may be old: something was changed here, or the application is seen again and it may have
 * been changed elsewhere.
 */
@Service()
export class Freshness {
  private readonly changes = new Subject<void>();
  /** How many forms are being filled in. */
  private readonly forms = new BehaviorSubject(0);

  /** Delivers why. */
  readonly mayBeOld: Observable<'changed here' | 'seen again'> = merge(
    // Put off, so that a resource that its screen has told to read again does not read twice.
    this.changes.pipe(
      debounceTime(0),
      map(() => 'changed here' as const),
    ),
    merge(
      fromEvent(window, 'focus'),
      fromEvent(window, 'online'),
      fromEvent(document, 'visibilitychange').pipe(filter(() => document.visibilityState === 'visible')),
      // Also on a screen that nobody touches over night.
      defer(() => timer(msUntilTomorrow())).pipe(repeat()),
    ).pipe(
      // A form that closes with a save tells of that first.
      switchMap(() =>
        this.forms.pipe(
          debounceTime(CALM_MS),
          first((count) => !count),
        ),
      ),
      map(() => 'seen again' as const),
    ),
  );

  /** What an application that is left open must mark and count by. */
  readonly today = toSignal(this.mayBeOld.pipe(map(today)), { initialValue: today() });
  /** Changes with a flight. A `Date` that is kept for a day can then be on another one, and has to be made anew. */
  readonly timeZone = toSignal(this.mayBeOld.pipe(map(timeZone)), { initialValue: timeZone() });

  tellChange(): void {
    this.changes.next();
  }

  /** For what no `<lib-load-error [reading]>` tries again. Called where the resources are made. */
  retryFailed(...resources: ResourceRef<unknown>[]): void {
    this.mayBeOld.pipe(takeUntilDestroyed()).subscribe(() => {
      for (const resource of resources) if (resource.error()) resource.reload();
    });
  }

  /** For a form, until what is returned is called: what was changed elsewhere must not mix with what is being typed. */
  hold(): () => void {
    this.forms.next(this.forms.value + 1);
    return () => this.forms.next(this.forms.value - 1);
  }

  /** Something is being filled in, and would be lost with the page. */
  isHeld(): boolean {
    return this.forms.value > 0;
  }

  /**
   * Reads, and reads again in the background whenever that may be old. What has not changed is not delivered again, and
   * a later failure leaves the former answer on show. Made for the stream of a resource.
   * `sent` tells what was saved here, which is shown until it has been read.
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

  /** For a store that reads by itself: the readings after the first. Nothing is read where `read` gives nothing. */
  renew<Answer>(read: (reason: 'changed here' | 'seen again') => Observable<Answer> | undefined): Observable<Answer> {
    return this.mayBeOld.pipe(switchMap((reason) => (read(reason) ?? EMPTY).pipe(catchError(() => EMPTY))));
  }
}
