import type { LandingPageStatus } from '#sign-in/onboarding.records';
import { contactRecordOf } from '../account/contact.ts';
import { athleteOf, athleteProfileOf, updateProfile } from '../account/members.ts';
import { giveCoach, mayChooseCoach } from '../coaching/give-coach.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { choiceIn, numberIn, optional } from '../kit/fields.ts';
import type { Store } from '../kit/store.ts';
import { SPORTS } from '../prescriptions/zones.ts';
import { allRacesOf } from '../schedule/season/races.ts';
import { REGISTRATIONS } from '../sign-in/allowances.ts';
import { issueToken, renewToken } from '../sign-in/tokens.ts';
import { saveBasicInfo, saveBasicProfile, savePhysicalAttributes } from './basic-profile.ts';
import { savePerformance } from './performance.ts';
import { finishOnboarding } from './progress.ts';
import { passwordHashIn, register } from './registration.ts';

const ONBOARD = '/athletesvcs/onboard/user';

function landingPageStatusOf(store: Store, id: number): LandingPageStatus {
  const profile = athleteProfileOf(store, id);
  const reached = profile.onboardingStep === 'REGISTRATION' ? 'REGISTRATION' : 'BASIC_PROFILE';
  return {
    onboardingStatus: profile.onboardingStatus === 'complete' ? 'COMPLETED' : reached,
    email: profile.email,
    country: contactRecordOf(store, id).accountAddress.countryCode,
    measurementSystem: profile.measurementSystem,
    basicInformationCompleted: !!(profile.firstName && profile.lastName),
    physicalInformationCompleted: !!(profile.height && profile.weight),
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

export const onboardingArea: Area = {
  name: 'onboarding',

  routes(router, context) {
    const { store } = context;

    function reachStep(id: number, onboardingStep: string): void {
      if (athleteOf(store, id).profile.onboardingStatus !== 'complete') updateProfile(store, id, { onboardingStep });
    }

    const registrations = router.limit(REGISTRATIONS);

    router.open('POST', `${ONBOARD}/register`, {
      async prepare({ body, request }) {
        await registrations.count(request);
        return passwordHashIn(body);
      },
      handle({ body }, passwordHash) {
        const newlyGeneratedId = register(context, body, passwordHash);
        return success({ newlyGeneratedId }, issueToken(context, newlyGeneratedId));
      },
    });

    router.athlete('POST', `${ONBOARD}/save-basic-profile`, (call) => {
      saveBasicProfile(context, call.caller, call.body);
      return success({}, renewToken(context, call));
    });

    router.athlete('POST', `${ONBOARD}/save-basic-info`, ({ caller, body }) => {
      saveBasicInfo(context, caller, body);
      return success({});
    });

    router.athlete('POST', `${ONBOARD}/save-physical-attributes`, ({ caller, body }) => {
      savePhysicalAttributes(context, caller, body);
      return success({});
    });

    router.athlete('POST', `${ONBOARD}/complete-basic-profile`, ({ caller }) => {
      const status = landingPageStatusOf(store, caller.id);
      if (!status.physicalInformationCompleted) refuse('Please enter your height and weight first.');
      if (status.onboardingStatus === 'REGISTRATION') reachStep(caller.id, 'BASIC_PROFILE');
      return success({ confirmationMessage: 'Your basic profile is complete.' });
    });

    // These three name an e-mail address too. It is not trusted: the token says whose answers they are.
    for (const sport of SPORTS) {
      router.athlete('POST', `${ONBOARD}/save${sport}`, ({ caller, body }) => {
        savePerformance(context, caller.id, sport, body);
        return success({});
      });
    }

    router.athlete(
      'POST',
      `${ONBOARD}/complete-registration/:memberId`,
      (call) => {
        const { caller, query } = call;
        const coachId = optional(numberIn, query, 'coachId');
        // Whoever has a coach for good keeps that one, and still finishes.
        if (coachId !== undefined && mayChooseCoach(store, caller.id)) giveCoach(context, caller, coachId, 'referral');
        finishOnboarding(store, caller.id);
        return success({}, renewToken(context, call));
      },
      { anyCoach: true },
    );

    router.athlete('PUT', `${ONBOARD}/onboarding-status/:memberId`, ({ caller, query }) => {
      const status = choiceIn(query, 'onboardingStatus', ['BASIC_PROFILE', 'SKIP_OR_CONNECT_DEVICE', 'COMPLETED']);
      if (status === 'COMPLETED') finishOnboarding(store, caller.id);
      else reachStep(caller.id, status);
      return success({});
    });

    router.athlete('GET', `${ONBOARD}/:memberId/landing-page-status`, ({ caller }) =>
      landingPageStatusOf(store, caller.id),
    );

    router.athlete('POST', `${ONBOARD}/:memberId/dismiss-education-tour`, ({ caller }) => {
      updateProfile(store, caller.id, { educationalTourCompleted: true });
      return success({});
    });
  },
};
