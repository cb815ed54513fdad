import type { MemberNotification, MemberNotificationType } from '#gamification/notification.records';
import type { Context } from '../kit/context.ts';
import type { Store, Table } from '../kit/store.ts';

export interface StoredNotification extends MemberNotification {
  memberId: number;
}

export const notifications: Table<StoredNotification> = {
  name: 'member-notifications',
  id: (notification) => notification.notificationId,
  owner: (notification) => notification.memberId,
  order: (notification) => notification.dateCreated,
};

export const FROM_COACH: readonly MemberNotificationType[] = ['SESSION_COACH_NOTE', 'CONVERSATION_MESSAGE_ADDED'];

export type News = Pick<MemberNotification, 'notificationType' | 'notificationData'> &
  Partial<Omit<MemberNotification, 'notificationId'>>;

/** Leaves a notification for an athlete: unread and of this moment, unless `news` says otherwise. */
export function notify(context: Context, memberId: number, news: News): StoredNotification {
  return context.store.put(notifications, {
    notificationId: context.store.nextId(notifications.name),
    notificationStatus: 'UNREAD',
    dateCreated: context.now().toISOString(),
    ...news,
    memberId,
  });
}

export function unreadOf(store: Store, memberId: number): StoredNotification[] {
  return store.ownedBy(notifications, memberId).filter(({ notificationStatus }) => notificationStatus === 'UNREAD');
}

export function markRead(store: Store, memberId: number, which: (notification: MemberNotification) => boolean): void {
  for (const notification of unreadOf(store, memberId).filter(which)) {
    store.put(notifications, { ...notification, notificationStatus: 'READ' });
  }
}
