import { DestroyRef, ErrorHandler, inject } from '@angular/core';
import { UserProfileService } from '#core/profile/user-profile.service';

/**
 * For the `tap` of a write that changes scores. The history's page renews the profile after it, but not once the
 * screen has been left, and the side bar still shows those scores.
 */
export function injectRenewalIfLeft(): () => void {
  const [screen, account, errors] = [inject(DestroyRef), inject(UserProfileService), inject(ErrorHandler)];
  return () => {
    if (screen.destroyed) account.profile().subscribe({ error: (failure: unknown) => errors.handleError(failure) });
  };
}
