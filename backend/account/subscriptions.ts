import type { Day } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';

/** "Solvane" is also known as "Thalor Edition". */
export type SubscriptionLevel = 'Premium' | 'Solvane' | 'Complete' | 'Essentials' | 'Lifestyle';
/** "TRAIL" is the service's spelling of "trial". */
export type SubscriptionStatus = 'ACTIVE' | 'IN_TRAIL' | 'TRAIL_EXPIRED' | 'PAYMENT_FAILED' | 'CANCELLED';
/**
 * How an athlete got a coach. "directory": chose the coach there. "referral": signed up through the coach's link, or
 * named the coach as the one who had referred them.
 */
export type WayToCoach = 'directory' | 'referral';

/** An athlete's subscription. Every athlete has one. */
export interface Subscription {
  athleteId: number;
  product: 'Korvid' | 'RunQor';
  level: SubscriptionLevel;
  supplementalLevelId?: number;
  status: SubscriptionStatus;
  start: Day;
  /** Missing while the subscription runs. */
  end?: Day;
  /** The coach who brought the athlete to the service. Missing if no coach did. */
  broughtBy?: number;
  /** How and when the athlete got the present coach. */
  coached?: { way: WayToCoach; since: Day };
  /**
   * The state before each change of coach, earliest first. Needed because a payment counts for the coach whom the
   * athlete had on that day.
   */
  former?: FormerCoaching[];
}

export interface FormerCoaching extends Pick<Subscription, 'level' | 'broughtBy' | 'coached'> {
  coachId?: number;
  until: Day;
}

export const SUPPLEMENTAL_LEVELS = [
  { id: 1, subLevelName: 'Premium' },
  { id: 2, subLevelName: 'Complete' },
];

export const subscriptions: Table<Subscription> = { name: 'subscriptions', id: ({ athleteId }) => athleteId };

export const subscriptionOf = (store: Store, athleteId: number): Subscription =>
  store.get(subscriptions, athleteId) ?? refuse('This athlete does not exist.', 404);

export function startTrial(store: Store, athleteId: number, start: Day): Subscription {
  return store.put(subscriptions, { athleteId, product: 'Korvid', level: 'Complete', status: 'IN_TRAIL', start });
}
