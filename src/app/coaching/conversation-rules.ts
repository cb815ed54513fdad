import { sameId } from '#core/ids';
import type { TranslationService } from '#core/language/translation.service';
import { dayOf, today } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import type { ConversationId, ConversationMessage, ConversationParticipant } from './conversation.records';

export const isSameConversation = (one?: ConversationId | null, other?: ConversationId | null): boolean =>
  String(one ?? '') === String(other ?? '');

export function isUnreadBy(message: ConversationMessage, participantId: number | undefined): boolean {
  return (
    message.conversationMessageStateResponses?.some(
      (entry) => sameId(entry.conversationParticipantId, participantId) && entry.conversationMessageState === 'ACTIVE',
    ) ?? false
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

export function bubblesOf(
  messages: ConversationMessage[],
  reader: Partial<ConversationParticipant>,
  texts: TranslationService,
): Bubble[] {
  const write = (moment: number, form: 'today' | 'day' | 'time') =>
    formatDate(Number(moment), texts.instant(`conversation.format.${form}`), texts.language());
  const days = messages.map(({ messageCreatedDate }) => dayOf(new Date(Number(messageCreatedDate))));
  return messages.map((message, index) => {
    const { participantId, participantType, messageCreatedDate } = message;
    const fullName = message.participantFullName ?? '';
    const isOwn = sameId(participantId, reader.participantId) && participantType === reader.participantType;
    const [name] = fullName.split(' ');
    const author = participantType === 'COACH' ? texts.instant('conversation.byCoach', { name }) : fullName;
    const time = write(messageCreatedDate, 'time');
    const dayForm = days[index] === today() ? 'today' : 'day';
    return {
      id: message.conversationMessageId,
      dayText: days[index] === days[index - 1] ? undefined : write(messageCreatedDate, dayForm),
      html: message.message,
      isOwn,
      signature: isOwn ? time : `${author} ${time}`.trim(),
    };
  });
}
