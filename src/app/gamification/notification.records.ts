import type { XpBonusType } from './xp.records.ts';

export type MemberNotificationType =
  | 'XP_LEVEL_UP'
  | 'TAVRIN_XP_BONUS'
  | 'MONDAY_MOTIVATIONAL_VIDEO'
  | 'ABOUT_THALOR'
  | 'SESSION_COACH_NOTE'
  | 'CONVERSATION_MESSAGE_ADDED';

export type NotificationStatus = 'UNREAD' | 'READ';

export interface MondayMotivationVideo {
  /** Identifies the video, as there is one for each Monday. */
  mondayDate: string;
  title: string;
  url: string;
}

/** The fields depend on the notification's type. `url` is that of a video, or of a bonus's audio clip. */
export interface MemberNotificationData extends Partial<MondayMotivationVideo> {
  xpLeveledUp?: number;
  tavrinXpBonus?: number | string;
  bonusType?: XpBonusType;
  sessionDate?: string;
  sessionTitle?: string;
  coachFullName?: string;
  /** Contains markup. */
  note?: string;
  /** Contains markup. */
  message?: string;
}

export interface MemberNotification {
  notificationId: number;
  notificationType: MemberNotificationType;
  notificationStatus: NotificationStatus;
  dateCreated: string;
  /** The session that a note or a message is about. */
  referenceId?: number;
  conversationId?: number;
  notificationData: MemberNotificationData;
}
