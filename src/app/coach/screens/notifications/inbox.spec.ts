import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import type { CoachNotification, CoachNotificationFilter } from '#coaching/coach-notification.records';
import { CoachNotificationsService } from '#coaching/coach-notifications.service';
import { subjectOf } from '#coaching/conversation-rules';
import { Drafts } from '#core/session/drafts';
import { setUp } from '#core/testing';
import { Inbox } from './inbox';
import { conversationOf } from './notification-rules';

/** Creates an inbox whose service has `count` unread notifications, numbered from the oldest. */
function inboxOf(count: number) {
  let list = Array.from(
    { length: count },
    (_, index) => ({ notificationId: index + 1, notificationStatus: 'UNREAD' }) as CoachNotification,
  );
  let isDown = false;
  const service = {
    halfAnswered: [] as CoachNotification[],
    getCoachNotifications(status: CoachNotificationFilter, _: string, pageNo: number, size: number, ...more: string[]) {
      const rows = list.filter(({ notificationStatus }) => status === 'ALL' || notificationStatus === status);
      if (more[1] === 'NEWEST_FIRST') rows.reverse();
      if (isDown) return throwError(() => new Error('Down'));
      return of({ result: rows.slice(pageNo * size, (pageNo + 1) * size), totalElements: rows.length });
    },
  };
  setUp(Inbox, { provide: CoachNotificationsService, useValue: service });
  const inbox = TestBed.inject(Inbox);
  const shown = () => inbox.coachNotifications()!.map(({ notificationId }) => notificationId);
  const readElsewhere = (ids: number[]) =>
    (list = list.map((row) => (ids.includes(row.notificationId) ? { ...row, notificationStatus: 'READ' } : row)));
  return {
    inbox,
    shown,
    readElsewhere,
    read(places: number) {
      const rows = inbox.coachNotifications()!.slice(0, places);
      readElsewhere(rows.map(({ notificationId }) => notificationId));
      for (const row of rows) inbox.markAsRead(row);
    },
    add(added: number) {
      const last = list.length;
      for (let id = last + 1; id <= last + added; id++)
        list.push({ ...list[0]!, notificationId: id, notificationStatus: 'UNREAD' });
    },
    breakDown: (down: boolean) => (isDown = down),
    hasNext: () => inbox.totalItems() > inbox.pageNo() * inbox.pageSize,
  };
}

type Started = ReturnType<typeof inboxOf>;

it.each<[string, (started: Started) => void]>([
  ['nothing happens', () => undefined],
  ['one row is read', ({ read }) => read(1)],
  ['most rows are read', ({ read }) => read(45)],
  ['all rows are read', ({ read }) => read(50)],
  ['others arrive', ({ add, inbox }) => inbox.pageNo() < 3 && add(7)],
  ['rows are read, and others arrive', ({ read, add, inbox }) => (read(20), inbox.pageNo() < 3 && add(60))],
])('shows every row once, page by page, where between the pages %s', (_, meanwhile) => {
  for (const order of ['OLDEST_FIRST', 'NEWEST_FIRST'] as const) {
    TestBed.resetTestingModule();
    const started = inboxOf(230);
    const { inbox, shown, hasNext } = started;
    inbox.setOrder(order);
    inbox.getNotifications(1);
    const seen = shown();
    while (hasNext()) {
      meanwhile(started);
      inbox.onPaginationChange(inbox.pageNo() + 1);
      seen.push(...shown());
    }
    expect(new Set(seen).size).toBe(seen.length);
    expect(seen.toSorted((a, b) => a - b)).toEqual(Array.from({ length: Math.max(...seen) }, (__, index) => index + 1));
    expect(seen.length).toBeGreaterThanOrEqual(230);
  }
});

it('goes on where the coach was, also when somebody else has read what came before', () => {
  const { inbox, shown, readElsewhere } = inboxOf(200);
  inbox.getNotifications(1);
  inbox.onPaginationChange(2);
  readElsewhere(Array.from({ length: 80 }, (_, index) => index + 1));
  inbox.onPaginationChange(3);
  expect(shown()[0]).toBe(101);
  inbox.onPaginationChange(2);
  expect(shown()[0]).toBe(81);
});

it('keeps the row of a half-written answer where the list is read again, until the answer is given up', () => {
  const { inbox, shown, read } = inboxOf(60);
  inbox.getNotifications();
  const about = subjectOf(conversationOf(inbox.coachNotifications()![2]!));
  read(3);
  const firstWith = (draft?: { text: string }) => {
    TestBed.inject(Drafts).write(about, draft);
    inbox.getNotifications();
    return shown()[0];
  };
  expect(firstWith({ text: 'Yes, bu' })).toBe(3);
  expect(firstWith(undefined)).toBe(4);
});

it('has a half-answered row above the unread ones on the first page, wherever the coach has been since', () => {
  const { inbox, shown, read } = inboxOf(120);
  inbox.getNotifications();
  TestBed.inject(Drafts).write(subjectOf(conversationOf(inbox.coachNotifications()![2]!)), { text: 'Yes, bu' });
  read(3);
  TestBed.tick();
  inbox.onPaginationChange(2);
  expect(shown()).not.toContain(3);
  inbox.onPaginationChange(1);
  expect(shown().slice(0, 2)).toEqual([3, 4]);
  inbox.searchText.set('Tom');
  inbox.startAgain();
  expect(shown()[0]).toBe(4);
});

it('begins another list at its first page, also where that did not come at once', () => {
  const { inbox, shown, breakDown } = inboxOf(200);
  inbox.getNotifications(1);
  inbox.onPaginationChange(2);
  breakDown(true);
  inbox.setFilter('ALL');
  inbox.startAgain();
  breakDown(false);
  inbox.onPaginationChange(inbox.pageNo() + 1);
  expect([inbox.pageNo(), shown()[0]]).toEqual([1, 200]);
  inbox.onPaginationChange(2);
  expect([inbox.pageNo(), shown()[0]]).toEqual([2, 150]);
});
