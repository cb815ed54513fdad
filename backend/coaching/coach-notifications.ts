import type {
  CoachNotification,
  CoachNotificationCategory,
  CoachNotificationType,
} from '#coaching/coach-notification.records';
import { clockOf } from '../account/clock.ts';
import { accountOf, athleteOf, fullNameOf } from '../account/members.ts';
import { photoPathOf } from '../account/photos.ts';
import { refuse } from '../kit/answers.ts';
import type { Caller } from '../kit/caller.ts';
import type { Context } from '../kit/context.ts';
import { timeOfDay } from '../kit/clock.ts';
import type { Store, Table, View } from '../kit/store.ts';
import { coachOf, interestsIn } from './coaches.ts';
import { conversationIdAbout } from '../notifications/conversations.ts';

export interface StoredCoachNotification extends CoachNews {
  notificationId: number;
  coachId: number;
  memberId: number;
  created: string;
  notificationStatus: 'UNREAD' | 'READ';
  notificationFlagged: boolean;
}

export type CoachNews = Pick<
  CoachNotification,
  | 'notificationType'
  | 'notificationTitle'
  | 'notificationTypeUniqueId'
  | 'notificationActivityDetails'
  | 'conversationId'
>;

export const coachNotifications: Table<StoredCoachNotification> = {
  name: 'coach-notifications',
  id: ({ notificationId }) => notificationId,
  owner: ({ coachId }) => coachId,
  order: ({ created }) => created,
};

const CATEGORIES: Record<CoachNotificationType, CoachNotificationCategory> = {
  ATHLETE_ASSIGNED: 'SUBSCRIPTION',
  SUBSCRIPTION_UPGRADE: 'SUBSCRIPTION',
  SUBSCRIPTION_DOWNGRADE: 'SUBSCRIPTION',
  SUBSCRIPTION_CANCELLED: 'SUBSCRIPTION',
  ATHLETE_PREFERENCE_CHANGED: 'ATHLETE_PREFERENCE',
  SESSION_UPCOMING_RACE: 'SESSION',
  SESSION_COMPLETED: 'SESSION',
  SESSION_NOTE_ADDED: 'SESSION',
  SESSION_MESSAGE_ADDED: 'SESSION',
  CONVERSATION_MESSAGE_ADDED: 'CONVERSATION',
};
const COMMUNICATION: CoachNotificationType[] = [
  'SESSION_NOTE_ADDED',
  'SESSION_MESSAGE_ADDED',
  'CONVERSATION_MESSAGE_ADDED',
];

/**
 * Notifies the athlete's coach, if there is one who wants such news. The title says what the athlete did. If an acting
 * coach did it, the title names that coach, since several coaches may read the notification.
 */
export function notifyCoach({ store, now }: Context, memberId: number, news: CoachNews, author?: Caller) {
  const { coachId } = athleteOf(store, memberId);
  const interest = COMMUNICATION.includes(news.notificationType) ? 'communication' : 'activity';
  if (coachId === undefined || !interestsIn(store, memberId)[interest]) return undefined;
  return store.put(coachNotifications, {
    ...news,
    ...(author?.actingCoachId && { notificationTitle: `${fullNameOf(store, author.actingCoachId)} ${lowered(news)}` }),
    notificationId: store.nextId(coachNotifications.name),
    coachId,
    memberId,
    created: now().toISOString(),
    notificationStatus: 'UNREAD',
    notificationFlagged: false,
  });
}

const lowered = ({ notificationTitle: [first, ...rest] }: CoachNews) => first!.toLowerCase() + rest.join('');

interface Inbox {
  /** The coach's notifications by id, oldest first. */
  rows: Map<number, StoredCoachNotification>;
  latest: string;
}

/** Kept in memory: a coach may get a thousand notifications a week, and opens the list all day long. */
const inboxes: View<StoredCoachNotification, Inbox> = {
  table: coachNotifications,
  make: (rows) => ({
    rows: new Map(rows.map((row) => [row.notificationId, row])),
    latest: rows.at(-1)?.created ?? '',
  }),
  follow(inbox, row) {
    const isNew = !inbox.rows.has(row.notificationId);
    if (isNew && row.created < inbox.latest) return false;
    inbox.rows.set(row.notificationId, row);
    if (isNew) inbox.latest = row.created;
    return true;
  },
};

/** A secondary coach shares the inbox of the primary coach. */
const viewOf = (store: Store, coachId: number) =>
  store.view(inboxes, coachOf(store, coachId).primaryCoachId ?? coachId);

/** Returns the coach's notifications, oldest first. */
export const inboxOf = (store: Store, coachId: number): StoredCoachNotification[] => [
  ...viewOf(store, coachId).rows.values(),
];

export const notificationIn = (store: Store, coachId: number, id: number): StoredCoachNotification =>
  viewOf(store, coachId).rows.get(id) ?? refuse('This notification does not exist.', 404);

/** Returns a function that writes a moment as the date and time at the coach's address. */
export function coachesClock(store: Store, coachId: number): (moment: string) => string {
  const clockAt = clockOf(store, coachId);
  return (text) => {
    const { day, minute } = clockAt(Date.parse(text));
    return `${day} ${timeOfDay(minute).replace(/[AP]M/, ' $&').toLowerCase()}`;
  };
}

/**
 * Returns the id of the conversation that the notification names or, if it names none, of the one about its session.
 */
export const conversationIdOf = (
  store: Store,
  { conversationId, memberId, notificationTypeUniqueId }: StoredCoachNotification,
) => conversationId ?? (notificationTypeUniqueId && conversationIdAbout(store, memberId, notificationTypeUniqueId));

export const categoryOf = ({ notificationType }: CoachNews): CoachNotificationCategory => CATEGORIES[notificationType];

/** Returns the athlete's name or, if there is none, the e-mail address. */
export const nameForCoach = (store: Store, memberId: number): string =>
  fullNameOf(store, memberId).trim() || accountOf(store, memberId).email;

export function coachNotificationOnWire(
  store: Store,
  stored: StoredCoachNotification,
  clock: (moment: string) => string,
): CoachNotification {
  const { coachId, created, ...notification } = stored;
  const { memberId } = notification;
  return {
    ...notification,
    conversationId: conversationIdOf(store, stored),
    notificationCategory: categoryOf(stored),
    notificationDateTime: clock(created),
    memberName: nameForCoach(store, memberId),
    memberEmail: accountOf(store, memberId).email,
    memberProfileImageUrl: photoPathOf(store, memberId),
    notificationsToggledOn: interestsIn(store, memberId).activity,
  };
}
