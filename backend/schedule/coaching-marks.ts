import type { Store } from '../kit/store.ts';
import { conversationAbout } from '../notifications/conversations.ts';
import { FROM_COACH, unreadOf } from '../notifications/notifications.ts';
import type { Session } from './sessions.ts';

/** Returns a session's fields about its coach: the conversation, unread messages and notifications. */
export function coachingMarksOf(store: Store, { id, athleteId }: Session) {
  const conversation = conversationAbout(store, athleteId, id);
  return {
    conversationId: conversation?.id,
    hasUnreadConversationMessages: !!conversation?.messages.some(({ unreadBy }) => unreadBy.includes(athleteId)),
    sessionHasNotification: unreadOf(store, athleteId).some(
      ({ notificationType, referenceId }) => referenceId === id && FROM_COACH.includes(notificationType),
    ),
  };
}
