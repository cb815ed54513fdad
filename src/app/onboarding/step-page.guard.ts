import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { loginGuard } from '#core/guards/guards';
import { OnboardService } from '#sign-in/onboard.service';

/**
 * Like `loginGuard`, but also requires the new member's record, which the sign-up or the login page creates and the
 * onboarding steps fill in. Without it, redirects to the sign-up page.
 */
export const stepPageGuard: CanActivateFn = (route, state) =>
  inject(OnboardService).userHasFields('email', 'password')
    ? loginGuard(route, state)
    : inject(Router).parseUrl('/onboard/sign-up');
