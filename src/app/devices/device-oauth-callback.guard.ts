import { inject } from '@angular/core';
import type { CanActivateFn } from '@angular/router';
import { getOnboardingRoute } from '#core/common-utils';
import { type ModuleData, moduleData } from '#core/module-data';
import { browserWindow } from '#core/platform/browser-window';
import { LocalstorageService } from '#core/session/localstorage.service';

interface Situation extends Pick<ModuleData, 'korvidUrl' | 'runQorUrl' | 'vantrixURL'> {
  onboardingRoute: string;
  hasOnboarded: boolean;
}

/**
 * Returns where to redirect a member who comes back from a platform: to the application and page where the connection
 * was started. The query stays the same. The host changes only if the connection was started in a sister application
 * whose URL is in the settings.
 */
export function destinationOf(address: URL, situation: Situation): URL {
  const { korvidUrl, runQorUrl, vantrixURL, onboardingRoute, hasOnboarded } = situation;
  const query = address.searchParams;
  const state = query.get('state') ?? '';
  const lowerState = state.toLowerCase();
  const isOnProductHost = address.host === new URL(korvidUrl || address).host;
  const isAtDevices = address.pathname === '/user/devices';
  const isOnboardState = state.includes('Onboard');

  const at = (site: string, leavesDevices: boolean, path = onboardingRoute) =>
    new URL(
      (leavesDevices && isAtDevices ? path : address.pathname) + address.search + address.hash,
      (isOnProductHost && site) || address,
    );

  if (state === 'twentythreeandme') return at('', true, '/genetics/connect');
  if (lowerState.includes('runqor')) {
    if (!isOnProductHost) return address;
    return at(isOnboardState && state.includes('vantrix') ? vantrixURL : runQorUrl, isOnboardState);
  }
  if (!hasOnboarded && isAtDevices && query.has('oauth_token') && query.has('oauth_verifier')) return at('', true);
  if (isOnboardState) return at(lowerState.includes('vantrix') ? vantrixURL : '', true);
  return ['stravaaddvantrix', 'polaraddvantrix'].includes(lowerState) ? at(vantrixURL, false) : address;
}

/**
 * When a member returns from a platform, redirects to the application and page where the connection was started:
 * platforms send members back to a few fixed addresses only. After a redirect, the route itself doesn't open, as its
 * screen would use up the platform's one-time code. List this guard first, so that no other guard's redirect takes
 * precedence.
 */
export const deviceOAuthCallbackGuard: CanActivateFn = (_route, { url }) => {
  const address = new URL(url, location.origin);
  const target = destinationOf(address, {
    ...inject(moduleData),
    onboardingRoute: getOnboardingRoute(),
    hasOnboarded: inject(LocalstorageService).athlete().onboardingStatus === 'complete',
  });
  if (target.href === address.href) return true;
  browserWindow.replace(target.href);
  return false;
};
