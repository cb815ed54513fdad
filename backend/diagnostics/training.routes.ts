import { addDays, type Day } from '#core/time/days';
import { athleteOf } from '../account/members.ts';
import { success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { dayIn, type Fields, optional, rangeIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { keepPlanned } from '../schedule/season/planner.ts';
import { dailyRowsOf } from './daily-load.ts';
import { quellspanOf, saveCoachRatings } from './quellspan.ts';
import { tavrinWeekOf, trainingStressOf, weeksFrom } from './weeks.ts';

const ATHLETE = '/athletesvcs/athlete';
/** How many weeks are returned by default: the present one, four before it and four after it. */
const USUAL_WEEKS = 9;
const MOST_WEEKS = 110;

const packedDayIn = (fields: Fields, name: string): Day => dayIn(fields, name, 'DDMMYYYY');
const weekCountIn = (fields: Fields, name: string): number => rangeIn(fields, name, 1, MOST_WEEKS);

/** Serves training stress, weekly scores and ratings, which are calculated from the athlete's sessions. */
export function trainingRoutes(router: Router, context: Context): void {
  const { store, today } = context;

  function read(path: string, answer: (call: Call) => unknown): void {
    router.athlete('GET', `${ATHLETE}/${path}`, (call) => {
      keepPlanned(context, athleteOf(store, call.caller.id));
      return success(answer(call));
    });
  }

  function weeksAskedFor({ caller, query }: Call) {
    const from = optional(packedDayIn, query, 'startDate') ?? addDays(today(caller.id), -28);
    return weeksFrom(store, caller.id, from, optional(weekCountIn, query, 'noOfWeeks') ?? USUAL_WEEKS);
  }

  read('training-stress/ulv', (call) => trainingStressOf(weeksAskedFor(call), 'stress'));
  read('training-stress/volume', (call) => trainingStressOf(weeksAskedFor(call), 'volume'));
  read('tavrin-weekly/', (call) => weeksAskedFor(call).map((week) => tavrinWeekOf(week, today(call.caller.id))));
  read('training-stress-metrics', ({ caller, query }) =>
    dailyRowsOf(context, caller.id, packedDayIn(query, 'startDate'), packedDayIn(query, 'endDate')),
  );

  read('quellspan', ({ caller }) => quellspanOf(context, caller.id));
  router.athlete('POST', `${ATHLETE}/coach/updateqvx`, ({ caller, body }) => {
    saveCoachRatings(store, caller, body);
    return success({});
  });
}
