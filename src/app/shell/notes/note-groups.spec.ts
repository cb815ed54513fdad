import type { MemberNotification, NotificationStatus } from '#gamification/notification.records';
import { categorizeNotifications, type NoteFilter, sessionDayOf } from './note-groups';

function note(notificationId: number, dateCreated: string, notificationStatus: NotificationStatus): MemberNotification {
  return {
    notificationId,
    dateCreated,
    notificationStatus,
    notificationType: 'SESSION_COACH_NOTE',
    notificationData: {},
  };
}

const NOTES = [
  note(1, '2026-01-01T00:05:00', 'UNREAD'),
  note(2, '2025-12-31T23:55:00', 'READ'),
  note(3, '2025-12-30T23:55:00', 'UNREAD'),
  note(4, '2025-01-01T08:00:00', 'READ'),
];

it.each<[NoteFilter, number | null, string[]]>([
  ['All', null, ['today 1', 'yesterday 2', 'older 3,4']],
  ['Read', null, ['yesterday 2', 'older 4']],
  ['Unread', null, ['today 1', 'older 3']],
  ['Unread', 2, ['today 1', 'yesterday 2', 'older 3']],
])('groups the notes for "%s" with %s open', (filter, openId, expected) => {
  const groups = categorizeNotifications(NOTES, filter, '2026-01-01', openId);
  expect(groups.map(({ key, notifications }) => `${key} ${notifications.map((n) => n.notificationId)}`)).toEqual(
    expected,
  );
});

it.each([
  ['2026-05-12', '2026-05-12'],
  ['2026-05-12T22:00:00-05:00', '2026-05-13'],
  [undefined, null],
])('reads the session date %s', (sessionDate, expected) => {
  expect(sessionDayOf({ ...NOTES[0]!, notificationData: { sessionDate } })).toBe(expected);
});
