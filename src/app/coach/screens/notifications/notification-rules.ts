import type { CoachNotification } from '#coaching/coach-notification.records';
import { isTrue } from '#core/flag';
import { sameId } from '#core/ids';
import { mailLinkTo } from '#core/text';
import type { Day } from '#core/time/days';
import { formatDate } from '#core/time/format-date';

export const isAboutSession = ({ notificationCategory, notificationType }: CoachNotification): boolean =>
  notificationCategory === 'SESSION' && notificationType !== 'SESSION_UPCOMING_RACE';

/** An athlete without a name goes by the e-mail address. */
export const notificationOf = (row: CoachNotification): CoachNotification => ({
  ...row,
  memberName: row.memberName || row.memberEmail || '',
  memberEmail: row.memberEmail || '',
  notificationFlagged: isTrue(row.notificationFlagged),
  notificationsToggledOn: isTrue(row.notificationsToggledOn),
});

/** The open row stays where it was on show, also when it has left the list. */
export function withOpenOne(
  rows: CoachNotification[],
  shown: CoachNotification[],
  open: CoachNotification | undefined,
): CoachNotification[] {
  const placeIn = (some: CoachNotification[], { notificationId }: CoachNotification) =>
    some.findIndex((row) => sameId(row.notificationId, notificationId));
  const former = open ? placeIn(shown, open) : -1;
  if (former < 0 || placeIn(rows, open!) >= 0) return rows;
  const next = shown.slice(former).find((row) => placeIn(rows, row) >= 0);
  return rows.toSpliced(next ? placeIn(rows, next) : rows.length, 0, shown[former]!);
}

/** "Today @ 07:05 am". A race shows its own details instead. */
export function dateTextOf(notification: CoachNotification, today: Day): string {
  if (notification.notificationType === 'SESSION_UPCOMING_RACE') return notification.notificationActivityDetails ?? '';
  if (!notification.notificationDateTime) return '';
  const [day, ...time] = notification.notificationDateTime.split(' ');
  return `${day === today ? 'Today' : formatDate(day, 'dddd, MMM D')} @ ${time.join(' ')}`;
}

export function buildEmail({ memberEmail, memberName, notificationType }: CoachNotification): string {
  return `${mailLinkTo(memberEmail)}?subject=${encodeURIComponent(notificationType)}&body=${encodeURIComponent(`Hey, ${memberName}!`)}`;
}
