import { inject } from '@angular/core';
import { type CanActivateFn, Router } from '@angular/router';
import { loginGuard } from '#core/guards/guards';
import { OnboardService } from '#sign-in/onboard.service';

/** Admits only a member whose record the sign-up or the login page has stored, since the steps add to that record. */
export const stepPageGuard: CanActivateFn = (route, state) =>
  inject(OnboardService).userHasFields('email', 'password')
    ? loginGuard(route, state)
    : inject(Router).parseUrl('/onboard/sign-up');
