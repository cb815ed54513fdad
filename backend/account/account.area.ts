import type { FeatureToggle } from '#core/profile/feature-toggle.records';
import { success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { requireInPerson } from '../kit/caller.ts';
import { choiceIn, textIn } from '../kit/fields.ts';
import { needsConsent } from '../places/countries.ts';
import { bikeRoutes } from './bikes.ts';
import { contactRoutes } from './contact.ts';
import { identityRoutes, seedIdentities } from './identity.ts';
import { longSessionRoutes } from './long-sessions.ts';
import { accountOf, accounts, athletes } from './members.ts';
import { photoRoutes } from './photos.ts';
import { profileRoutes } from './profile.ts';
import { seedBikes } from './seed-bikes.ts';
import { seedContacts } from './seed-contacts.ts';
import { seedFurtherMembers } from './seed-further.ts';
import { seedPerks } from './seed-perks.ts';
import { seedSubscriptions } from './seed-subscriptions.ts';
import { seedMembers } from './seed.ts';
import { splitColumnRoutes } from './split-columns.ts';

const IS_ON: Record<FeatureToggle, boolean> = {
  'ZWIFT-CONNECTION': true,
  'COROS-CONNECTION': true,
  'COROS-AUTO-PUSH': true,
  'WAHOO-PUSH-SESSIONS': true,
  SUUNTO_DEVICE_INT: true,
  'FULGAZ-CONNECTION': true,
  'FUELIN-CONNECTION': true,
  'FITBIT-DEVICE-INTEGRATION': true,
  'NOTES-NOTIFICATION': true,
  'SPANISH-LANGUAGE-SUPPORT-FOR-KORVID-PHASE-1': true,
  'GERMAN-LANGUAGE-SUPPORT': true,
  'SOLVANE-SUPPORT': false,
};
const FEATURES = new Map<string, boolean>(Object.entries(IS_ON));

export const accountArea: Area = {
  name: 'account',

  seed(context) {
    for (const seed of [seedMembers, seedFurtherMembers, seedSubscriptions, seedPerks]) seed(context);
    for (const seed of [seedContacts, seedBikes, seedIdentities]) seed(context);
  },

  routes(router, context) {
    const { store } = context;
    for (const add of [profileRoutes, contactRoutes, bikeRoutes, photoRoutes, splitColumnRoutes]) add(router, context);
    for (const add of [identityRoutes, longSessionRoutes]) add(router, context);

    router.member('GET', '/athletesvcs/athlete/feature-toggle/:name', ({ caller, params }) => {
      const name = textIn(params, 'name');
      return success(!!FEATURES.get(name) && !accountOf(store, caller.id).featuresOff.includes(name));
    });

    // Returns whether the member has agreed to the transfer of their data. Members in a country where this needs no
    // consent count as having agreed, so that the client doesn't ask them.
    router.member('GET', '/athletesvcs/member/security', ({ caller }) => {
      const country = store.get(athletes, caller.id)?.home?.countryCode;
      const isExempt = !!country && !needsConsent(country);
      return success({ euConsentAgreed: isExempt ? 1 : accountOf(store, caller.id).euConsentAgreed });
    });

    router.member('POST', '/athletesvcs/member/security', ({ caller, body }) => {
      requireInPerson(caller, 'agree to this');
      const euConsentAgreed = choiceIn(body, 'euConsentAgreed', [0, 1]);
      store.put(accounts, { ...accountOf(store, caller.id), euConsentAgreed });
      return success({ euConsentAgreed });
    });
  },
};
