import type { ConversationMessage, ConversationParticipant } from '#coaching/conversation.records';
import { coachesAthlete, fullNameOf } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Store, Table, View } from '../kit/store.ts';
import { markRead } from './notifications.ts';
import type { Caller } from '../kit/caller.ts';

export interface Message extends ConversationParticipant {
  conversationMessageId: number;
  message: string;
  messageCreatedDate: number;
  unreadBy: number[];
}

export interface Conversation {
  id: number;
  athleteId: number;
  /** The athlete's coaches since the conversation began, and any other coach who has written a message. */
  coachIds: number[];
  sessionId?: number;
  messages: Message[];
}

export const conversations: Table<Conversation> = {
  name: 'conversations',
  id: ({ id }) => id,
  owner: ({ athleteId }) => athleteId,
  order: ({ sessionId }) => String(sessionId ?? ''),
};

export const conversationAbout = (store: Store, athleteId: number, sessionId: number): Conversation | undefined =>
  store.between(conversations, athleteId, String(sessionId), String(sessionId))[0];

/**
 * The id of the conversation about each session. Kept in memory, since the coach's inbox looks up thousands of them.
 */
const idsBySession: View<Conversation, Map<number | undefined, number>> = {
  table: conversations,
  make: (rows) => new Map(rows.toReversed().map(({ sessionId, id }) => [sessionId, id])),
};

export const conversationIdAbout = (store: Store, athleteId: number, sessionId: number): number | undefined =>
  store.view(idsBySession, athleteId).get(sessionId);

/** Starts a conversation, or returns the session's existing one, which the other side may have started meanwhile. */
export function openConversation(store: Store, athleteId: number, coachId: number, sessionId?: number): Conversation {
  const existing = sessionId === undefined ? undefined : conversationAbout(store, athleteId, sessionId);
  if (existing) return existing;
  const id = store.nextId(conversations.name);
  return store.put(conversations, { id, athleteId, coachIds: [coachId], sessionId, messages: [] });
}

export const mayReachAthlete = (store: Store, caller: Caller, athleteId: number): boolean =>
  caller.kind === 'coach' ? coachesAthlete(store, caller.id, athleteId) : caller.id === athleteId;

export function conversationFor(store: Store, caller: Caller, id: number): Conversation {
  const conversation = store.get(conversations, id);
  const allowed = conversation && mayReachAthlete(store, caller, conversation.athleteId);
  return allowed ? conversation : refuse('This conversation does not exist.', 404);
}

export function messagesOnWire(store: Store, { athleteId, coachIds, messages }: Conversation): ConversationMessage[] {
  return messages.map(({ unreadBy, ...message }) => ({
    ...message,
    participantFullName: fullNameOf(store, message.participantId),
    conversationMessageStateResponses: [athleteId, ...coachIds].map((conversationParticipantId) => ({
      conversationParticipantId,
      conversationMessageState: unreadBy.includes(conversationParticipantId) ? 'ACTIVE' : 'ARCHIVED',
    })),
  }));
}

/**
 * Marks the given messages as read. Once the athlete has no unread messages left in the conversation, also marks the
 * notifications about it as read.
 */
export function markMessagesRead(store: Store, conversation: Conversation, readerId: number, messageIds: number[]) {
  const messages = conversation.messages.map((message) =>
    messageIds.includes(message.conversationMessageId)
      ? { ...message, unreadBy: message.unreadBy.filter((id) => id !== readerId) }
      : message,
  );
  if (readerId === conversation.athleteId && !messages.some(({ unreadBy }) => unreadBy.includes(readerId))) {
    markRead(store, readerId, ({ conversationId }) => conversationId === conversation.id);
  }
  return store.put(conversations, { ...conversation, messages });
}
