import type { ConversationParticipant } from '#coaching/conversation.records';
import { athleteOf, fullNameOf } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { FROM_COACH, notifications, notify, type StoredNotification } from '../notifications/notifications.ts';
import { type Session, sessions } from '../schedule/sessions.ts';
import type { Caller } from '../kit/caller.ts';
import { notifyCoach } from './coach-notifications.ts';
import { type Conversation, conversations } from '../notifications/conversations.ts';

const fromCoach = (store: Store, coachId: number, session?: Session) => ({
  coachFullName: fullNameOf(store, coachId),
  sessionDate: session?.day,
  sessionTitle: session?.title,
});

/** Notifies the athlete of the coach's new note, and the coach of the athlete's new note or a completed session. */
export function announceChanges(context: Context, before: Session | undefined, after: Session, author?: Caller) {
  const { id, athleteId, title, coachNote, athleteNote, completion } = after;
  const coachId =
    (author?.kind === 'coach' ? author.id : author?.actingCoachId) ?? athleteOf(context.store, athleteId).coachId;
  if (coachId === undefined) return;

  if (coachNote && coachNote !== before?.coachNote) {
    const notificationData = { ...fromCoach(context.store, coachId, after), note: coachNote };
    notify(context, athleteId, { notificationType: 'SESSION_COACH_NOTE', referenceId: id, notificationData });
  }
  if (completion && !before?.completion) {
    // An acting coach has only recorded the session. It was the athlete who completed it.
    const notificationTitle = author?.actingCoachId ? `Marked ${title} as completed` : `Completed ${title}`;
    const news = { notificationType: 'SESSION_COMPLETED', notificationTitle, notificationTypeUniqueId: id } as const;
    notifyCoach(context, athleteId, news, author);
  }
  if (athleteNote && athleteNote !== before?.athleteNote) {
    const notificationTitle = `Left a note on ${title}`;
    const news = { notificationType: 'SESSION_NOTE_ADDED', notificationTitle, notificationTypeUniqueId: id } as const;
    notifyCoach(context, athleteId, news, author);
  }
}

/**
 * Updates the session's date and title in notifications from a coach, if the session has since been moved to another
 * day.
 */
export function followMovedSessions(store: Store, notes: StoredNotification[]): void {
  for (const notification of notes) {
    const { notificationType, referenceId, notificationData } = notification;
    const session = FROM_COACH.includes(notificationType) && referenceId && store.get(sessions, Number(referenceId));
    if (!session || session.day === notificationData?.sessionDate) continue;
    const present = { sessionDate: session.day, sessionTitle: session.title };
    store.put(notifications, { ...notification, notificationData: { ...notificationData, ...present } });
  }
}

/**
 * The most characters in a conversation: about two hundred pages. Limited because a conversation is one record, which
 * is read whenever its session is.
 */
const MOST_LETTERS = 500_000;
/**
 * The most messages in a conversation. Needed for very short messages, whose other fields take more space than their
 * text.
 */
const MOST_MESSAGES = 2000;

/** Adds a message, which is unread for everybody but its author, and notifies the other side. */
export function addMessage(
  context: Context,
  conversation: Conversation,
  author: ConversationParticipant,
  message: string,
) {
  const { store } = context;
  const { id: conversationId, athleteId, sessionId, messages } = conversation;
  const letters = messages.reduce((total, earlier) => total + earlier.message.length, message.length);
  const isFull = letters > MOST_LETTERS || messages.length >= MOST_MESSAGES;
  if (isFull) refuse('This conversation is full. Please go on in that of another session.');

  const byCoach = author.participantType === 'COACH';
  const coachIds = byCoach ? [...new Set([...conversation.coachIds, author.participantId])] : conversation.coachIds;
  const added = {
    conversationMessageId: store.nextId('conversation-messages'),
    ...author,
    message,
    // Uses the server's clock, since a device's wrong clock could put an answer before its question.
    messageCreatedDate: context.now().getTime(),
    unreadBy: [athleteId, ...coachIds].filter((id) => id !== author.participantId),
  };

  const session = sessionId === undefined ? undefined : store.get(sessions, sessionId);
  if (byCoach) {
    notify(context, athleteId, {
      notificationType: 'CONVERSATION_MESSAGE_ADDED',
      referenceId: session?.id,
      conversationId,
      notificationData: { ...fromCoach(store, author.participantId, session), message },
    });
  } else {
    notifyCoach(context, athleteId, {
      notificationType: session ? 'SESSION_MESSAGE_ADDED' : 'CONVERSATION_MESSAGE_ADDED',
      notificationTitle: session ? `Commented on ${session.title}` : 'Sent a message',
      notificationTypeUniqueId: session?.id,
      conversationId,
    });
  }
  return store.put(conversations, { ...conversation, coachIds, messages: [...messages, added] });
}
