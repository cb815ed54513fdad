import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { coachLandingPage } from '#core/guards/guards';
import { LocalstorageService } from '#core/session/localstorage.service';

/** Keeps secondary coaches out of a page, such as the account page. */
export const notSecondaryCoachGuard: CanActivateFn = (_route, { url }) => {
  const session = inject(LocalstorageService);
  if (!session.isSecondaryCoachLogin()) return true;
  // A coach who enters the portal may still act as an athlete, so the URL is checked, too.
  const isInPortal = session.isCoachLogin() || url.startsWith('/coach/');
  return inject(Router).parseUrl(isInPortal ? coachLandingPage(session.coach()) : '/page-not-found');
};
