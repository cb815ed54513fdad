import type { Store } from '../kit/store.ts';
import { conversationAbout } from '../notifications/conversations.ts';
import { FROM_COACH, unreadOf } from '../notifications/notifications.ts';
import type { Session } from './sessions.ts';

/**
 * Returns the id of the conversation about a session, and whether the athlete has unread messages in it or unread
 * notifications from the coach about the session.
 */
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
