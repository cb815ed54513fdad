import { addDays, type Day, dayOf, readDay } from '#core/time/days';
import type { MemberNotification } from '#gamification/notification.records';

export const NOTE_FILTERS = ['All', 'Unread', 'Read'] as const;
export type NoteFilter = (typeof NOTE_FILTERS)[number];

const GROUP_KEYS = ['today', 'yesterday', 'older'] as const;

export interface NoteGroup {
  key: (typeof GROUP_KEYS)[number];
  notifications: MemberNotification[];
}

/**
 * Returns the day of the session that a note is about. If the note has a date with a time and a time zone, this is the
 * day in UTC.
 */
export function sessionDayOf({ notificationData: { sessionDate = '' } }: MemberNotification): Day | null {
  return readDay(/T.*(Z|[+-]\d\d:?\d\d)$/.test(sessionDate) ? new Date(sessionDate).toJSON() : sessionDate);
}

/**
 * Groups the notifications by the day on which they were created, in the device's time zone, and omits empty groups.
 * The open notification stays among the unread ones, although opening it has marked it as read.
 */
export function categorizeNotifications(
  all: MemberNotification[],
  filter: NoteFilter,
  today: Day,
  openId: number | null = null,
): NoteGroup[] {
  const shown = all.filter(
    (note) => filter === 'All' || note.notificationStatus === filter.toUpperCase() || note.notificationId === openId,
  );
  const keyOf = ({ dateCreated }: MemberNotification) => {
    const day = dayOf(new Date(dateCreated));
    if (day === today) return 'today';
    return day === addDays(today, -1) ? 'yesterday' : 'older';
  };
  return GROUP_KEYS.map((key) => ({ key, notifications: shown.filter((note) => keyOf(note) === key) })).filter(
    ({ notifications }) => notifications.length,
  );
}
