import { writeDay } from '#core/time/days';
import { athleteOf } from '../account/members.ts';
import { success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { dayIn, fieldsOf } from '../kit/fields.ts';
import {
  connectedMetrics,
  metricsOfDay,
  readings,
  saveSelection,
  saveValues,
  selectionOf,
  usableOf,
} from './metrics.ts';
import { seedMetrics } from './seed.ts';

const SCHEDULE = '/athletesvcs/athlete/schedule';

/** Serves the metrics that athletes record about their well-being, day by day. */
export const metricsArea: Area = {
  name: 'metrics',
  seed: seedMetrics,

  routes(router, { store }) {
    router.athlete('POST', `${SCHEDULE}/getmetricstotrack`, ({ caller }) => success(selectionOf(store, caller.id)));
    router.athlete('POST', `${SCHEDULE}/savemetricstotrack`, ({ caller, body }) =>
      success(saveSelection(store, caller.id, body)),
    );
    router.athlete('GET', `${SCHEDULE}/getConnectedMetrics`, ({ caller }) =>
      success(connectedMetrics(store, caller.id)),
    );

    router.athlete('GET', `${SCHEDULE}/getMetricsDetails`, ({ caller, query }) =>
      success({ metrics: metricsOfDay(store, caller.id, dayIn(query, 'date')) }),
    );
    router.athlete('POST', `${SCHEDULE}/savemetricsvalues`, ({ caller, body }) => {
      saveValues(store, caller.id, dayIn(body, 'metricsDate'), fieldsOf(body['metrics']));
      return success({});
    });
    router.athlete('POST', `${SCHEDULE}/getmetricsvalues`, ({ caller }) => {
      const athlete = athleteOf(store, caller.id);
      return success(
        store
          .ownedBy(readings, caller.id)
          .map((stored) => usableOf(athlete, stored))
          .map(({ day, entered, measured }) => ({
            metricsDate: writeDay(day, 'MM/DD/YYYY'),
            metrics: { ...entered, ...measured },
          })),
      );
    });
  },
};
