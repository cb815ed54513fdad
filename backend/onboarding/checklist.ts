import { daysBetween } from '#core/time/days';
import type { LandingPageStatus } from '#sign-in/onboarding.records';
import { contactRecordOf } from '../account/contact.ts';
import { athleteOf, athleteProfileOf, athletes, updateProfile } from '../account/members.ts';
import { giveCoach, mayChooseCoach } from '../coaching/give-coach.ts';
import { refuse } from '../kit/answers.ts';
import type { Caller } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { keepPlanned } from '../schedule/season/planner.ts';
import { allRacesOf } from '../schedule/season/races.ts';
import { finishOnboarding } from './progress.ts';

const DAYS_ON_OFFER = 28;
const ENTRIES: (keyof LandingPageStatus)[] = [
  'basicInformationCompleted',
  'physicalInformationCompleted',
  'swimQorScore',
  'bikeQorScore',
  'runQorScore',
  'emailVerificationCompleted',
  'deviceConnected',
  'coachAdded',
  'raceAdded',
];

export function landingPageStatusOf(store: Store, id: number): LandingPageStatus {
  const profile = athleteProfileOf(store, id);
  const country = contactRecordOf(store, id).accountAddress.countryCode;
  const reached = profile.onboardingStep === 'REGISTRATION' ? 'REGISTRATION' : 'BASIC_PROFILE';
  return {
    onboardingStatus: profile.onboardingStatus === 'complete' ? 'COMPLETED' : reached,
    email: profile.email,
    country,
    measurementSystem: profile.measurementSystem,
    basicInformationCompleted: !!(profile.firstName && profile.lastName && country),
    physicalInformationCompleted: !!(profile.height && profile.weight && profile.gender && profile.dob),
    emailVerificationCompleted: !!profile.isEmailConfirmed,
    deviceConnected: !!profile.deviceConnected,
    coachAdded: !!profile.coach,
    raceAdded: allRacesOf(store, id).length > 0,
    canBeReferredByCoach: mayChooseCoach(store, id),
    swimQorScore: profile.equalizedSwimQor ?? null,
    bikeQorScore: profile.equalizedBikeQor ?? null,
    runQorScore: profile.equalizedRunQor ?? null,
  };
}

export function requirePhysicalAttributes(store: Store, id: number): void {
  if (!landingPageStatusOf(store, id).physicalInformationCompleted)
    refuse('Please enter your physical attributes first.');
}

/**
 * Completes a registration, and creates the first plan. A repeated call only assigns the coach, whom the member may
 * have chosen after going back.
 */
export function completeRegistration(context: Context, caller: Caller, referringCoachId?: number): void {
  const { store, today } = context;
  const { id } = caller;
  if (referringCoachId !== undefined) giveCoach(context, caller, referringCoachId, 'referral');
  if (athleteOf(store, id).profile.onboardingStatus === 'complete') return;
  requirePhysicalAttributes(store, id);
  finishOnboarding(store, id);
  keepPlanned(context, store.put(athletes, { ...athleteOf(store, id), onboardedOn: today(id) }));
}

/** Removes the checklist for good once every entry is done, or four weeks after the registration was completed. */
export function endChecklistIfDue({ store, today }: Context, id: number): void {
  const { profile, onboardedOn } = athleteOf(store, id);
  if (!profile.gettingStartedAvailable || profile.onboardingStatus !== 'complete') return;
  const status = landingPageStatusOf(store, id);
  const hasRunOut = !!onboardedOn && daysBetween(onboardedOn, today(id)) >= DAYS_ON_OFFER;
  if (hasRunOut || ENTRIES.every((entry) => status[entry]))
    updateProfile(store, id, { gettingStartedAvailable: false });
}
