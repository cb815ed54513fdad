import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { debounceTime, filter, fromEvent, merge, type Observable } from 'rxjs';
import { DEBOUNCE_MS } from '../constants/app-constants';
import { LocalstorageService } from '../session/localstorage.service';

/**
 * Calls `note` when a page should store its state, such as the scroll position, in its history entry: after a pause in
 * `moves` or scrolling, and when a link opens another page. After a step back or during an unload it would be too late.
 */
export function keepPlace(moves: Observable<unknown>, note: (scrollY: number) => void): void {
  const router = inject(Router);
  const session = inject(LocalstorageService);
  const leaving = router.events.pipe(
    filter((event) => event instanceof NavigationStart && event.navigationTrigger === 'imperative'),
  );
  const moved = merge(moves, fromEvent(window, 'scroll', { capture: true })).pipe(
    debounceTime(DEBOUNCE_MS),
    filter(() => !router.currentNavigation()),
  );
  merge(leaving, moved)
    .pipe(
      // Store nothing after a logout, which has just removed the member's data from the tab.
      filter(() => session.hasUserSignedIn()),
      takeUntilDestroyed(),
    )
    // While a dialog is open, the page is fixed, and its scroll position is in the style `top`.
    .subscribe(() => note(-parseFloat(document.documentElement.style.top) || window.scrollY));
}
