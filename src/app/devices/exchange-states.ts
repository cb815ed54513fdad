/** What some platforms get behind their state when the exchange began inside the phone app. */
export const PHONE_APP_MARKER = '_appshell';

/** The context word of a state whose return belongs to onboarding. */
export const ONBOARD = 'Onboard';

/** Where an exchange begins: the devices screen, onboarding's device step, or the checklist's dialog in each edition. */
export type ExchangePlace = (typeof PLACES)[number];
const PLACES = ['devices', 'onboardingStep', 'dialog', 'runQorDialog'] as const;

/** The product's other applications route a return by these words, so none of them may change. */
const STATES: Partial<Record<string, string[]>> = {
  strava: ['stravaAdd', 'stravaAddOnboard', 'stravaAddOnboard', 'stravaAddRunQorOnboard'],
  garmin: ['garminAdd', 'garminAddOnboard', 'garminAddOnboard', 'garminAddOnboard'],
  polar: ['polarAdd', 'polarAddOnboard', 'polarAddOnboard', 'polarAddRunQorOnboard'],
  wahoo: ['wahooAddKorvid', 'wahooAddKorvidOnboard', 'wahooAddKorvidOnboard', 'wahooAddRunQorOnboard'],
  suunto: ['suuntoAdd', 'suuntoAdd', 'suuntoAddOnboard', 'suuntoAddRunQorOnboard'],
  mapmyride: ['mmrAdd', 'mmrAdd', 'mmrAddOnboard', 'mmrAddRunQorOnboard'],
  fitbit: ['fitbitAdd', 'fitbitAddKorvidOnboard', 'fitbitAddOnboard', 'fitbitAddRunQorOnboard'],
  zwift: ['zwiftAdd', 'zwiftAdd', 'zwiftAddOnboard', 'zwiftAddOnboard'],
  coros: ['corosAdd', 'corosAdd', 'corosAddOnboard', 'corosAddRunQorOnboard'],
};

/** Nothing for a partner app. */
export const stateFor = (vendorKey: string, place: ExchangePlace): string | undefined =>
  STATES[vendorKey]?.[PLACES.indexOf(place)];

const MARKED_IN_APP = ['strava', 'polar', 'garmin', 'garminhealth', 'garmintraining'];

/** The state as the platform gets it. */
export function stateToSend(vendorKey: string, state: string, inApp: boolean): string {
  if (vendorKey === 'mapmyride') return state.includes('RunQor') ? 'mmrAddRunQor' : 'mmrAdd';
  return inApp && MARKED_IN_APP.includes(vendorKey) ? state + PHONE_APP_MARKER : state;
}
