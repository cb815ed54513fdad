import type { LoginResponse } from '#core/profile/profile.records';
import { accountByEmail, coaches, plainAddress, profileWithFeedOf } from '../account/members.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { numberIn, textIn } from '../kit/fields.ts';
import { PASSWORD_TRIES } from './allowances.ts';
import { emailRoutes } from './email-address.ts';
import { helpDeskRoutes } from './help-desk.ts';
import { passwordRoutes } from './new-password.ts';
import { passwordMatches } from '../account/passwords.ts';
import { issueToken } from './tokens.ts';

export const signInArea: Area = {
  name: 'sign-in',

  routes(router, context) {
    const { store } = context;

    const tries = router.limit(PASSWORD_TRIES);

    router.open('POST', '/athletesvcs/athlete/user/login', {
      async prepare({ body, request }) {
        const [email, password] = [plainAddress(textIn(body, 'userName')), textIn(body, 'password')];
        const hash = accountByEmail(store, email)?.passwordHash;
        // With the hash in the subject, a member who was locked out gets in at once by a new password.
        await tries.count(request, `${email} ${hash}`);
        if (!(await passwordMatches(password, hash))) return { email };
        await tries.forgive(request);
        return { email, matchedHash: hash };
      },

      // A refused sign-in is an ordinary answer (HTTP 200) whose envelope says "error".
      handle(_call, { email, matchedHash }) {
        const account = accountByEmail(store, email);
        if (!account || account.passwordHash !== matchedHash)
          refuse('Username or password did not match.', 200, '18003');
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
};
