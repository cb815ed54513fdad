import { inject, Service } from '@angular/core';
import { firstValueFrom, type Observable } from 'rxjs';
import type { ConversationId, ConversationParticipant } from '../../conversation.records';
import { ConversationService } from '../../conversation.service';

/** Where a thread's messages go. Sending fills in the steps that have worked, so a second try goes on from there. */
export interface Destination {
  conversationId?: ConversationId | null;
  otherParticipantId?: number;
  sessionId?: number | string | null;
  /** The coach's notification that a conversation started here has yet to be attached to. */
  unattachedNotificationId?: number | null;
}

const NOT_CREATED = 'Failed to create a conversation. Please, try again or contact support';
const NOT_ATTACHED = 'Something went wrong. Please try again later or contact support';
const NOT_SENT = 'Message not sent. Please, try again or contact support';

function step<Answer>(request: Observable<Answer>, failureText: string): Promise<Answer> {
  return firstValueFrom(request).catch((cause: unknown) => Promise.reject(new Error(failureText, { cause })));
}

/** The requests of one send. They run to their end even when the thread has gone: no message is half sent. */
@Service()
export class MessageSender {
  private readonly conversations = inject(ConversationService);

  /** Fails with an error whose message is for the user. */
  async send(message: string, author: ConversationParticipant, to: Destination, onCreated: (id: number) => void) {
    if (!to.conversationId) {
      const { id } = await step(this.create(author, to), NOT_CREATED);
      to.conversationId = id;
      onCreated(id);
    }

    const { conversationId, unattachedNotificationId: notificationId } = to;
    if (notificationId) {
      await step(
        this.conversations.attachConversationToCoachNotification(conversationId, notificationId),
        NOT_ATTACHED,
      );
      to.unattachedNotificationId = null;
    }

    const request = { conversationId, ...author, message, messageCreatedDate: Date.now() };
    await step(this.conversations.addMessage(conversationId, request), NOT_SENT);
  }

  private create(author: ConversationParticipant, { sessionId, otherParticipantId }: Destination) {
    const participantType = author.participantType === 'COACH' ? 'MEMBER' : 'COACH';
    return this.conversations.createConversation({
      referenceId: sessionId ? Number(sessionId) : undefined,
      conversationReferenceType: sessionId ? 'SESSION' : 'NONE',
      participants: [author, { participantId: otherParticipantId!, participantType }],
      ...author,
    });
  }
}
