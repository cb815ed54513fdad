import { type AdjustmentType, NO_OVERRIDE } from '#coach/compensation-terms';
import type { CompensationOverride } from '#coach/compensation.records';
import { addDays, addMonths, type Day } from '#core/time/days';
import type { Store, Table } from '../kit/store.ts';

// The administrator's entries about the coaches' pay. Amounts are in whole cents. A month is given by its first day.

export const monthOf = (day: Day): Day => `${day.slice(0, 7)}-01`;

/** Whether a month's rates and adjustments are closed to changes, as they are from the tenth of the next month. */
export const isFrozen = (month: Day, today: Day): boolean => today >= addDays(addMonths(month, 1), 9);

export interface CoachMonth {
  coachId: number;
  month: Day;
  adjustments: { type: AdjustmentType; cents: number; notes: string }[];
  override: CompensationOverride;
  paymentProcessed: boolean;
}

const coachMonths: Table<CoachMonth> = { name: 'coach-months', id: ({ coachId, month }) => `${coachId} ${month}` };

export function coachMonthOf(store: Store, coachId: number, month: Day): CoachMonth {
  const untouched = { coachId, month, adjustments: [], override: NO_OVERRIDE, paymentProcessed: false };
  return store.get(coachMonths, `${coachId} ${month}`) ?? untouched;
}

export function changeMonth(store: Store, entered: CoachMonth, changes: Partial<CoachMonth>): void {
  store.put(coachMonths, { ...entered, ...changes });
}

interface PayRate {
  coachId: number;
  memberId: number;
  month: Day;
  /** Missing if the rate was set back to the default. */
  percent?: number;
}

const payRates: Table<PayRate> = {
  name: 'pay-rates',
  id: ({ coachId, memberId, month }) => `${coachId} ${memberId} ${month}`,
  owner: ({ coachId }) => coachId,
  order: ({ month }) => month,
};

/** Sets an athlete's rate from `rate.month` on. Rates that were set for later months are removed. */
export function setRate(store: Store, rate: PayRate): void {
  for (const other of store.ownedBy(payRates, rate.coachId)) {
    if (other.memberId === rate.memberId && other.month > rate.month) store.remove(payRates, payRates.id(other));
  }
  store.put(payRates, rate);
}

/** Returns the rates that apply in a month, by athlete. */
export function ratesIn(store: Store, coachId: number, month: Day): Map<number, number | undefined> {
  return new Map(store.between(payRates, coachId, '', month).map(({ memberId, percent }) => [memberId, percent]));
}

/** A coach who was mentored, or brought to the service, by another coach. */
export interface CoachTie {
  kind: 'mentee' | 'brought';
  coachId: number;
  byCoachId: number;
  since: Day;
}

export const coachTies: Table<CoachTie> = {
  name: 'coach-ties',
  id: ({ kind, coachId }) => `${kind} ${coachId}`,
  owner: ({ byCoachId }) => byCoachId,
};
