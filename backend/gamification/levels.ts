import type { XpLevelCategory } from '#gamification/xp.records';

const RANKS: XpLevelCategory[] = ['COPPER', 'BRONZE', 'SILVER', 'GOLD', 'PLATINUM', 'DIAMOND', 'DOUBLE_DIAMOND'];

/** Returns the points where a level starts. Level 2 takes 100 points, each later level 50 more than the one before. */
export const xpForLevel = (level: number): number => 25 * (level - 1) * (level + 2);

export function levelOf(points: number): number {
  let level = 1;
  while (xpForLevel(level + 1) <= points) level++;
  return level;
}

export const rankOf = (level: number): XpLevelCategory => RANKS[Math.floor(level / 10)] ?? 'DOUBLE_DIAMOND';
