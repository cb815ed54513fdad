import type { Id } from '#core/ids';

export type CoachNotificationCategory = 'SESSION' | 'SUBSCRIPTION' | 'ATHLETE_PREFERENCE' | 'CONVERSATION';
export type CoachNotificationFilter = 'ALL' | 'READ' | 'UNREAD' | 'FLAGGED';
export type NotificationDisplayOrder = 'NEWEST_FIRST' | 'OLDEST_FIRST';

export type CoachNotificationType =
  | 'ATHLETE_ASSIGNED'
  | 'SUBSCRIPTION_UPGRADE'
  | 'SUBSCRIPTION_DOWNGRADE'
  | 'SUBSCRIPTION_CANCELLED'
  | 'ATHLETE_PREFERENCE_CHANGED'
  | 'SESSION_UPCOMING_RACE'
  | 'SESSION_COMPLETED'
  | 'SESSION_NOTE_ADDED'
  | 'SESSION_MESSAGE_ADDED'
  | 'CONVERSATION_MESSAGE_ADDED';

export interface CoachNotification {
  notificationId: number;
  notificationType: CoachNotificationType;
  notificationCategory: CoachNotificationCategory;
  notificationStatus: 'UNREAD' | 'READ';
  notificationFlagged: boolean;
  notificationTitle: string;
  /** The id of the session that the notification is about. */
  notificationTypeUniqueId?: number;
  /** When the notification was created, in the coach's time zone, such as "2026-05-13 07:05 am". */
  notificationDateTime: string;
  notificationActivityDetails?: string;
  memberId: number;
  memberName: string;
  memberEmail: string;
  /** The path of the athlete's picture, relative to the back end's base URL. */
  memberProfileImageUrl?: string;
  notificationsToggledOn: boolean;
  conversationId?: Id | null;
}

export interface CoachNotificationPage {
  result: CoachNotification[];
  /** The number of matching notifications on all pages. */
  totalElements: number;
}
