import { type ResourceRef, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { isAlike } from '../edits';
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
  merge,
  type Observable,
  startWith,
  Subject,
  switchMap,
  tap,
  throwError,
} from 'rxjs';

/** The browser tells in several ways that the application is seen again. */
const CALM_MS = 300;

/**
 * Tells when what is on show may be old: something was changed here, or the application is seen again and it may have
 * been changed elsewhere.
 */
@Service()
export class Freshness {
  private readonly changes = new Subject<void>();
  /** How many forms are being filled in. */
  private readonly forms = new BehaviorSubject(0);

  readonly doubts: Observable<unknown> = merge(
    // Put off, so that a resource that its screen has told to read again does not read twice.
    this.changes.pipe(debounceTime(0)),
    merge(
      fromEvent(window, 'focus'),
      fromEvent(window, 'online'),
      fromEvent(document, 'visibilitychange').pipe(filter(() => document.visibilityState === 'visible')),
    ).pipe(
      debounceTime(CALM_MS),
      switchMap(() => this.forms.pipe(first((count) => !count))),
    ),
  );

  tellChange(): void {
    this.changes.next();
  }

  /** For what a page does without when it cannot be read, and says nothing of. Called where the resources are made. */
  retryFailed(...resources: ResourceRef<unknown>[]): void {
    this.doubts.pipe(takeUntilDestroyed()).subscribe(() => {
      for (const resource of resources) if (resource.error()) resource.reload();
    });
  }

  /** For a form, until what is returned is called: what was changed elsewhere must not mix with what is being typed. */
  hold(): () => void {
    this.forms.next(this.forms.value + 1);
    return () => this.forms.next(this.forms.value - 1);
  }

  /**
   * Reads, and reads again in the background whenever that may be old. What has not changed is not delivered again, and
   * a later failure leaves the former answer on show. Made for the stream of a resource.
   */
  follow<Answer>(read: () => Observable<Answer>): Observable<Answer> {
    return defer(() => {
      let isKnown = false;
      const answer = defer(read).pipe(
        tap(() => (isKnown = true)),
        catchError((failure: unknown) => (isKnown ? EMPTY : throwError(() => failure))),
      );
      return this.doubts.pipe(
        startWith(undefined),
        switchMap(() => answer),
        distinctUntilChanged<Answer>(isAlike),
      );
    });
  }

  /** For a store that reads by itself: the readings after the first. Nothing is read where `read` gives nothing. */
  renew<Answer>(read: () => Observable<Answer> | undefined): Observable<Answer> {
    return this.doubts.pipe(switchMap(() => (read() ?? EMPTY).pipe(catchError(() => EMPTY))));
  }
}
