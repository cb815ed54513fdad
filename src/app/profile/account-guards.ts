import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { coachLandingPage } from '#core/guards/guards';
import { LocalstorageService } from '#core/session/localstorage.service';

/** Account and password are closed to a secondary coach, who is turned away before anything is read. */
export const notSecondaryCoachGuard: CanActivateFn = (_route, { url }) => {
  const session = inject(LocalstorageService);
  if (!session.isSecondaryCoachLogin()) return true;
  // On the way into the portal, the coach may still act as an athlete.
  const isInPortal = session.isCoachLogin() || url.startsWith('/coach/');
  return inject(Router).parseUrl(isInPortal ? coachLandingPage(session.coach()) : '/page-not-found');
};
