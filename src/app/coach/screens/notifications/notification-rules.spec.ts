import type { CoachNotification } from '#coaching/coach-notification.records';
import { buildEmail, dateTextOf, notificationOf } from './notification-rules';

const row = (fields: Partial<CoachNotification>) =>
  ({ notificationType: 'SESSION_COMPLETED', ...fields }) as CoachNotification;

it.each<[Partial<CoachNotification>, string]>([
  [{ notificationDateTime: '2026-05-13 07:05 am' }, 'Today @ 07:05 am'],
  [{ notificationDateTime: '2026-01-05 11:30 PM' }, 'Monday, Jan 5 @ 11:30 PM'],
  [{ notificationType: 'SESSION_UPCOMING_RACE', notificationActivityDetails: 'In six weeks' }, 'In six weeks'],
])('dates %j as "%s"', (fields, text) => {
  expect(dateTextOf(row(fields), '2026-05-13')).toBe(text);
});

it('lets neither name nor address add to a mail link', () => {
  expect(buildEmail(row({ memberEmail: 'a?bcc=x@example.com', memberName: 'A & B' }))).toBe(
    'mailto:a%3Fbcc%3Dx@example.com?subject=SESSION_COMPLETED&body=Hey%2C%20A%20%26%20B!',
  );
});

it('names an athlete without a name by the address', () => {
  const nameless = row({ memberName: null!, memberEmail: 'sam@example.com' });
  expect(notificationOf(nameless).memberName).toBe('sam@example.com');
});
