import { sameId } from '#core/ids';
import { type Day, dayOf } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import type {
  ConversationId,
  ConversationMessage,
  ConversationParticipant,
  ConversationParticipantType,
} from './conversation.records';
import { lettersOf } from './letters';

export const isSameConversation = (one?: ConversationId | null, other?: ConversationId | null): boolean =>
  String(one ?? '') === String(other ?? '');

export interface ConversationSubject {
  otherParticipantId?: number;
  sessionId?: number | string | null;
  conversationId?: ConversationId | null;
  /** The coach's notification about the athlete. Identifies a conversation that has neither a session nor an id yet. */
  notificationId?: number | null;
}

/** Returns the key under which `Drafts` keeps an unfinished message. */
export function subjectOf({ otherParticipantId, sessionId, conversationId, notificationId }: ConversationSubject) {
  const conversation = conversationId ? `conversation ${conversationId}` : `notification ${notificationId}`;
  return `${otherParticipantId} ${sessionId ? `session ${sessionId}` : conversation}`;
}

/** Returns how many messages by `author` have the same text as `html`. */
export function countOf(html: string, author: ConversationParticipantType, messages: ConversationMessage[]): number {
  const text = lettersOf(html);
  return messages.filter(({ participantType, message }) => participantType === author && lettersOf(message) === text)
    .length;
}

export function isUnreadBy(message: ConversationMessage, participantId: number | undefined): boolean {
  return (
    message.conversationMessageStateResponses?.some(
      (entry) => sameId(entry.conversationParticipantId, participantId) && entry.conversationMessageState === 'ACTIVE',
    ) ?? false
  );
}

export interface Bubble {
  id: number;
  /** The date above the message, such as "Today, May 13". Only the first message of a day has one. */
  dayText?: string;
  html: string;
  isOwn: boolean;
  signature: string;
}

/** Converts messages for display in a thread. Dates, times and authors are in English, whatever the language. */
export function bubblesOf(
  messages: ConversationMessage[],
  reader: Partial<ConversationParticipant>,
  today: Day,
): Bubble[] {
  const days = messages.map(({ messageCreatedDate }) => dayOf(new Date(Number(messageCreatedDate))));
  return messages.map((message, index) => {
    const { participantId, participantType, messageCreatedDate } = message;
    const fullName = message.participantFullName ?? '';
    const isOwn = sameId(participantId, reader.participantId) && participantType === reader.participantType;
    const [name] = fullName.split(' ');
    const author = participantType === 'COACH' ? `Coach ${name}` : fullName;
    const time = formatDate(Number(messageCreatedDate), 'h:mm a');
    const dayForm = days[index] === today ? '[Today], MMM D' : 'ddd, MMM D';
    return {
      id: message.conversationMessageId,
      dayText: days[index] === days[index - 1] ? undefined : formatDate(days[index], dayForm),
      html: message.message,
      isOwn,
      signature: isOwn ? time : `${author} ${time}`.trim(),
    };
  });
}
