import type { CoachPreferences, CoachProfile } from '#core/profile/profile.records';
import { accountOf, coaches } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, type Fields, lineIn, optional, textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { coachOf } from './coaches.ts';

const PREFERENCES = '/athletesvcs/coach/coach-preferences';
const DEFAULT_PREFERENCES: CoachPreferences = { landingPage: 'NOTIFICATIONS', numberOfWeeksToPresent: 1 };
const FEATURES = ['SOLVANE-SUPPORT'];
const CONTACT_FIELDS = ['mobilePhone', 'address1', 'address2', 'city', 'state', 'zipCode', 'countryCode'] as const;

const nameIn = (body: Fields, name: string) => lineIn(body, name) || refuse(`"${name}" is missing.`);

/** Applies an edited profile. Clients send all of it, but only names, phone and address can be changed this way. */
function editedProfile(stored: CoachProfile, body: Fields): CoachProfile {
  const contact = CONTACT_FIELDS.filter((name) => name in body).map((name) => [name, optional(textIn, body, name)]);
  return {
    ...stored,
    ...Object.fromEntries(contact),
    firstName: nameIn(body, 'firstName'),
    lastName: nameIn(body, 'lastName'),
  };
}

export function coachAccountRoutes(router: Router, context: Context): void {
  const { store } = context;

  router.coach('POST', '/athletesvcs/athlete/user/profilebyemail', ({ caller }) =>
    success({ coachProfile: coachOf(store, caller.id) }),
  );

  router.coach('POST', '/athletesvcs/athlete/coach/saveprofile', ({ caller, body }) =>
    success(store.put(coaches, editedProfile(coachOf(store, caller.id), body))),
  );

  router.coach('GET', PREFERENCES, ({ caller }) =>
    success(coachOf(store, caller.id).coachPreferencesRes ?? DEFAULT_PREFERENCES),
  );

  router.coach('POST', PREFERENCES, ({ caller, body }) => {
    const coachPreferencesRes = {
      landingPage: choiceIn(body, 'landingPage', ['NOTIFICATIONS', 'ATHLETES']),
      numberOfWeeksToPresent: choiceIn(body, 'numberOfWeeksToPresent', [1, 2, 3]),
    };
    store.put(coaches, { ...coachOf(store, caller.id), coachPreferencesRes });
    return success(coachPreferencesRes);
  });

  router.coach('GET', '/athletesvcs/coach/feature-toggle/:name', ({ caller, params }) => {
    const name = textIn(params, 'name');
    return success(FEATURES.includes(name) && !accountOf(store, caller.id).featuresOff.includes(name));
  });
}
