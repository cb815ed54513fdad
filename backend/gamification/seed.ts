import { toDate } from '#core/time/days';
import { FURTHER_ATHLETES } from '../account/further-people.ts';
import { JONAS, LUCIA, MARTA, type Person, PRIYA, SAM, TOM } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import { notify } from '../notifications/notifications.ts';
import { allAnnounced, INTRODUCTION } from './announcements.ts';
import { ledgerOf, ledgers } from './ledgers.ts';
import { xpForLevel } from './levels.ts';
import { standingOf } from './standing.ts';

const USUAL_EXECUTION = 0.7;

/**
 * Marks the rewards of the seed's athletes as announced, so that they cause no pop-ups. The main athletes also get
 * points from earlier seasons, with which they have just reached a level. Only Sam is one session short of the next.
 */
export function seedLedgers(context: Context): void {
  /** Raises an athlete to `leastLevel` or higher, by adding points carried over from earlier seasons. */
  function place({ id }: Person, leastLevel: number, pointsBeyond = 20): void {
    const earned = standingOf(context, id);
    const attained = xpForLevel(Math.max(leastLevel, earned.level + 2)) + pointsBeyond - earned.attained;
    const carried = { attained, max: Math.round(attained / USUAL_EXECUTION) };
    const ledger = context.store.put(ledgers, { ...ledgerOf(context.store, id), carried });
    context.store.put(ledgers, { ...ledger, announced: allAnnounced(context.today(id), standingOf(context, id)) });
  }

  place(MARTA, 22);
  place(TOM, 31);
  place(LUCIA, 17);
  place(JONAS, 25);
  place(PRIYA, 11);
  place(SAM, 15, -1);
  for (const { id } of FURTHER_ATHLETES) {
    const announced = allAnnounced(context.today(id), standingOf(context, id));
    context.store.put(ledgers, { ...ledgerOf(context.store, id), announced });
  }
  notify(context, SAM.id, { ...INTRODUCTION, dateCreated: toDate(context.today(SAM.id)).toISOString() });
}
