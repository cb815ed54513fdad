import { dayOf, today } from '../core/time/days';
import { formatDate } from '../core/time/format-date';
import type { ConversationId, ConversationMessage, ConversationParticipant } from './conversation.records';

export const isSameConversation = (one?: ConversationId | null, other?: ConversationId | null): boolean =>
  String(one ?? '') === String(other ?? '');

export function isUnreadBy(message: ConversationMessage, participantId: number | undefined): boolean {
  return message.conversationMessageStateResponses.some(
    (entry) => entry.conversationParticipantId === participantId && entry.conversationMessageState === 'ACTIVE',
  );
}

export interface Bubble {
  id: number;
  /** Set on the first message of each day. */
  dayText?: string;
  html: string;
  isOwn: boolean;
  signature: string;
}

/** Days and authors are written in English, whatever the language. */
export function bubblesOf(messages: ConversationMessage[], reader: Partial<ConversationParticipant>): Bubble[] {
  const days = messages.map(({ messageCreatedDate }) => dayOf(new Date(messageCreatedDate)));
  return messages.map((message, index) => {
    const { participantId, participantType, participantFullName, messageCreatedDate } = message;
    const isOwn = participantId === reader.participantId && participantType === reader.participantType;
    const author = participantType === 'COACH' ? `Coach ${participantFullName.split(' ')[0]}` : participantFullName;
    const time = formatDate(messageCreatedDate, 'h:mm a');
    const dayPattern = days[index] === today() ? '[Today], MMM D' : 'ddd, MMM D';
    return {
      id: message.conversationMessageId,
      dayText: days[index] === days[index - 1] ? undefined : formatDate(messageCreatedDate, dayPattern),
      html: message.message,
      isOwn,
      signature: isOwn ? time : `${author} ${time}`,
    };
  });
}
