import { inject, Service } from '@angular/core';
import { defaultIfEmpty, firstValueFrom, map, type Observable, of, tap } from 'rxjs';
import { cameFromBackEnd } from '#core/http/failures';
import { OnceOnly } from '#core/http/once-only';
import { sameId } from '#core/ids';
import type { Sending } from '#core/session/drafts';
import { WeeklyService } from '#schedule/weekly.service';
import { type ConversationSubject, countOf, subjectOf } from '../../conversation-rules';
import type {
  AddConversationMessageRequest,
  ConversationId,
  ConversationParticipant,
} from '../../conversation.records';
import { ConversationService } from '../../conversation.service';

/** Where a thread's messages go. `send` adds the id of a new conversation, so that a retry doesn't create another. */
export interface Destination extends ConversationSubject {
  /** Whether the coach's notification isn't linked to a conversation yet. The first `send` links it and resets this. */
  isUnattached?: boolean;
}

/** Thrown if it is unknown whether the message was stored. */
export class UnconfirmedError extends Error {}

const NOT_CREATED = 'Failed to create a conversation. Please, try again or contact support';
const NOT_ATTACHED = 'Something went wrong. Please try again later or contact support';
const NOT_SENT = 'Message not sent. Please, try again or contact support';

const placeOf = (place: ConversationSubject, { participantId }: ConversationParticipant) =>
  `${participantId} ${subjectOf({ ...place, conversationId: null })}`;

function step<Answer>(request: Observable<Answer>, failureText: string): Promise<Answer> {
  return firstValueFrom(request).catch((cause: unknown) => Promise.reject(new Error(failureText, { cause })));
}

/** Sends messages. If the thread is closed meanwhile, the remaining requests for a message are still sent. */
@Service()
export class MessageSender {
  private readonly conversations = inject(ConversationService);
  private readonly weekly = inject(WeeklyService);
  private readonly once = inject(OnceOnly);

  /**
   * The ids of the conversations that were begun here. The keys consist of author and subject. The displayed sessions
   * and notifications don't contain these ids until they are reloaded.
   */
  private readonly begun = new Map<string, ConversationId>();

  /**
   * The conversations that must still be linked to a coach's notification, because the request for that got no answer.
   * The next `send` repeats the request. They are kept here because the `Destination` is replaced when the coach
   * selects another notification in between.
   */
  private readonly unattached = new Set<string>();

  begunAt(place: ConversationSubject, author: ConversationParticipant): ConversationId | undefined {
    return this.begun.get(placeOf(place, author));
  }

  /**
   * Sends a message, and creates its conversation if there is none. Returns false if the author is asked whether to
   * send the message again and declines. The `message` of an error can be shown to the author.
   */
  async send(
    message: Sending,
    author: ConversationParticipant,
    to: Destination,
    onCreated: (id: ConversationId) => void,
  ): Promise<boolean> {
    if (!to.conversationId) {
      const id = this.begunAt(to, author) ?? (await step(this.create(author, to), NOT_CREATED)).id;
      this.begun.set(placeOf(to, author), id);
      to.conversationId = id;
      onCreated(id);
    }

    const { conversationId, notificationId } = to;
    const attachment = `${notificationId} ${conversationId}`;
    if (to.isUnattached) this.unattached.add(attachment);
    to.isUnattached = false;
    if (this.unattached.has(attachment)) {
      const request = this.conversations.attachConversationToCoachNotification(conversationId, notificationId!);
      const forget = () => this.unattached.delete(attachment);
      // If the back end refuses to link the conversation, don't try again: otherwise, no message could ever be sent.
      await step(
        request.pipe(tap({ next: forget, error: (cause) => cameFromBackEnd(cause) && forget() })),
        NOT_ATTACHED,
      );
    }

    const request = { conversationId, ...author, message: message.text, messageCreatedDate: Date.now() };
    const sending = this.deliver(message, request).pipe(
      map(() => true),
      defaultIfEmpty(false),
    );
    return firstValueFrom(sending).catch((cause: unknown) => {
      const failure = cameFromBackEnd(cause) ? Error : UnconfirmedError;
      throw new failure(NOT_SENT, { cause });
    });
  }

  private deliver(message: Sending, request: AddConversationMessageRequest): Observable<unknown> {
    const { conversationId, participantType } = request;
    const { id, text, before, isRepeated } = message;
    const isThere = () =>
      this.conversations
        .getConversation(conversationId)
        .pipe(map((messages) => countOf(text, participantType, messages) > before! || undefined));
    const sending = this.conversations.addMessage(conversationId, request);
    return this.once.send<unknown>(
      [conversationId, id],
      sending,
      before === undefined ? undefined : isThere,
      isRepeated,
    );
  }

  private create(author: ConversationParticipant, { sessionId, otherParticipantId }: Destination) {
    const participantType = author.participantType === 'COACH' ? 'MEMBER' : 'COACH';
    const request = this.conversations.createConversation({
      referenceId: sessionId ? Number(sessionId) : undefined,
      conversationReferenceType: sessionId ? 'SESSION' : 'NONE',
      participants: [author, { participantId: otherParticipantId!, participantType }],
      ...author,
    });
    // If the answer is lost, find the conversation through its session, whose record contains the conversation's id.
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
