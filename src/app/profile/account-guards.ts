import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { coachLandingPage } from '#core/guards/guards';
import { LocalstorageService } from '#core/session/localstorage.service';

/** Account and password are closed to a secondary coach, who is turned away before anything is read. */
export const notSecondaryCoachGuard: CanActivateFn = () => {
  const session = inject(LocalstorageService);
  if (!session.isSecondaryCoachLogin()) return true;
  return inject(Router).parseUrl(session.isCoachLogin() ? coachLandingPage(session.coach()) : '/page-not-found');
};
