import type { PlatformKey } from './vendors';

/** Added to the `state` of some platforms if the connection is started in the phone app. */
export const PHONE_APP_MARKER = '_appshell';

/** The part of a `state` that marks a connection started in onboarding, as in "stravaAddOnboard". */
export const ONBOARD = 'Onboard';

/**
 * Where a connection is started: on the devices screen, in onboarding's device step, or in the checklist's dialog,
 * which has its own states in RunQor.
 */
export type ExchangePlace = (typeof PLACES)[number];
const PLACES = ['devices', 'onboardingStep', 'dialog', 'runQorDialog'] as const;

/** A platform's OAuth states, one for each of the `PLACES`, in their order. */
type Words = [string, string, string, string] | [];

/**
 * The OAuth `state` with which each connection is started. The product's other applications use these strings to
 * redirect members who return from a platform, so the strings must never change. For platforms with an empty list, the
 * state is empty.
 */
const STATES: Record<PlatformKey, Words> = {
  strava: ['stravaAdd', 'stravaAddOnboard', 'stravaAddOnboard', 'stravaAddRunQorOnboard'],
  garmin: ['garminAdd', 'garminAddOnboard', 'garminAddOnboard', 'garminAddOnboard'],
  polar: ['polarAdd', 'polarAddOnboard', 'polarAddOnboard', 'polarAddRunQorOnboard'],
  wahoo: ['wahooAddKorvid', 'wahooAddKorvidOnboard', 'wahooAddKorvidOnboard', 'wahooAddRunQorOnboard'],
  suunto: ['suuntoAdd', 'suuntoAdd', 'suuntoAddOnboard', 'suuntoAddRunQorOnboard'],
  mapmyride: ['mmrAdd', 'mmrAdd', 'mmrAddOnboard', 'mmrAddRunQorOnboard'],
  fitbit: ['fitbitAdd', 'fitbitAddKorvidOnboard', 'fitbitAddOnboard', 'fitbitAddRunQorOnboard'],
  zwift: ['zwiftAdd', 'zwiftAdd', 'zwiftAddOnboard', 'zwiftAddOnboard'],
  coros: ['corosAdd', 'corosAdd', 'corosAddOnboard', 'corosAddRunQorOnboard'],
  garminhealth: [],
  garmintraining: [],
};

/** Returns the state for a connection that is started at `place`. Undefined if there is none, as for a partner app. */
export const stateFor = (vendorKey: string, place: ExchangePlace): string | undefined =>
  (STATES as Partial<Record<string, string[]>>)[vendorKey]?.[PLACES.indexOf(place)];

const IS_MARKED_IN_APP: Record<PlatformKey, boolean> = {
  strava: true,
  garmin: true,
  polar: true,
  wahoo: false,
  suunto: false,
  mapmyride: false,
  fitbit: false,
  zwift: false,
  coros: false,
  garminhealth: true,
  garmintraining: true,
};

/** Returns the state in the form that is sent to the platform. */
export function stateToSend(platform: PlatformKey, state: string, inApp: boolean): string {
  if (platform === 'mapmyride') return state.includes('RunQor') ? 'mmrAddRunQor' : 'mmrAdd';
  return inApp && IS_MARKED_IN_APP[platform] ? state + PHONE_APP_MARKER : state;
}
