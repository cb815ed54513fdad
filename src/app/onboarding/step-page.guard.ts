import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { loginGuard } from '#core/guards/guards';
import { OnboardService } from '#sign-in/onboard.service';

/** The step pages go on from what the sign-up or the login page has noted of the member. */
export const stepPageGuard: CanActivateFn = (route, state) =>
  inject(OnboardService).userHasFields('email', 'password')
    ? loginGuard(route, state)
    : inject(Router).parseUrl('/onboard/sign-up');
