import type { FeaturePerkType } from '#gamification/perk.records';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';

/** The perks that athletes have unlocked. Stored here, not with the points, so that every area can check them. */
const unlockedPerks: Table<{ athleteId: number; types: FeaturePerkType[] }> = {
  name: 'unlocked-perks',
  id: ({ athleteId }) => athleteId,
};

export const unlockedPerksOf = (store: Store, athleteId: number): FeaturePerkType[] =>
  store.get(unlockedPerks, athleteId)?.types ?? [];

export const isPerkUnlocked = (store: Store, athleteId: number, type: FeaturePerkType): boolean =>
  unlockedPerksOf(store, athleteId).includes(type);

export function requirePerk(store: Store, athleteId: number, type: FeaturePerkType): void {
  if (!isPerkUnlocked(store, athleteId, type)) refuse('Please unlock this perk first.', 403);
}

/** Unlocks perks. The caller must check whether the athlete has earned them. */
export function grantPerks(store: Store, athleteId: number, ...types: FeaturePerkType[]): void {
  store.put(unlockedPerks, { athleteId, types: [...new Set([...unlockedPerksOf(store, athleteId), ...types])] });
}
