import { athleteOf, athletes, renewCalendarKey } from '../account/members.ts';
import { subscriptionOf, subscriptions, type WayToCoach } from '../account/subscriptions.ts';
import { refuse } from '../kit/answers.ts';
import { type Caller, requireInPerson } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { conversations } from '../notifications/conversations.ts';
import { revokeActingTokens } from '../sign-in/tokens.ts';
import { coachNotifications, inboxOf, notifyCoach } from './coach-notifications.ts';
import { listedCoach, presentationOf } from './directory.ts';

/**
 * Whether the athlete may choose a coach. An athlete who has chosen one in the directory may not choose another. A
 * referring coach can be replaced, since the athlete may have named the wrong one, or signed up through another coach's
 * link.
 */
export const mayChooseCoach = (store: Store, athleteId: number): boolean =>
  athleteOf(store, athleteId).coachId === undefined || subscriptionOf(store, athleteId).coached?.way !== 'directory';

/**
 * Assigns the coach whom the athlete chose, or who referred the athlete. Changes the subscription to "Premium", which
 * includes a coach.
 */
export function giveCoach(context: Context, caller: Caller, coachId: number, way: WayToCoach): void {
  const { store, today } = context;
  requireInPerson(caller, 'choose a coach');
  listedCoach(store, coachId);
  const athlete = athleteOf(store, caller.id);
  if (athlete.coachId === coachId) return;
  if (!presentationOf(store, coachId).active) refuse('This coach takes no athletes at present.', 409);
  if (!mayChooseCoach(store, caller.id)) refuse('You have a coach already.', 409);

  store.put(athletes, { ...athlete, coachId });
  if (athlete.coachId !== undefined) replaceCoach(store, athlete.id, athlete.coachId, coachId);
  const subscription = subscriptionOf(store, athlete.id);
  const { level, broughtBy, coached, former = [] } = subscription;
  const earlier = [...former, { level, broughtBy, coached, coachId: athlete.coachId, until: today(athlete.id) }];
  // `broughtBy` is the coach who brought the athlete to the service:
  // - the new coach, if that coach has referred the athlete, now or earlier;
  // - nobody, if the new coach replaces a referring coach, whose referral was then a mistake;
  // - otherwise the same as before.
  const isKnown = way !== 'directory' || earlier.some((each) => each.broughtBy === coachId);
  store.put(subscriptions, {
    ...subscription,
    level: 'Premium',
    broughtBy: isKnown ? coachId : coached?.way === 'referral' ? undefined : broughtBy,
    coached: { way, since: today(athlete.id) },
    former: earlier,
  });
  notifyCoach(context, athlete.id, { notificationType: 'ATHLETE_ASSIGNED', notificationTitle: 'Is now your athlete' });
}

/** Ends the former coach's access to the athlete, and adds the new coach to the athlete's conversations. */
function replaceCoach(store: Store, athleteId: number, formerId: number, coachId: number): void {
  revokeActingTokens(store, athleteId);
  renewCalendarKey(store, athleteId);
  for (const { memberId, notificationId } of inboxOf(store, formerId)) {
    if (memberId === athleteId) store.remove(coachNotifications, notificationId);
  }
  for (const conversation of store.ownedBy(conversations, athleteId)) {
    store.put(conversations, { ...conversation, coachIds: [...new Set([...conversation.coachIds, coachId])] });
  }
}
