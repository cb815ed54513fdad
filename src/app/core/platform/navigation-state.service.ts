import { inject, Service, signal } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { BehaviorSubject, filter, skipWhile } from 'rxjs';

/** The `info` of a navigation that opens a page as if the application were loaded there, such as after a sign-in. */
export const OPENS_ANEW = 'opens anew';

/**
 * Knows whether the member has navigated since the first page opened. Created at start-up, so that it sees the first
 * navigation.
 */
@Service()
export class NavigationStateService {
  private readonly initial = new BehaviorSubject(true);
  private readonly anew = signal(true);

  /**
   * Emits true until the first navigation after the first page has opened, even one that only changes that page's
   * query. A guard's redirect on the way to that page does not count.
   */
  readonly isInitialLoad = this.initial.asObservable();

  /** Like `isInitialLoad`, but also true from a navigation with `OPENS_ANEW` until the next one. */
  readonly isLoadedAnew = this.anew.asReadonly();

  constructor() {
    const router = inject(Router);
    router.events
      .pipe(
        skipWhile((event) => !(event instanceof NavigationEnd)),
        filter((event) => event instanceof NavigationStart),
      )
      .subscribe(() => {
        this.initial.next(false);
        this.anew.set(router.currentNavigation()?.extras.info === OPENS_ANEW);
      });
  }
}
