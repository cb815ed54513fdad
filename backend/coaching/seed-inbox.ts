import { addDays } from '#core/time/days';
import { FURTHER_ATHLETES } from '../account/further-people.ts';
import { athleteOf } from '../account/members.ts';
import { DANIEL } from '../account/people.ts';
import type { Context } from '../kit/context.ts';
import { openConversation } from '../notifications/conversations.ts';
import { sessionsBetween } from '../schedule/sessions.ts';
import { type CoachNews, inboxOf, notifyCoach } from './coach-notifications.ts';
import { announceRacesOf } from './race-news.ts';
import { at, DAY, endOf, MINUTE } from './seed-clock.ts';
import { addMessage, announceChanges } from './session-news.ts';

const FIRST_PAGE = 50;

/** News about accounts, by index in `FURTHER_ATHLETES`. It matches the seed's subscriptions. */
const ACCOUNT_NEWS: [place: number, daysAgo: number, CoachNews['notificationType'], title: string][] = [
  [26, 9, 'ATHLETE_ASSIGNED', 'Is now your athlete'],
  [2, 4.3, 'SUBSCRIPTION_UPGRADE', 'Upgraded to Premium Plus'],
  [30, 3.6, 'SUBSCRIPTION_DOWNGRADE', 'Changed to Essentials'],
  [34, 3, 'SUBSCRIPTION_CANCELLED', 'Cancelled the subscription'],
];

/** Adds the notifications about the further athletes, so that Daniel's inbox has more than one page. */
export function fillInbox(context: Context): void {
  const { store, today } = context;
  const now = context.now().getTime();
  const latestNamed = Math.max(now - DAY, ...inboxOf(store, DANIEL.id).map(({ created }) => Date.parse(created)));

  for (const [place, daysAgo, notificationType, notificationTitle] of ACCOUNT_NEWS) {
    notifyCoach(at(context, now - daysAgo * DAY), FURTHER_ATHLETES[place]!.id, { notificationType, notificationTitle });
  }
  const participantId = FURTHER_ATHLETES[0]!.id;
  addMessage(
    at(context, now - 1.6 * DAY),
    openConversation(store, participantId, DANIEL.id),
    { participantId, participantType: 'MEMBER' },
    '<p>Could we talk about the second half of the season this week?</p>',
  );

  // The inbox shows the oldest rows first. To keep the rows of the named athletes, such as Marta, on its first page,
  // rows that no longer fit there are dated later than theirs.
  let room = FIRST_PAGE - inboxOf(store, DANIEL.id).filter((row) => row.notificationStatus === 'UNREAD').length;
  const coached = FURTHER_ATHLETES.filter(({ id }) => athleteOf(store, id).coachId === DANIEL.id);
  coached.forEach(({ id }, index) => {
    const late = latestNamed + (Math.max(0, now - MINUTE - latestNamed) * (index + 1)) / coached.length;
    const completed = sessionsBetween(store, id, addDays(today(id), -3), today(id)).filter(
      ({ completion }) => completion,
    );
    for (const session of completed.slice(-2)) {
      const arrival = room-- > 0 ? Math.min(endOf(store, session), late) : late;
      announceChanges(at(context, arrival), { ...session, completion: undefined }, session);
    }
    announceRacesOf(at(context, late), id);
  });
}
