import type { AthleteProfile } from '#core/profile/profile.records';
import { brokenDayRule } from '#preferences/day-rules';
import { lastDayBegun } from '../kit/all-zones.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Router } from '../kit/router.ts';
import type { Store } from '../kit/store.ts';
import { bikeToRunFactors } from './bike-to-run.ts';
import { requireContactAccess } from './contact.ts';
import { inUnitsOf } from './measures.ts';
import { athleteOf, profileWithFeedOf, updateProfile } from './members.ts';
import { requirePerk } from './perks.ts';
import { editedFieldsIn } from './profile-fields.ts';
import { requireWithinLimits } from './profile-limits.ts';
import { saveChoices, trainingDaysOf } from './training-choices.ts';

const ATHLETE = '/athletesvcs/athlete';
/** The fields of the profile that are also part of the contact record. Every save of the profile includes them. */
const CONTACT_FIELDS = ['firstName', 'lastName', 'defaultLanguageCode'] as const;

function requirePlannable(store: Store, before: AthleteProfile, after: AthleteProfile): void {
  const broken = brokenDayRule(trainingDaysOf(after));
  if (broken) refuse(broken.text);
  if (after.trainingDaysPerWeek && !before.trainingDaysPerWeek)
    requirePerk(store, after.athleteId, 'STRENGTH_SESSIONS');
}

export function profileRoutes(router: Router, context: Context): void {
  const { store } = context;

  router.athlete('GET', `${ATHLETE}/user/profile`, ({ caller }) =>
    success({ athleteProfile: profileWithFeedOf(context, caller.id) }),
  );

  router.athlete('POST', `${ATHLETE}/user/saveprofile`, ({ caller, body }) => {
    const athlete = athleteOf(store, caller.id);
    // The client may have read the profile before units or date format were changed elsewhere, so both stay as stored.
    const { prefDateFormat } = athlete.profile;
    const profile = { ...athlete.profile, ...inUnitsOf(athlete, editedFieldsIn(body)), prefDateFormat };
    if (CONTACT_FIELDS.some((name) => profile[name] !== athlete.profile[name])) requireContactAccess(store, caller);
    requireWithinLimits(athlete.profile, profile, lastDayBegun(context));
    requirePlannable(store, athlete.profile, profile);
    saveChoices(context, athlete, { profile }, caller);
    return success({ confirmationMessage: 'Your profile has been saved.' });
  });

  router.athlete('POST', `${ATHLETE}/user/updateUiVersion`, ({ caller }) => {
    updateProfile(store, caller.id, { nextVersionUrl: undefined });
    return success({});
  });

  router.athlete('POST', `${ATHLETE}/profile/:athleteId/download-message-dismissed`, ({ caller }) => {
    updateProfile(store, caller.id, { downloadMessageDismissed: true });
    return success({});
  });

  router.athlete('POST', `${ATHLETE}/dash/bottomsection`, ({ caller }) =>
    success(bikeToRunFactors(athleteOf(store, caller.id).profile)),
  );
}
