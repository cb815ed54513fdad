import { writeDay } from '#core/time/days';
import { refuse, success } from '../kit/answers.ts';
import type { Area } from '../kit/area.ts';
import { type Fields, numberIn } from '../kit/fields.ts';
import type { Call } from '../kit/router.ts';
import type { Table } from '../kit/store.ts';
import { raceOf } from '../schedule/season/races.ts';

const BASE = '/athletesvcs/athlete/vantrix';
/** The most characters of a race plan as JSON. Updates add to the plan, so a limit for each request isn't enough. */
const LARGEST_PLAN = 200_000;

interface RacePlan {
  raceId: number;
  /** The fields as the race-planning application sent them. The back end itself reads only `nutrition`. */
  fields: Fields;
}

const racePlans: Table<RacePlan> = { name: 'racePlans', id: ({ raceId }) => raceId };

/** Stores what the race-planning application has calculated for a race. */
export const racePlansArea: Area = {
  name: 'race-plans',

  routes(router, { store }) {
    function planIn({ caller, body }: Call, name = 'raceId') {
      const race = raceOf(store, caller.id, numberIn(body, name));
      return { race, fields: store.get(racePlans, race.id)?.fields ?? {} };
    }
    function keep(raceId: number, fields: Fields) {
      if (JSON.stringify(fields).length > LARGEST_PLAN) refuse('This is too much to keep about one race.');
      return success(store.put(racePlans, { raceId, fields }).fields);
    }

    router.athlete('POST', `${BASE}/lookupdetails`, (call) => {
      const { race, fields } = planIn(call);
      return success({
        ...fields,
        raceId: race.id,
        raceName: race.name,
        raceDate: writeDay(race.day, 'MM/DD/YYYY'),
        racePriority: race.priority,
        raceDistanceId: String(race.distanceId),
        raceLocation: race.location,
      });
    });
    router.athlete('POST', `${BASE}/save`, (call) => keep(planIn(call).race.id, call.body));
    router.athlete('PATCH', `${BASE}/update`, (call) => {
      const { race, fields } = planIn(call);
      return keep(race.id, { ...fields, ...call.body });
    });

    router.athlete('POST', `${BASE}/getnutrition`, (call) => success(planIn(call).fields['nutrition'] ?? null));
    router.athlete('POST', `${BASE}/importnutrition`, (call) => {
      const { race, fields } = planIn(call, 'toRaceId');
      const nutrition = planIn(call, 'fromRaceId').fields['nutrition'] ?? refuse('That race has no nutrition plan.');
      return keep(race.id, { ...fields, nutrition });
    });
  },
};
