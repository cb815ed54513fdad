import { sameId } from '#core/ids';
import type { FeaturePerkType, MemberFeaturePerk } from './perk.records.ts';

/** The perks that a coach may unlock while acting as an athlete: the features, but neither discounts nor gear. */
export const COACH_UNLOCKABLE: readonly FeaturePerkType[] = [
  'SWIM_FORM_ANALYSIS',
  'GENOVARA',
  'ADVANCED_RACE_EXECUTION',
  'STRENGTH_SESSIONS',
  'FITNESS_STRESS_READINESS',
];

/** Returns the perk that must be unlocked before `perk`, if the list contains it. */
export function getBlockingPerk(
  perk: MemberFeaturePerk,
  perks: readonly MemberFeaturePerk[],
): MemberFeaturePerk | undefined {
  return perks.find(({ id }) => sameId(id, perk.requiredMemberFeaturePerkId));
}

/** Whether the perk can be unlocked now, provided that the member has an unlock to spend. */
export function isUnlockable(perk: MemberFeaturePerk, perks: readonly MemberFeaturePerk[]): boolean {
  if (perk.memberFeaturePerkStatus !== 'LOCKED_BY_OTHER_PERK') return perk.memberFeaturePerkStatus === 'LOCKED';
  return getBlockingPerk(perk, perks)?.memberFeaturePerkStatus === 'UNLOCKED';
}

/**
 * Returns what to show beside a perk: that it is unlocked or locked, a button to unlock it, or nothing. An acting coach
 * gets the button only for the perks in `COACH_UNLOCKABLE`.
 */
export function controlOf(
  perk: MemberFeaturePerk,
  blockedByPerk: MemberFeaturePerk | undefined,
  isCoachAccess: boolean,
): 'unlocked' | 'unlock' | 'locked' | undefined {
  switch (perk.memberFeaturePerkStatus) {
    case 'UNLOCKED':
      return 'unlocked';
    case 'LOCKED_BY_LEVEL':
      return isCoachAccess ? undefined : 'locked';
    case 'LOCKED':
    case 'LOCKED_BY_OTHER_PERK': {
      const isAllowed = !isCoachAccess || COACH_UNLOCKABLE.includes(perk.featurePerkType);
      return isAllowed && isUnlockable(perk, blockedByPerk ? [blockedByPerk] : []) ? 'unlock' : 'locked';
    }
    default:
      return undefined;
  }
}

export function getPerkSrc(perkType: string): string {
  const picture = perkType.includes('KORVID_STORE_DISCOUNT')
    ? 'KORVID_STORE_DISCOUNT'
    : perkType.replace('DOUBLE_', '');
  return `assets/img/svg/${picture}.svg`;
}
