import type { CoachNotification } from '#coaching/coach-notification.records';
import type { ConversationSubject } from '#coaching/conversation-rules';
import { isTrue } from '#core/flag';
import { sameId } from '#core/ids';
import { mailLinkTo } from '#core/text';
import type { Day } from '#core/time/days';
import { formatDate } from '#core/time/format-date';

export const isAboutSession = ({ notificationCategory, notificationType }: CoachNotification): boolean =>
  notificationCategory === 'SESSION' && notificationType !== 'SESSION_UPCOMING_RACE';

/** Returns what identifies the conversation about a notification, even if the conversation doesn't exist yet. */
export const conversationOf = (row: CoachNotification): ConversationSubject => ({
  otherParticipantId: row.memberId,
  sessionId: isAboutSession(row) ? row.notificationTypeUniqueId : null,
  conversationId: row.conversationId,
  notificationId: row.notificationId,
});

/** Converts a notification from the back end. If the athlete has no name, `memberName` becomes the e-mail address. */
export const notificationOf = (row: CoachNotification): CoachNotification => ({
  ...row,
  memberName: row.memberName || row.memberEmail || '',
  memberEmail: row.memberEmail || '',
  notificationFlagged: isTrue(row.notificationFlagged),
  notificationsToggledOn: isTrue(row.notificationsToggledOn),
});

/** Returns the new `rows`. If a displayed row must stay but isn't among them, inserts it at its former place. */
export function withRowsThatStay(
  rows: CoachNotification[],
  shown: CoachNotification[],
  stays: (row: CoachNotification) => boolean,
): CoachNotification[] {
  const placeIn = (some: CoachNotification[], { notificationId }: CoachNotification) =>
    some.findIndex((row) => sameId(row.notificationId, notificationId));
  return shown.reduceRight((all, row, place) => {
    if (!stays(row) || placeIn(all, row) >= 0) return all;
    const next = shown.slice(place + 1).find((other) => placeIn(all, other) >= 0);
    return all.toSpliced(next ? placeIn(all, next) : all.length, 0, row);
  }, rows);
}

/** Returns a notification's date, such as "Today @ 07:05 am". For an upcoming race, returns its details instead. */
export function dateTextOf(notification: CoachNotification, today: Day): string {
  if (notification.notificationType === 'SESSION_UPCOMING_RACE') return notification.notificationActivityDetails ?? '';
  if (!notification.notificationDateTime) return '';
  const [day, ...time] = notification.notificationDateTime.split(' ');
  return `${day === today ? 'Today' : formatDate(day, 'dddd, MMM D')} @ ${time.join(' ')}`;
}

export function buildEmail({ memberEmail, memberName, notificationType }: CoachNotification): string {
  return `${mailLinkTo(memberEmail)}?subject=${encodeURIComponent(notificationType)}&body=${encodeURIComponent(`Hey, ${memberName}!`)}`;
}
