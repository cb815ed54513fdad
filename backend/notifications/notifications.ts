import type { MemberNotification, MemberNotificationType } from '#gamification/notification.records';
import type { Context } from '../kit/context.ts';
import type { Store, Table, View } from '../kit/store.ts';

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

/** Adds a notification for an athlete. It is unread and has the present time, unless `news` says otherwise. */
export function notify(context: Context, memberId: number, news: News): StoredNotification {
  return context.store.put(notifications, {
    notificationId: context.store.nextId(notifications.name),
    notificationStatus: 'UNREAD',
    dateCreated: context.now().toISOString(),
    ...news,
    memberId,
  });
}

/**
 * An athlete's unread notifications, and the latest of each type. Only the list of the coach's notes needs older ones.
 */
const current: View<StoredNotification, StoredNotification[]> = {
  table: notifications,
  make(rows) {
    const latest = new Map(rows.map((row) => [row.notificationType, row]));
    return rows.filter((row) => isUnread(row) || latest.get(row.notificationType) === row);
  },
};

const isUnread = ({ notificationStatus }: StoredNotification) => notificationStatus === 'UNREAD';

export const currentOf = (store: Store, memberId: number): StoredNotification[] => store.view(current, memberId);

export const unreadOf = (store: Store, memberId: number): StoredNotification[] =>
  currentOf(store, memberId).filter(isUnread);

export function markRead(store: Store, memberId: number, which: (notification: MemberNotification) => boolean): void {
  for (const notification of unreadOf(store, memberId).filter(which)) {
    store.put(notifications, { ...notification, notificationStatus: 'READ' });
  }
}
