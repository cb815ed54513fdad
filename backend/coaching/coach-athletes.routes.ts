import type { CoachRacePlan } from '#coaching/coach.records';
import { containsText } from '#core/search';
import { athleteOf } from '../account/members.ts';
import { SUPPLEMENTAL_LEVELS, type Subscription, subscriptionOf } from '../account/subscriptions.ts';
import { success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { wireDay } from '../kit/clock.ts';
import { choiceIn, type Fields, isAbsent, numberIn, optional, textIn } from '../kit/fields.ts';
import type { Router } from '../kit/router.ts';
import { type Race, races } from '../schedule/season/races.ts';
import { athletesOf, coachAthleteOf, upcomingRacesOf } from './coach-athletes.ts';
import { nameForCoach } from './coach-notifications.ts';
import { changeInterests } from './coaches.ts';

const PATH = '/athletesvcs/athlete/coach';
const PAGE_SIZE = 10;

/** Whether two records are about the same race: each athlete who enters it has a record of their own. */
const isSameEvent = (one: Race, other?: Race) => one.name === other?.name && one.day === other.day;

/**
 * Whether a filter admits `value`. `sent` has the filter's values, as a list or a comma-separated string. An empty
 * filter admits everything.
 */
function admits(sent: unknown, value: string | number | undefined): boolean {
  const wanted = isAbsent(sent) ? '' : String(sent).replace('Thalor Edition', 'Solvane');
  return !wanted || wanted.split(',').includes(String(value));
}

const fitsFilters = (body: Fields, { status, level, product, supplementalLevelId }: Subscription) =>
  admits(body['subscriptionStatusList'], status) &&
  admits(body['subscriptionLevel'], level) &&
  admits(body['subscriptionType'], product) &&
  admits(body['supplementalSubscriptionLevelId'], supplementalLevelId);

export function coachAthleteRoutes(router: Router, context: Context): void {
  const { store } = context;

  router.coach('POST', `${PATH}/athletes`, ({ caller, body }) => {
    const name = optional(textIn, body, 'athleteName')?.trim() ?? '';
    const raceId = optional(numberIn, body, 'racePlanId');
    const page = optional(numberIn, body, 'pageNumber');
    const enters = (id: number) =>
      raceId === undefined || upcomingRacesOf(context, id).some((race) => isSameEvent(race, store.get(races, raceId)));

    const found = athletesOf(store, caller.id).filter(
      ({ id }) =>
        containsText(nameForCoach(store, id), name) && fitsFilters(body, subscriptionOf(store, id)) && enters(id),
    );
    // Returns the earlier pages too, since the client replaces its whole list with this answer after a search.
    const shown = page === undefined ? found : found.slice(0, Math.max(0, page) * PAGE_SIZE);
    return success(shown.map((athlete) => coachAthleteOf(context, athlete)));
  });

  router.coach('GET', `${PATH}/:coachId/athlete-race-plans`, ({ caller, query }) => {
    const entered = athletesOf(store, caller.id)
      .filter(({ id }) => admits(query['subscriptionCurrentStatusList'], subscriptionOf(store, id).status))
      .flatMap(({ id }) => upcomingRacesOf(context, id));
    const plans: CoachRacePlan[] = entered
      .filter((race) => entered.find((first) => isSameEvent(first, race)) === race)
      .sort((one, other) => one.day.localeCompare(other.day))
      .map(({ id, name, day }) => ({ raceInstanceId: id, racePlanName: name, raceDate: wireDay(day) }));
    return success(plans);
  });

  router.coach('GET', '/athletesvcs/supplemental-subscription-levels', () => success(SUPPLEMENTAL_LEVELS));

  router.coach('POST', `${PATH}/setactivityemail`, ({ body }) => {
    const { id } = athleteOf(store, numberIn(body, 'athleteId'));
    changeInterests(store, id, { communication: choiceIn(body, 'enable', [true, false]) });
    return success({});
  });
}
