import type { Day } from '#core/time/days';
import type { FeaturePerkType } from '#gamification/perk.records';
import type { Store, Table } from '../kit/store.ts';

/** What cannot be worked out from an athlete's sessions. */
export interface Ledger {
  athleteId: number;
  /** From the time before the stored sessions. */
  carried: { attained: number; max: number };
  /** What the athlete has been told of. `monday` is missing until the welcome. */
  announced: { level: number; bonusKeys: string[]; monday?: Day };
  /** The perks that a coach has unlocked for the athlete. They cost no unlock. */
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
