import type { SplitColumn } from '#core/profile/account.records';
import { builtInColumns } from '#session-data/split-catalogue';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { type Fields, fieldsOf, numberIn, rangeIn, textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import type { Table } from '../kit/store.ts';

/** The ids of the visible columns in a session's table of splits, in their order, for each athlete and discipline. */
const choices: Table<{ key: string; shown: number[] }> = { name: 'split-columns', id: (choice) => choice.key };
const PATH = '/athletesvcs/athlete/member-splits-preferences/:discipline';

const keyOf = (athleteId: number, params: Fields) => `${athleteId} ${textIn(params, 'discipline').toUpperCase()}`;

export function splitColumnRoutes(router: Router, { store }: Context): void {
  function columnsOf(athleteId: number, params: Fields): SplitColumn[] {
    return builtInColumns(textIn(params, 'discipline'), store.get(choices, keyOf(athleteId, params))?.shown);
  }

  router.athlete('GET', PATH, ({ caller, params }) => columnsOf(caller.id, params));

  router.athlete('POST', PATH, ({ caller, params, body }) => {
    const selections = Array.isArray(body) ? body.map(fieldsOf) : refuse('A list of columns is expected.');
    const count = builtInColumns(textIn(params, 'discipline')).length;
    const ids = selections
      .sort((one, other) => numberIn(one, 'displayOrder') - numberIn(other, 'displayOrder'))
      .map((selection) => rangeIn(selection, 'activitySplitsColumnsId', 1, count));
    store.put(choices, { key: keyOf(caller.id, params), shown: [...new Set(ids)] });
    return columnsOf(caller.id, params);
  });
}
