import { inject, Service } from '@angular/core';
import { firstValueFrom, map, type Observable, of } from 'rxjs';
import { OnceOnly } from '#core/http/once-only';
import { sameId } from '#core/ids';
import { WeeklyService } from '#schedule/weekly.service';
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
  private readonly weekly = inject(WeeklyService);
  private readonly creating = new OnceOnly();
  private readonly adding = new OnceOnly();

  /** Fails with an error whose message is for the user. */
  async send(
    message: string,
    author: ConversationParticipant,
    to: Destination,
    onCreated: (id: ConversationId) => void,
  ) {
    if (!to.conversationId) {
      const { id } = await step(this.create(author, to), NOT_CREATED);
      to.conversationId = id;
      onCreated(id);
    }

    const { conversationId, unattachedNotificationId: notificationId } = to;
    if (notificationId) {
      // Only once: a refused one must not keep the coach from writing.
      to.unattachedNotificationId = null;
      await step(
        this.conversations.attachConversationToCoachNotification(conversationId, notificationId),
        NOT_ATTACHED,
      );
    }

    const request = { conversationId, ...author, message, messageCreatedDate: Date.now() };
    await step(this.deliver(conversationId, request), NOT_SENT);
  }

  private deliver(conversationId: ConversationId, request: AddConversationMessageRequest): Observable<unknown> {
    const lookForIt = () =>
      this.conversations.getConversation(conversationId).pipe(
        map((messages) => {
          const latest = messages.findLast(({ participantType }) => participantType === request.participantType);
          return latest && plainTextOf(latest.message) === plainTextOf(request.message) ? null : undefined;
        }),
      );
    return this.adding.send<unknown>(this.conversations.addMessage(conversationId, request), lookForIt);
  }

  private create(author: ConversationParticipant, { sessionId, otherParticipantId }: Destination) {
    const participantType = author.participantType === 'COACH' ? 'MEMBER' : 'COACH';
    const request = this.conversations.createConversation({
      referenceId: sessionId ? Number(sessionId) : undefined,
      conversationReferenceType: sessionId ? 'SESSION' : 'NONE',
      participants: [author, { participantId: otherParticipantId!, participantType }],
      ...author,
    });
    // A session names its conversation.
    const lookForIt = () =>
      sessionId
        ? this.weekly.getSession(sessionId).pipe(
            map(({ sessions }) => sessions.find((session) => sameId(session.sessionId, sessionId))?.conversationId),
            map((id) => (id ? { id } : undefined)),
          )
        : of(undefined);
    return this.creating.send(request, lookForIt);
  }
}

/** The service may store the markup cleaned, so only the words and the spaces between them count. */
function plainTextOf(markup: string): string {
  const { body } = new DOMParser().parseFromString(markup.replaceAll('<', ' <'), 'text/html');
  return body.textContent.replace(/\s+/g, ' ').trim();
}
