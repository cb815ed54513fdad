import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Fields } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import type { Table } from '../kit/store.ts';

const records: Table<{ athleteId: number; details: Fields }> = {
  name: 'long-session-details',
  id: (record) => record.athleteId,
};

const PATH = '/athletesvcs/athlete/profile/long-session-details';
const LARGEST_RECORD = 5000;

/** Stores an athlete's details about long sessions as they are sent, since nothing is calculated from them. */
export function longSessionRoutes(router: Router, { store }: Context): void {
  router.athlete('GET', PATH, ({ caller }) => store.get(records, caller.id)?.details ?? {});

  router.athlete('POST', PATH, ({ caller, body }) => {
    if (JSON.stringify(body).length > LARGEST_RECORD) refuse('This is too much to keep about long sessions.');
    store.put(records, { athleteId: caller.id, details: body });
    return 'Your long sessions have been saved.';
  });
}
