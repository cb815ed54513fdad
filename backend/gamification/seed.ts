import { toDate } from '#core/time/days';
import type { FeaturePerkType } from '#gamification/perk.records';
import { JONAS, LUCIA, MARTA, type Person, PRIYA, SAM, TOM } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import { notify } from '../notifications/notifications.ts';
import { allAnnounced, INTRODUCTION } from './announcements.ts';
import { ledgerOf, ledgers } from './ledgers.ts';
import { xpForLevel } from './levels.ts';
import { standingOf } from './standing.ts';

const USUAL_EXECUTION = 0.7;
const TRAINING_PERKS: FeaturePerkType[] = ['STRENGTH_SESSIONS', 'SWIM_FORM_ANALYSIS', 'FITNESS_STRESS_READINESS'];

/** No pop-up is pending for anybody. All have just begun a level, except Sam: his next session brings one. */
export function seedLedgers(context: Context): void {
  /** The points carried over from earlier seasons make up the difference. */
  function place({ id }: Person, leastLevel: number, unlockedPerks: FeaturePerkType[], pointsBeyond = 20): void {
    const earned = standingOf(context, id);
    const attained = xpForLevel(Math.max(leastLevel, earned.level + 2)) + pointsBeyond - earned.attained;
    const carried = { attained, max: Math.round(attained / USUAL_EXECUTION) };
    const ledger = context.store.put(ledgers, { ...ledgerOf(context.store, id), carried, unlockedPerks });
    context.store.put(ledgers, { ...ledger, announced: allAnnounced(context, standingOf(context, id)) });
  }

  place(MARTA, 22, [...TRAINING_PERKS, 'GENOVARA', 'ADVANCED_RACE_EXECUTION', 'KORVID_STORE_DISCOUNT_5']);
  place(TOM, 31, TRAINING_PERKS);
  place(LUCIA, 17, TRAINING_PERKS);
  place(JONAS, 25, TRAINING_PERKS);
  place(PRIYA, 11, ['STRENGTH_SESSIONS']);
  place(SAM, 15, TRAINING_PERKS, -1);
  notify(context, SAM.id, { ...INTRODUCTION, dateCreated: toDate(context.today()).toISOString() });
}
