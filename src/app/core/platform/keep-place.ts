import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationStart, Router } from '@angular/router';
import { debounceTime, filter, fromEvent, merge, type Observable } from 'rxjs';
import { DEBOUNCE_MS } from '../constants/app-constants';
import { LocalstorageService } from '../session/localstorage.service';

/**
 * For a page that notes in its history entry how it is left. It does so once the member has come to rest there, and when
 * a link leads on: after a step back, or while it is being unloaded, it can note nothing more.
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
      // A logout has just cleared the tab of what its member had on show.
      filter(() => session.hasUserSignedIn()),
      takeUntilDestroyed(),
    )
    // Behind a dialog the page is pinned.
    .subscribe(() => note(-parseFloat(document.documentElement.style.top) || window.scrollY));
}
