import { accountOf, athleteOf, athletes } from '../account/members.ts';
import { success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { requireInPerson } from '../kit/caller.ts';
import { numberIn } from '../kit/fields.ts';
import type { Table } from '../kit/store.ts';
import { preferencesOf, withPreferences } from './member-preferences.ts';
import { minimumScoresOf, saveMinimumScores } from './minimum-scores.ts';
import { trainingRoutes } from './training.routes.ts';

const PREFERENCES = '/athletesvcs/athlete/member-preferences/:athleteId';
const SCORES = '/athletesvcs/athlete/tavrin-score-preferences';

/** The requests to delete an account. Support deletes it by hand; until then, the member can continue to use it. */
export const deletionRequests: Table<{ memberId: number; requestedAt: string }> = {
  name: 'deletion-requests',
  id: (request) => request.memberId,
};

export const preferencesArea: Area = {
  name: 'preferences',

  routes(router, context) {
    const { store } = context;
    trainingRoutes(router, context);

    router.member('GET', PREFERENCES, ({ params }) =>
      success(preferencesOf(athleteOf(store, numberIn(params, 'athleteId')))),
    );

    router.athlete('POST', PREFERENCES, ({ caller, body }) =>
      success(preferencesOf(store.put(athletes, withPreferences(athleteOf(store, caller.id), body)))),
    );

    router.athlete('GET', SCORES, ({ caller }) => minimumScoresOf(store, caller.id));

    router.athlete('POST', SCORES, ({ caller, body }) => {
      saveMinimumScores(store, caller.id, body);
      return success('success');
    });

    router.athlete('POST', '/korvidSvcs/admin/member/requestAccountDeletion/:memberId', ({ caller }) => {
      requireInPerson(caller, 'ask for the account to be deleted');
      if (!store.get(deletionRequests, caller.id)) {
        store.put(deletionRequests, { memberId: caller.id, requestedAt: context.now().toISOString() });
        context.sendMail({
          to: accountOf(store, caller.id).email,
          subject: 'Your request to delete your Korvid account',
          text: 'We have received your request. If it was not yours, please write to support.',
        });
      }
      return success('success');
    });
  },
};
