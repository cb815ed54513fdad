import { addDays, type Day, dayOf, readDay } from '#core/time/days';
import type { MemberNotification } from '#gamification/notification.records';

export const NOTE_FILTERS = ['All', 'Unread', 'Read'] as const;
export type NoteFilter = (typeof NOTE_FILTERS)[number];

const GROUP_KEYS = ['today', 'yesterday', 'older'] as const;

export interface NoteGroup {
  key: (typeof GROUP_KEYS)[number];
  notifications: MemberNotification[];
}

/** A session's date may come as a moment; its day is then the one in UTC. */
export function sessionDayOf({ notificationData: { sessionDate = '' } }: MemberNotification): Day | null {
  return readDay(/T.*(Z|[+-]\d\d:?\d\d)$/.test(sessionDate) ? new Date(sessionDate).toJSON() : sessionDate);
}

/**
 * The groups that hold something, by the day on this device on which a notification was created.
 * The open one stays listed although opening it has made it read.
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
