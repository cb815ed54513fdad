import { addDays, type Day } from '#core/time/days';
import type { Context } from '../kit/context.ts';
import { FURTHER_ATHLETES, VICTOR, YUKI } from './further-people.ts';
import { type Athlete, athletes } from './members.ts';
import { DANIEL } from './people.ts';
import { startTrial, type Subscription, subscriptions } from './subscriptions.ts';

/**
 * Returns what is special about some subscriptions, by the athlete's index in `FURTHER_ATHLETES`. These exceptions make
 * sure that every filter for a coach's athletes finds somebody.
 */
function exceptionsOn(today: Day): Record<number, Partial<Subscription>> {
  const ago = (days: number) => addDays(today, -days);
  return {
    2: { supplementalLevelId: 1 },
    9: { supplementalLevelId: 1 },
    26: { status: 'IN_TRAIL', start: ago(9) },
    27: { status: 'IN_TRAIL', start: ago(12) },
    28: { level: 'Solvane' },
    29: { level: 'Complete', supplementalLevelId: 2 },
    30: { level: 'Essentials' },
    31: { level: 'Lifestyle' },
    32: { status: 'TRAIL_EXPIRED', start: ago(16), end: ago(2) },
    33: { status: 'PAYMENT_FAILED', end: ago(4) },
    34: { status: 'CANCELLED', end: ago(3) },
    39: { broughtBy: DANIEL.id },
    40: { broughtBy: VICTOR.id, start: '2023-03-08' },
    41: { broughtBy: YUKI.id, start: '2023-05-21' },
  };
}

/**
 * Every seventh subscription starts in 2023, before the rules for the coaches' pay changed. Two in three athletes with
 * a coach were brought to the service by that coach.
 */
function usualSubscription({ id, coachId, profile }: Athlete, today: Day): Subscription {
  return {
    athleteId: id,
    product: profile.memberSource === 'RUNQOR' ? 'RunQor' : 'Korvid',
    level: coachId ? 'Premium' : 'Complete',
    status: 'ACTIVE',
    start: id % 7 === 0 ? addDays('2023-02-01', id % 200) : addDays(today, -200 - ((id * 37) % 500)),
    broughtBy: id % 3 ? coachId : undefined,
  };
}

export function seedSubscriptions({ store, today }: Context): void {
  for (const athlete of store.all(athletes)) {
    const day = today(athlete.id);
    if (!athlete.thresholds) {
      startTrial(store, athlete.id, day);
      continue;
    }
    const place = FURTHER_ATHLETES.findIndex(({ id }) => id === athlete.id);
    const subscription = { ...usualSubscription(athlete, day), ...exceptionsOn(day)[place] };
    const way = subscription.broughtBy ? 'referral' : 'directory';
    store.put(subscriptions, {
      ...subscription,
      coached: athlete.coachId ? { way, since: subscription.start } : undefined,
    });
  }
}
