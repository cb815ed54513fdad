import { inject, Service } from '@angular/core';
import { map, type Observable, Subject, tap } from 'rxjs';
import { ApiService, listOrEmpty, type RequestOptions } from '#core/http/api.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import type {
  AddConversationMessageRequest,
  ConversationId,
  ConversationMessage,
  ConversationMessageState,
  ConversationParticipantType,
  CreateConversationRequest,
} from './conversation.records';

const CONVERSATIONS = '/athletesvcs/conversation';

/** Reads and sends the messages between a coach and an athlete. The answers have no envelope. */
@Service()
export class ConversationService {
  private readonly api = inject(ApiService);
  private readonly session = inject(LocalstorageService);
  private readonly reads = new Subject<ConversationId>();
  private readonly attachments = new Subject<{ notificationId: number; conversationId: ConversationId }>();

  /** Emits a conversation's id whenever one of its messages has been marked as read, on any screen. */
  readonly messageRead = this.reads.asObservable();

  /** Emits when a conversation is being linked to a coach's notification. */
  readonly attached = this.attachments.asObservable();

  /** Returns the messages, the oldest first. */
  getConversation(conversationId: ConversationId): Observable<ConversationMessage[]> {
    return this.api
      .request<ConversationMessage[]>(
        'GET',
        `${CONVERSATIONS}/${conversationId}/conversation-messages`,
        null,
        this.options(),
      )
      .pipe(
        listOrEmpty(),
        map((messages) =>
          messages.map((message) => ({
            ...message,
            message: message.message ?? '',
            messageCreatedDate: Number(message.messageCreatedDate),
          })),
        ),
      );
  }

  createConversation(request: CreateConversationRequest): Observable<{ id: ConversationId }> {
    return this.api.request<{ id?: ConversationId } | null>('POST', CONVERSATIONS, request, this.options()).pipe(
      map((answer) => {
        if (!answer?.id) throw new Error('The answer names no conversation');
        return { id: answer.id };
      }),
    );
  }

  addMessage(conversationId: ConversationId, request: AddConversationMessageRequest): Observable<void> {
    return this.post(`${CONVERSATIONS}/${conversationId}/conversation-message`, request);
  }

  updateMessageStatus(
    conversationId: ConversationId,
    conversationMessageId: number,
    participantId: number,
    participantType: ConversationParticipantType,
    messageState: ConversationMessageState,
  ): Observable<unknown> {
    const path = `${CONVERSATIONS}/${conversationId}/conversation-message/${conversationMessageId}`;
    return this.post(path, {}, { messageState, participantId, participantType }).pipe(
      tap(() => this.reads.next(conversationId)),
    );
  }

  attachConversationToCoachNotification(conversationId: ConversationId, notificationId: number): Observable<unknown> {
    this.attachments.next({ notificationId, conversationId });
    return this.post(`/athletesvcs/coach/coach-notifications/${notificationId}/conversation/${conversationId}`, {});
  }

  private post(path: string, body: unknown, query?: RequestOptions['query']): Observable<void> {
    return this.api.send('POST', path, body, { ...this.options(), query });
  }

  /**
   * Returns the options that sign a request. In the portal, requests are signed for the coach alone, even while the
   * coach acts as an athlete to show a session beside the conversation.
   */
  private options(): RequestOptions {
    const token = this.session.isCoachLogin() && this.session.getCoachAccessToken();
    return { signedFor: token ? { token } : 'member' };
  }
}
