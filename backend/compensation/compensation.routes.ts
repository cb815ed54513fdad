import { ADJUSTMENT_TYPES, OVERRIDE_FLAGS, TIERS } from '#coach/compensation-terms';
import type { CompensationOverride } from '#coach/compensation.records';
import type { Day } from '#core/time/days';
import { coachesAthlete, isAdministrator } from '../account/members.ts';
import { coachOf } from '../coaching/coaches.ts';
import { listedCoach } from '../coaching/directory.ts';
import { firstDayUnfinished, lastDayBegun } from '../kit/all-zones.ts';
import { refuse, success } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { choiceIn, dayIn, type Fields, fieldsOf, isAbsent, numberIn, rangeIn, writingIn } from '../kit/fields.ts';
import type { Call, Router } from '../kit/router.ts';
import { changeMonth, type CoachMonth, coachMonthOf, isFrozen, monthOf, setRate } from './ledger.ts';
import { paymentsIn } from './payments.ts';
import { reportOf } from './report.ts';

const PATH = '/athletesvcs/coach/compensation';
const LARGEST_ADJUSTMENT = 1_000_000;
const LONGEST_NOTES = 2000;
const ANY_MEMBER = { administrator: true };

function overrideIn(body: Fields): CompensationOverride {
  const flags = OVERRIDE_FLAGS.map((flag) => [flag, !isAbsent(body[flag]) && choiceIn(body, flag, [true, false])]);
  const tier = 'overriddenCompensationTier';
  return { ...Object.fromEntries(flags), [tier]: isAbsent(body[tier]) ? null : choiceIn(body, tier, TIERS) };
}

export function compensationRoutes(router: Router, context: Context): void {
  const { store } = context;

  function monthIn(fields: Fields, name: 'compensationMonth' | 'compensationDate'): Day {
    const month = monthOf(dayIn(fields, name, 'DDMMYYYY'));
    return month <= lastDayBegun(context) ? month : refuse('This month has not begun yet.');
  }

  function coachMonthIn(fields: Fields, name: Parameters<typeof monthIn>[1]): CoachMonth {
    return coachMonthOf(store, listedCoach(store, numberIn(fields, 'coachId')).coachId, monthIn(fields, name));
  }

  const unlessFrozen = (entered: CoachMonth) =>
    isFrozen(entered.month, firstDayUnfinished(context)) ? refuse('This month is frozen.', 409) : entered;

  function reading(path: string, read: (call: Call) => unknown): void {
    const handler = (call: Call) => {
      if (coachOf(store, call.caller.id).primaryCoachId) refuse('Only for primary coaches.', 403);
      return success(read(call));
    };
    router.coach('GET', `${PATH}/${path}`, handler, ANY_MEMBER);
  }

  function changing(method: 'POST' | 'DELETE', path: string, change: (call: Call) => void): void {
    const handler = (call: Call) => {
      if (!isAdministrator(store, call.caller.id)) refuse('Only for the administrator.', 403);
      change(call);
      return success({});
    };
    router.coach(method, `${PATH}/${path}`, handler, ANY_MEMBER);
  }

  function setRates(body: unknown, percentIn: (fields: Fields) => number | undefined): void {
    if (!Array.isArray(body)) refuse('A list of rates is missing.');
    for (const fields of body.map(fieldsOf)) {
      const { coachId, month } = unlessFrozen(coachMonthIn(fields, 'compensationDate'));
      const memberId = numberIn(fields, 'memberId');
      // Also allow athletes who have since changed to another coach: they are still in the former coach's report of
      // that month.
      const isPaidFor = paymentsIn(context, month).some(
        (each) => each.athleteId === memberId && each.coachId === coachId,
      );
      if (!isPaidFor && !coachesAthlete(store, coachId, memberId)) refuse('This athlete has another coach.');
      setRate(store, { coachId, memberId, month, percent: percentIn(fields) });
    }
  }

  reading('compensation-frozen', ({ query }) => ({
    frozen: isFrozen(monthIn(query, 'compensationDate'), firstDayUnfinished(context)),
  }));

  reading(':coachId', ({ params, query }) => {
    const { coachId } = coachOf(store, numberIn(params, 'coachId'));
    return reportOf(
      context,
      coachId,
      monthIn(query, 'compensationMonth'),
      query['useNewCompensationStructure'] === 'true',
    );
  });

  changing('POST', 'adjusted-pay', ({ body }) => {
    const entered = unlessFrozen(coachMonthIn(body, 'compensationMonth'));
    const adjustment = {
      type: choiceIn(body, 'adjustmentType', ADJUSTMENT_TYPES),
      cents: Math.round(rangeIn(body, 'adjustedPay', -LARGEST_ADJUSTMENT, LARGEST_ADJUSTMENT) * 100),
      notes: writingIn(body, 'adjustedPayNotes', LONGEST_NOTES),
    };
    const others = entered.adjustments.filter(({ type }) => type !== adjustment.type);
    changeMonth(store, entered, { adjustments: [...others, adjustment] });
  });

  changing('DELETE', 'adjusted-pay/:coachId', ({ params, query }) => {
    const entered = unlessFrozen(coachMonthIn({ ...query, ...params }, 'compensationMonth'));
    const removed = choiceIn(query, 'adjustmentType', ADJUSTMENT_TYPES);
    changeMonth(store, entered, { adjustments: entered.adjustments.filter(({ type }) => type !== removed) });
  });

  changing('POST', 'athlete-rates', ({ body }) => setRates(body, (fields) => rangeIn(fields, 'rate', 0, 100)));

  changing('POST', 'athlete-rates-set-to-default', ({ body }) => setRates(body, () => undefined));

  changing('POST', 'override', ({ body }) =>
    changeMonth(store, coachMonthIn(body, 'compensationDate'), { override: overrideIn(body) }),
  );

  changing('POST', 'payment-processed/:coachId', ({ params, query }) => {
    const paymentProcessed = choiceIn(query, 'paymentProcessed', ['true', 'false']) === 'true';
    changeMonth(store, coachMonthIn({ ...query, ...params }, 'compensationDate'), { paymentProcessed });
  });
}
