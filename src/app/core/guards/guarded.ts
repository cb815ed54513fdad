import type { CanActivateFn, Route } from '@angular/router';

/** A route. If it shows a page, it needs a `title`: a message key, or the fixed English text of the page's heading. */
export type Page = Route &
  (
    | { title: string }
    | { redirectTo: NonNullable<Route['redirectTo']> }
    | { children: Page[] }
    | { loadChildren: NonNullable<Route['loadChildren']> }
  );

/**
 * Adds the guards to each route, before the route's own. On a common parent route, they would run only when the first
 * of these pages opens.
 */
export function guarded(canActivate: CanActivateFn[], pages: Page[]): Page[] {
  return pages.map((page) => ({ ...page, canActivate: [...canActivate, ...(page.canActivate ?? [])] }));
}
