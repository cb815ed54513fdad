import { HttpErrorResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { catchError, firstValueFrom, map, type Observable, of, switchMap } from 'rxjs';
import type {
  AddConversationMessageRequest,
  ConversationId,
  ConversationParticipant,
} from '../../conversation.records';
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
    await step(this.deliver(conversationId, request), NOT_SENT);
  }

  /** An empty or a lost answer says nothing either way: the conversation shows whether the message is there. */
  private deliver(conversationId: ConversationId, request: AddConversationMessageRequest): Observable<unknown> {
    const lookForIt = this.conversations.getConversation(conversationId).pipe(
      map((messages) => {
        const latest = messages.findLast(({ participantType }) => participantType === request.participantType);
        if (latest?.message !== request.message) throw new Error('The message is not in the conversation');
      }),
    );
    return this.conversations.addMessage(conversationId, request).pipe(
      catchError((failure: unknown) => {
        if (failure instanceof HttpErrorResponse && failure.status === 0) return of(null);
        throw failure;
      }),
      switchMap((answer) => (answer == null ? lookForIt : of(answer))),
    );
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
