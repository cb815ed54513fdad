import type { LanguageCode } from '#core/profile/profile.records';
import { COACH_UNLOCKABLE } from '#gamification/perk-rules';
import type { FeaturePerkType, MemberFeaturePerkList, MemberFeaturePerkStatus } from '#gamification/perk.records';
import { accountOf } from '../account/members.ts';
import { grantPerks, unlockedPerksOf } from '../account/perks.ts';
import { refuse } from '../kit/answers.ts';
import { type Caller, requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { ledgerOf, ledgers } from './ledgers.ts';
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
  const spent = unlockedPerks.length - (ledgerOf(context.store, athleteId).givenByCoach?.length ?? 0);
  return {
    // At least 0: undoing a session can lower the level, but unlocked perks stay unlocked.
    featurePerkUnlocksAvailable: Math.max(0, Math.floor(level / LEVELS_PER_UNLOCK) - spent),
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

export function unlockPerk(context: Context, caller: Caller, type: string): void {
  const { store } = context;
  const perks = perksOf(context, caller.id);
  const perk = perkIn(perks, type);
  const { featurePerkType } = perk;
  if (!COACH_UNLOCKABLE.includes(featurePerkType)) requireInPerson(caller, 'unlock this perk');
  if (perk.memberFeaturePerkStatus !== 'LOCKED') refuse('This perk cannot be unlocked now.');

  if (caller.actingCoachId !== undefined) {
    const ledger = ledgerOf(store, caller.id);
    store.put(ledgers, { ...ledger, givenByCoach: [...(ledger.givenByCoach ?? []), featurePerkType] });
  } else if (!perks.featurePerkUnlocksAvailable) refuse('You have no unlock available.');

  grantPerks(store, caller.id, featurePerkType);
  if (featurePerkType.startsWith('KORVID_GEAR')) sendGearMail(context, caller.id, perk.title);
}

function sendGearMail({ store, sendMail }: Context, athleteId: number, gear: string): void {
  sendMail({
    to: accountOf(store, athleteId).email,
    subject: `Your ${gear} is waiting`,
    text: `You have unlocked the ${gear}. To pick it up, open the Korvid Store and sign in with this email address.`,
  });
}
