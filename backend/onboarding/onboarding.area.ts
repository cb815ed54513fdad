import { PROFILE_ASKED_FOR } from '../account/events.ts';
import { athleteOf, updateProfile } from '../account/members.ts';
import { success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { choiceIn, numberIn, optional } from '../kit/fields.ts';
import { SPORTS } from '../prescriptions/zones.ts';
import { REGISTRATIONS } from '../sign-in/allowances.ts';
import { issueToken, renewToken } from '../sign-in/tokens.ts';
import { saveBasicInfo, saveBasicProfile, savePhysicalAttributes } from './basic-profile.ts';
import {
  completeRegistration,
  endChecklistIfDue,
  landingPageStatusOf,
  requirePhysicalAttributes,
} from './checklist.ts';
import { savePerformance } from './performance.ts';
import { passwordHashIn, register } from './registration.ts';

const ONBOARD = '/athletesvcs/onboard/user';

export const onboardingArea: Area = {
  name: 'onboarding',

  listen(context) {
    context.events.on(PROFILE_ASKED_FOR, ({ athleteId }) => endChecklistIfDue(context, athleteId));
  },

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
      requirePhysicalAttributes(store, caller.id);
      if (landingPageStatusOf(store, caller.id).onboardingStatus === 'REGISTRATION')
        reachStep(caller.id, 'BASIC_PROFILE');
      return success({ confirmationMessage: 'Your basic profile is complete.' });
    });

    // These three requests also contain an e-mail address. It is ignored, since the token identifies the member.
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
        completeRegistration(context, call.caller, optional(numberIn, call.query, 'coachId'));
        return success({}, renewToken(context, call));
      },
      { anyCoach: true },
    );

    router.athlete('PUT', `${ONBOARD}/onboarding-status/:memberId`, ({ caller, query }) => {
      const status = choiceIn(query, 'onboardingStatus', ['BASIC_PROFILE', 'SKIP_OR_CONNECT_DEVICE', 'COMPLETED']);
      if (status === 'COMPLETED') completeRegistration(context, caller);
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
