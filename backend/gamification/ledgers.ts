import type { Day } from '#core/time/days';
import type { FeaturePerkType } from '#gamification/perk.records';
import type { Store, Table } from '../kit/store.ts';

/** What can't be calculated from an athlete's sessions. */
export interface Ledger {
  athleteId: number;
  /** The points from before the stored sessions. */
  carried: { attained: number; max: number };
  /** What has been announced, up to the week of `monday`, which is missing until the introduction has been sent. */
  announced: { level: number; bonusKeys: string[]; monday?: Day };
  /** The perks that a coach has unlocked for the athlete. They use up none of the athlete's unlocks. */
  givenByCoach?: FeaturePerkType[];
}

export const ledgers: Table<Ledger> = { name: 'xp-ledgers', id: (ledger) => ledger.athleteId };

export function ledgerOf(store: Store, athleteId: number): Ledger {
  const fresh = {
    athleteId,
    carried: { attained: 0, max: 0 },
    announced: { level: 1, bonusKeys: [] },
  };
  return store.get(ledgers, athleteId) ?? fresh;
}
