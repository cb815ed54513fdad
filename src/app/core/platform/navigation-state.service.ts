import { inject, Service } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { BehaviorSubject, filter, skipWhile, take } from 'rxjs';

/**
 * Knows whether the member has navigated since the first page opened. Created at start-up, so that it sees the first
 * navigation.
 */
@Service()
export class NavigationStateService {
  private readonly initial = new BehaviorSubject(true);

  /**
   * Emits true until the first navigation after the first page has opened, even one that only changes that page's
   * query. A guard's redirect on the way to that page does not count.
   */
  readonly isInitialLoad = this.initial.asObservable();

  constructor() {
    inject(Router)
      .events.pipe(
        skipWhile((event) => !(event instanceof NavigationEnd)),
        filter((event) => event instanceof NavigationStart),
        take(1),
      )
      .subscribe(() => this.initial.next(false));
  }
}
