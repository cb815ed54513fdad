import type { Day } from '#core/time/days';
import type { FeaturePerkType } from '#gamification/perk.records';
import type { Store, Table } from '../kit/store.ts';

/** The part of an athlete's points and perks that can't be calculated from the stored sessions. */
export interface Ledger {
  athleteId: number;
  /** The points from before the first stored session. */
  carried: { attained: number; max: number };
  /**
   * The rewards that were announced to the athlete, and the Monday of the week in which they were last checked. Without
   * `monday`, the introduction hasn't been sent yet.
   */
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
