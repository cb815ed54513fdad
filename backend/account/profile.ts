import type { BikeToRunFactors, ProfileVerification } from '#core/profile/account.records';
import type { AthleteProfile } from '#core/profile/profile.records';
import { daysBetween, readDay } from '#core/time/days';
import { success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Router } from '../kit/router.ts';
import { athleteOf, athleteProfileOf, updateProfile } from './members.ts';
import { editedFieldsIn } from './profile-fields.ts';

const ATHLETE = '/athletesvcs/athlete';
/** There is no identity check behind this back end. */
const NOT_VERIFIED: ProfileVerification = { status: 0 };

/** Below zero the bike needs the attention, above it the run: the weaker of the two gets it. */
function bikeToRunFactors(profile: AthleteProfile): BikeToRunFactors {
  const lean = (difference: number) => Math.max(-3, Math.min(3, Math.round(difference))) || 0;
  const [bikeStart, runStart] = [readDay(profile.bikeStartDate), readDay(profile.runStartDate)];
  const bikeToRunKorvids = lean((Number(profile.equalizedBikeQor) - Number(profile.equalizedRunQor)) / 5);
  const bikeToRunSportAge = bikeStart && runStart ? lean(daysBetween(bikeStart, runStart) / 730) : 0;
  // A threshold heart rate some eight beats lower on the bike is the rule.
  const bikeToRunFthr = lean((Number(profile.bikeLthr) + 8 - Number(profile.runLthr)) / 3);
  const bikeToRunFactorOverall = bikeToRunKorvids + bikeToRunSportAge + bikeToRunFthr;
  return { bikeToRunFactorOverall, bikeToRunKorvids, bikeToRunSportAge, bikeToRunFthr };
}

export function profileRoutes(router: Router, { store }: Context): void {
  router.athlete('GET', `${ATHLETE}/user/profile`, ({ caller }) =>
    success({ athleteProfile: athleteProfileOf(store, caller.id) }),
  );

  router.athlete('POST', `${ATHLETE}/user/saveprofile`, ({ caller, body }) => {
    updateProfile(store, caller.id, editedFieldsIn(body));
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

  router.athlete('GET', `${ATHLETE}/profile/:athleteId/verification/initial`, () => NOT_VERIFIED);

  router.athlete('POST', `${ATHLETE}/dash/bottomsection`, ({ caller }) =>
    success(bikeToRunFactors(athleteOf(store, caller.id).profile)),
  );
}
