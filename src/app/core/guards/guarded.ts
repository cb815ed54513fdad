import type { CanActivateFn, Route } from '@angular/router';

/** A route. If it shows a page, it needs a `title`: a message key, or the fixed English text of the page's heading. */
export type Page = Route &
  (
    | { title: string }
    | { redirectTo: NonNullable<Route['redirectTo']> }
    | { children: Page[] }
    | { loadChildren: NonNullable<Route['loadChildren']> }
  );

/** Adds the guards to each route, before its own. On a common parent they would run only for the first page opened. */
export function guarded(canActivate: CanActivateFn[], pages: Page[]): Page[] {
  return pages.map((page) => ({ ...page, canActivate: [...canActivate, ...(page.canActivate ?? [])] }));
}
