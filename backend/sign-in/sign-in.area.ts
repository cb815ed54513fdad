import type { LoginResponse } from '#core/profile/profile.records';
import { accountByEmail, athleteProfileOf, coaches } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { numberIn, textIn } from '../kit/fields.ts';
import { emailRoutes } from './email-address.ts';
import { helpDeskRoutes } from './help-desk.ts';
import { passwordRoutes } from './new-password.ts';
import { passwordMatches } from '../account/passwords.ts';
import { issueToken } from './tokens.ts';

export const signInArea: Area = {
  name: 'sign-in',

  routes(router, context) {
    const { store } = context;

    // A refused sign-in is an ordinary answer (HTTP 200) whose envelope says "error".
    router.open('POST', '/athletesvcs/athlete/user/login', ({ body }) => {
      const account = accountByEmail(store, textIn(body, 'userName'));
      if (!account || !passwordMatches(textIn(body, 'password'), account.passwordHash)) {
        refuse('Username or password did not match.', 200, '18003');
      }
      if (!account.maySignIn) refuse('This email is not yet verified', 200, '18005');

      const coachProfile = store.get(coaches, account.id);
      const answer: LoginResponse = coachProfile
        ? { userType: 'coach', coachProfile, athleteProfile: null }
        : { userType: 'athlete', coachProfile: null, athleteProfile: athleteProfileOf(store, account.id) };
      return success(answer, issueToken(context, account.id));
    });

    router.coach('POST', '/athletesvcs/athlete/coach/proxylogin', ({ caller, body }) => {
      const athleteId = numberIn(body, 'athleteId');
      return success(athleteProfileOf(store, athleteId), issueToken(context, athleteId, caller.id));
    });

    for (const add of [emailRoutes, passwordRoutes, helpDeskRoutes]) add(router, context);
  },
};
