import type { LoginResponse } from '#core/profile/profile.records';
import { CONFIRMATION_DUE } from '../account/events.ts';
import { accountOf, coaches, profileWithFeedOf } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { numberIn, textIn } from '../kit/fields.ts';
import { emailRoutes, sendConfirmationMail } from './email-address.ts';
import { helpDeskRoutes } from './help-desk.ts';
import { passwordRoutes } from './new-password.ts';
import { accountOpenedBy, passwordCheckOf } from './password-check.ts';
import { issueToken } from './tokens.ts';

export const signInArea: Area = {
  name: 'sign-in',

  routes(router, context) {
    const { store } = context;

    const checkPassword = passwordCheckOf(router, store);

    router.open('POST', '/athletesvcs/athlete/user/login', {
      prepare: ({ body, request }) => checkPassword(request, textIn(body, 'userName'), textIn(body, 'password')),

      // A refused sign-in is an ordinary answer (HTTP 200) whose envelope says "error".
      handle(_call, checked) {
        const account = accountOpenedBy(store, checked) ?? refuse('Username or password did not match.', 200, '18003');
        if (!account.maySignIn) refuse('This email is not yet verified', 200, '18005');

        const coachProfile = store.get(coaches, account.id);
        const answer: LoginResponse = coachProfile
          ? { userType: 'coach', coachProfile, athleteProfile: null }
          : { userType: 'athlete', coachProfile: null, athleteProfile: profileWithFeedOf(context, account.id) };
        return success(answer, issueToken(context, account.id));
      },
    });

    router.coach('POST', '/athletesvcs/athlete/coach/proxylogin', ({ caller, body }) => {
      const athleteId = numberIn(body, 'athleteId');
      return success(profileWithFeedOf(context, athleteId), issueToken(context, athleteId, caller.id));
    });

    for (const add of [emailRoutes, passwordRoutes, helpDeskRoutes]) add(router, context);
  },

  listen(context) {
    context.events.on(CONFIRMATION_DUE, ({ athleteId }) =>
      sendConfirmationMail(context, accountOf(context.store, athleteId)),
    );
  },
};
