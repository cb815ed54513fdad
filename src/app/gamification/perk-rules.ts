import { sameId } from '#core/ids';
import type { MemberFeaturePerk } from './perk.records.ts';

/** Whether the member can spend an unlock on this perk now. */
export function isUnlockable(perk: MemberFeaturePerk, perks: readonly MemberFeaturePerk[]): boolean {
  if (perk.memberFeaturePerkStatus !== 'LOCKED_BY_OTHER_PERK') return perk.memberFeaturePerkStatus === 'LOCKED';
  return perks.find(({ id }) => sameId(id, perk.requiredMemberFeaturePerkId))?.memberFeaturePerkStatus === 'UNLOCKED';
}

export function getPerkSrc(perkType: string): string {
  const picture = perkType.includes('KORVID_STORE_DISCOUNT')
    ? 'KORVID_STORE_DISCOUNT'
    : perkType.replace('DOUBLE_', '');
  return `assets/img/svg/${picture}.svg`;
}
