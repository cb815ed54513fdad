import { addDays, type Day, mondayOf } from '#core/time/days';
import { athleteOf } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import { markRead, type News, notify } from '../notifications/notifications.ts';
import { type Ledger, ledgerOf, ledgers } from './ledgers.ts';
import { BONUS_CHIME, SAMPLE_CLIP, videoOf } from './media.ts';
import type { Bonus } from './points.ts';
import { type Standing, standingOf } from './standing.ts';

export const INTRODUCTION: News = { notificationType: 'ABOUT_THALOR', notificationData: { url: SAMPLE_CLIP } };

/** Returns the bonuses from this week and last week. Older ones still give points, but aren't announced any more. */
function recentBonuses({ bonuses }: Standing, today: Day): Bonus[] {
  const lastWeek = addDays(mondayOf(today), -7);
  return bonuses.filter(({ day }) => day >= lastWeek);
}

/**
 * Returns the record of the rewards that have been announced to an athlete, with the present ones added. Rewards that
 * the athlete has lost stay in it, so that undoing and repeating a session doesn't announce them again.
 */
export function allAnnounced(today: Day, standing: Standing, before?: Ledger['announced']): Ledger['announced'] {
  const bonusKeys = recentBonuses(standing, today).map(({ key }) => key);
  return {
    level: Math.max(standing.level, before?.level ?? 1),
    bonusKeys: [...new Set([...(before?.bonusKeys ?? []), ...bonusKeys])],
    monday: mondayOf(today),
  };
}

/** Notifies an athlete of new rewards and of the week's video. Does nothing for an athlete without thresholds. */
export function announceRewards(context: Context, athleteId: number): void {
  const { store } = context;
  if (!athleteOf(store, athleteId).thresholds) return;

  const ledger = ledgerOf(store, athleteId);
  const { announced } = ledger;
  const standing = standingOf(context, athleteId);
  const today = context.today(athleteId);
  const monday = mondayOf(today);

  /** Adds a notification, and marks earlier ones of its type as read: only the latest is worth a pop-up. */
  function supersede(news: News): void {
    markRead(store, athleteId, ({ notificationType }) => notificationType === news.notificationType);
    notify(context, athleteId, news);
  }

  // The order matters, as clients show the newest first: the bonus, then the level that it helped to reach.
  if (!announced.monday) notify(context, athleteId, INTRODUCTION);
  else if (announced.monday < monday) {
    supersede({ notificationType: 'MONDAY_MOTIVATIONAL_VIDEO', notificationData: { ...videoOf(monday, monday) } });
  }
  if (standing.level > announced.level) {
    supersede({ notificationType: 'XP_LEVEL_UP', notificationData: { xpLeveledUp: standing.level } });
  }
  for (const { key, type, points } of recentBonuses(standing, today)) {
    if (announced.bonusKeys.includes(key)) continue;
    const notificationData = { bonusType: type, tavrinXpBonus: points, url: points ? BONUS_CHIME : undefined };
    notify(context, athleteId, { notificationType: 'TAVRIN_XP_BONUS', notificationData });
  }
  store.put(ledgers, { ...ledger, announced: allAnnounced(today, standing, announced) });
}
