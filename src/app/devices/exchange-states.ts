import type { PlatformKey } from './vendors';

/** What some platforms get behind their state when the exchange began inside the phone app. */
export const PHONE_APP_MARKER = '_appshell';

/** The context word of a state whose return belongs to onboarding. */
export const ONBOARD = 'Onboard';

/** Where an exchange begins: the devices screen, onboarding's device step, or the checklist's dialog in each edition. */
export type ExchangePlace = (typeof PLACES)[number];
const PLACES = ['devices', 'onboardingStep', 'dialog', 'runQorDialog'] as const;

/** In the order of `PLACES`. */
type Words = [string, string, string, string] | [];

/**
 * The product's other applications route a return by these words, so none of them may change. An exchange without a
 * word goes out with an empty state.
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

/** Nothing for a partner app. */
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

/** The state as the platform gets it. */
export function stateToSend(platform: PlatformKey, state: string, inApp: boolean): string {
  if (platform === 'mapmyride') return state.includes('RunQor') ? 'mmrAddRunQor' : 'mmrAdd';
  return inApp && IS_MARKED_IN_APP[platform] ? state + PHONE_APP_MARKER : state;
}
