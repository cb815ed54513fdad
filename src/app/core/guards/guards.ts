import { inject } from '@angular/core';
import { type CanActivateFn, Router, type RouterStateSnapshot, type UrlTree } from '@angular/router';
import { getOnboardingRoute } from '../common-utils';
import { CoachLandingPageRoute } from '../constants/routes';
import type { AthleteProfile, CoachProfile } from '../profile/profile.records';
import { AuthService } from '../session/auth.service';
import { LocalstorageService } from '../session/localstorage.service';
import { EuConsentService } from './eu-consent.service';

export function coachLandingPage(coach: Partial<CoachProfile>): string {
  const wish = coach.coachPreferencesRes?.landingPage;
  return (wish && CoachLandingPageRoute[wish]) || CoachLandingPageRoute.NOTIFICATIONS;
}

export function isOnboarding({ onboardingStatus, onboardingStep }: Partial<AthleteProfile>): boolean {
  return onboardingStatus === 'complete' ? onboardingStep === 'korvid-onboarding-not-complete' : !!onboardingStep;
}

const toLogin = ({ url }: RouterStateSnapshot) => inject(AuthService).toLogin(url);

function requireAthlete(state: RouterStateSnapshot): boolean | UrlTree {
  const session = inject(LocalstorageService);
  if (session.getAccessToken()) return true;
  return session.hasUserSignedIn() ? inject(Router).parseUrl(coachLandingPage(session.coach())) : toLogin(state);
}

/** Admits anybody who is signed in. A visitor has to sign in first, and then gets the requested page. */
export const authGuard: CanActivateFn = (_route, state) =>
  inject(LocalstorageService).hasUserSignedIn() || toLogin(state);

/**
 * For a page that signs the member out when it opens. A signed-in member who only returns to it, by a step in the
 * history or a reload, is redirected to the start page instead.
 */
export const visitorGuard: CanActivateFn = () => !inject(AuthService).isOnlyBack() || inject(Router).parseUrl('/');

/** Admits an athlete, or a coach who acts as one. */
export const loginGuard: CanActivateFn = (_route, state) => requireAthlete(state);

/** Admits anybody with a coach's token. */
export const coachGuard: CanActivateFn = (_route, state) => {
  const session = inject(LocalstorageService);
  if (session.getCoachAccessToken()) return true;
  return session.hasUserSignedIn() ? inject(Router).parseUrl('/') : toLogin(state);
};

/** Like `loginGuard`, but the athlete must have finished onboarding. */
export const onboardingGuard: CanActivateFn = (_route, state) => {
  const session = inject(LocalstorageService);
  const verdict = requireAthlete(state);
  if (verdict !== true) return verdict;

  const profile = session.getAthleteProfileIfExists();
  // Reading the profile signs the member out if the profile is damaged.
  if (!session.hasUserSignedIn()) return toLogin(state);
  return isOnboarding(profile) ? inject(Router).parseUrl(getOnboardingRoute()) : true;
};

/**
 * Asks for a missing consent to the transfer of personal data. The page opens without waiting for the answer, and the
 * dialog appears over it. The onboarding steps ask for the consent themselves, once they know the member's country.
 */
export const euConsentGuard: CanActivateFn = () => {
  if (!isOnboarding(inject(LocalstorageService).athlete())) inject(EuConsentService).askIfMissing();
  return true;
};

/** The guards of an athlete's pages. */
export const ATHLETE_GUARDS = [onboardingGuard, euConsentGuard];
