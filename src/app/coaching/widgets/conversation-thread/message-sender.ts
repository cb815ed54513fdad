import { inject, Service } from '@angular/core';
import { defaultIfEmpty, firstValueFrom, map, type Observable, of, tap } from 'rxjs';
import { cameFromBackEnd } from '#core/http/failures';
import { OnceOnly } from '#core/http/once-only';
import { sameId } from '#core/ids';
import { WeeklyService } from '#schedule/weekly.service';
import type {
  AddConversationMessageRequest,
  ConversationId,
  ConversationMessage,
  ConversationParticipant,
} from '../../conversation.records';
import { ConversationService } from '../../conversation.service';
import { plainTextOf } from '../../plain-text';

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
  private readonly once = inject(OnceOnly);

  /**
   * Fails with an error whose message is for the user. `shown` are the messages before this one, if they are known.
   * False when its author, asked whether to send it again, has thought better of it.
   */
  async send(
    message: string,
    author: ConversationParticipant,
    to: Destination,
    onCreated: (id: ConversationId) => void,
    shown?: ConversationMessage[],
  ): Promise<boolean> {
    if (!to.conversationId) {
      const { id } = await step(this.create(author, to), NOT_CREATED);
      to.conversationId = id;
      onCreated(id);
      shown = [];
    }

    const { conversationId, unattachedNotificationId: notificationId } = to;
    if (notificationId) {
      const request = this.conversations.attachConversationToCoachNotification(conversationId, notificationId);
      const forget = () => (to.unattachedNotificationId = null);
      // One that was refused must not keep the coach from writing.
      await step(
        request.pipe(tap({ next: forget, error: (cause) => cameFromBackEnd(cause) && forget() })),
        NOT_ATTACHED,
      );
    }

    const request = { conversationId, ...author, message, messageCreatedDate: Date.now() };
    const sending = this.deliver(conversationId, request, shown);
    return step(
      sending.pipe(
        map(() => true),
        defaultIfEmpty(false),
      ),
      NOT_SENT,
    );
  }

  private deliver(
    conversationId: ConversationId,
    request: AddConversationMessageRequest,
    shown: ConversationMessage[] | undefined,
  ): Observable<unknown> {
    const isIt = ({ conversationMessageId: id, participantType, message }: ConversationMessage) =>
      participantType === request.participantType &&
      plainTextOf(message) === plainTextOf(request.message) &&
      !shown!.some(({ conversationMessageId }) => sameId(conversationMessageId, id));
    const lookForIt = () =>
      this.conversations.getConversation(conversationId).pipe(map((messages) => messages.some(isIt) || undefined));
    const sending = this.conversations.addMessage(conversationId, request);
    return this.once.send<unknown>([conversationId, request.message], sending, shown && lookForIt);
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
    return this.once.send(['conversation', sessionId, otherParticipantId], request, lookForIt);
  }
}
