import type { CanActivateFn, Route } from '@angular/router';

/** Whatever shows a page names it: `title` is a message key, or the fixed English text of the page's heading. */
export type Page = Route &
  (
    | { title: string }
    | { redirectTo: NonNullable<Route['redirectTo']> }
    | { children: Page[] }
    | { loadChildren: NonNullable<Route['loadChildren']> }
  );

/** Puts the guards on each route itself, before its own, so that they run at every page and not just at the first. */
export function guarded(canActivate: CanActivateFn[], pages: Page[]): Page[] {
  return pages.map((page) => ({ ...page, canActivate: [...canActivate, ...(page.canActivate ?? [])] }));
}
