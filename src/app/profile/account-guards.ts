import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { coachLandingPage } from '#core/guards/guards';
import { LocalstorageService } from '#core/session/localstorage.service';

/** Keeps secondary coaches, who work under another coach, out of a page such as the account page. */
export const notSecondaryCoachGuard: CanActivateFn = (_route, { url }) => {
  const session = inject(LocalstorageService);
  if (!session.isSecondaryCoachLogin()) return true;
  // A coach who opens a page of the portal may still be acting as an athlete, so check the URL too.
  const isInPortal = session.isCoachLogin() || url.startsWith('/coach/');
  return inject(Router).parseUrl(isInPortal ? coachLandingPage(session.coach()) : '/page-not-found');
};
