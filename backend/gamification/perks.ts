import type { LanguageCode } from '#core/profile/profile.records';
import type { FeaturePerkType, MemberFeaturePerkList, MemberFeaturePerkStatus } from '#gamification/perk.records';
import { grantPerks, unlockedPerksOf } from '../account/perks.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { type Perk, PERKS } from './perk-catalogue.ts';
import { standingOf } from './standing.ts';

const LEVELS_PER_UNLOCK = 3;

const idOf = (type: FeaturePerkType) => PERKS.findIndex((perk) => perk.type === type) + 1;

function statusOf(perk: Perk, level: number, unlocked: FeaturePerkType[]): MemberFeaturePerkStatus {
  if (unlocked.includes(perk.type)) return 'UNLOCKED';
  if (perk.comingSoon) return 'UNAVAILABLE';
  if (level < (perk.fromLevel ?? 1)) return 'LOCKED_BY_LEVEL';
  return perk.requires && !unlocked.includes(perk.requires) ? 'LOCKED_BY_OTHER_PERK' : 'LOCKED';
}

export function perksOf(context: Context, athleteId: number, language: LanguageCode = 'en'): MemberFeaturePerkList {
  const { level } = standingOf(context, athleteId);
  const unlockedPerks = unlockedPerksOf(context.store, athleteId);
  return {
    // A level can be lost by undoing a session; what was unlocked stays.
    featurePerkUnlocksAvailable: Math.max(0, Math.floor(level / LEVELS_PER_UNLOCK) - unlockedPerks.length),
    memberFeaturePerks: PERKS.map((perk) => {
      const [title, subtitle, description] = perk.texts[language];
      return {
        id: idOf(perk.type),
        featurePerkType: perk.type,
        memberFeaturePerkStatus: statusOf(perk, level, unlockedPerks),
        requiredMemberFeaturePerkId: perk.requires && idOf(perk.requires),
        title,
        subtitle,
        description,
      };
    }),
  };
}

export function perkIn({ memberFeaturePerks }: MemberFeaturePerkList, type: string) {
  return (
    memberFeaturePerks.find(({ featurePerkType }) => featurePerkType === type) ??
    refuse('This perk does not exist.', 404)
  );
}

export function unlockPerk(context: Context, athleteId: number, type: string): void {
  const perks = perksOf(context, athleteId);
  const { featurePerkType, memberFeaturePerkStatus } = perkIn(perks, type);
  if (memberFeaturePerkStatus !== 'LOCKED') refuse('This perk cannot be unlocked now.');
  if (!perks.featurePerkUnlocksAvailable) refuse('You have no unlock available.');
  grantPerks(context.store, athleteId, featurePerkType);
}
