import { PROCESSING_FEES_SINCE } from '#coach/compensation-terms';
import { addMonths, type Day } from '#core/time/days';
import { athleteOf } from '../account/members.ts';
import { type Subscription, type SubscriptionLevel, subscriptions } from '../account/subscriptions.ts';
import type { Context } from '../kit/context.ts';

// Amounts are in whole cents.

const PRICES: Record<SubscriptionLevel, number> = {
  Premium: 24_900,
  Solvane: 14_900,
  Complete: 9900,
  Essentials: 2900,
  Lifestyle: 1499,
};
const SUPPLEMENT = 5000;
const FEE = { percent: 2.9, cents: 30 };

export interface Payment extends Subscription {
  day: Day;
  gross: number;
  fee: number;
  net: number;
  /** The athlete's coach on the day of the payment. */
  coachId?: number;
}

/** Returns a percentage of an amount. The inner rounding keeps half a cent from becoming 0.49999999. */
export const shareOf = (cents: number, percent: number): number => Math.round(Math.round(cents * percent * 1e4) / 1e6);

export const sumOf = <Row>(rows: Row[], centsOf: (row: Row) => number): number =>
  rows.reduce((sum, row) => sum + centsOf(row), 0);

const monthNumber = (day: Day) => Number(day.slice(0, 4)) * 12 + Number(day.slice(5, 7));

/**
 * Returns a month's payments up to today, earliest first. Every subscription that isn't a trial pays once a month, on
 * the day of the month on which it started.
 */
export function paymentsIn({ store, today }: Context, month: Day): Payment[] {
  return store
    .all(subscriptions)
    .flatMap((subscription) => {
      const { athleteId, status, start, end, supplementalLevelId } = subscription;
      const day = addMonths(start, monthNumber(month) - monthNumber(start));
      const isTrial = status === 'IN_TRAIL' || status === 'TRAIL_EXPIRED';
      if (isTrial || day < start || (end && day >= end) || day > today(athleteId)) return [];

      const { level, broughtBy, coached, coachId } = subscription.former?.find(({ until }) => day < until) ?? {
        ...subscription,
        coachId: athleteOf(store, athleteId).coachId,
      };
      const gross = PRICES[level] + (supplementalLevelId ? SUPPLEMENT : 0);
      const fee = day >= PROCESSING_FEES_SINCE ? shareOf(gross, FEE.percent) + FEE.cents : 0;
      const isCoached = coached && coached.since <= day;
      return [
        {
          ...subscription,
          level,
          broughtBy,
          day,
          gross,
          fee,
          net: gross - fee,
          coachId: isCoached ? coachId : undefined,
        },
      ];
    })
    .sort((one, other) => one.day.localeCompare(other.day));
}
