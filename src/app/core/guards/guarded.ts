import type { CanActivateFn, Routes } from '@angular/router';

/** Puts the guards on each route itself, before its own, so that they run at every page and not just at the first. */
export function guarded(canActivate: CanActivateFn[], routes: Routes): Routes {
  return routes.map((route) => ({ ...route, canActivate: [...canActivate, ...(route.canActivate ?? [])] }));
}
