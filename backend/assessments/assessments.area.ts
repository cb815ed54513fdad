import { athleteOf } from '../account/members.ts';
import { success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { choiceIn } from '../kit/fields.ts';
import { SPORTS } from '../prescriptions/zones.ts';
import { confirmedEntriesOf } from './entries.ts';
import { entryToWire } from './entry-wire.ts';
import { seedAssessments } from './seed.ts';

const ASSESS = '/athletesvcs/athlete/assess';

export const assessmentsArea: Area = {
  name: 'assessments',
  seed: seedAssessments,

  routes(router, { store }) {
    router.athlete('GET', `${ASSESS}/most-recent/:discipline`, ({ caller, params }) => {
      const [newest] = confirmedEntriesOf(store, caller.id, choiceIn(params, 'discipline', SPORTS));
      return success(newest ? entryToWire(athleteOf(store, caller.id), newest) : null);
    });
  },
};
