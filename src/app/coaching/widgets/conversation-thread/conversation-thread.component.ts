import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  type ElementRef,
  ErrorHandler,
  inject,
  input,
  type OnChanges,
  output,
  signal,
  type SimpleChanges,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, firstValueFrom, type Subscription, switchMap, take } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { Drafts } from '#core/session/drafts';
import { isAlike } from '#core/edits';
import { Freshness } from '#core/http/freshness';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { NotificationsService } from '#gamification/notifications.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { RichTextEditorComponent } from '#library/rich-text/rich-text-editor.component';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import { bubblesOf, isSameConversation, isUnreadBy } from '../../conversation-rules';
import type { ConversationId, ConversationMessage, ConversationParticipantType } from '../../conversation.records';
import { ConversationService } from '../../conversation.service';
import { type Destination, MessageSender } from './message-sender';

const NOT_LOADED = "The conversation didn't load. Please, reopen a conversation";

/** The messages between a coach and an athlete. The first message creates the conversation. */
@Component({
  selector: 'app-conversation-thread',
  imports: [
    BusyButtonComponent,
    IconComponent,
    LoadErrorComponent,
    RichTextComponent,
    RichTextEditorComponent,
    TranslatePipe,
  ],
  templateUrl: './conversation-thread.component.html',
  styleUrl: './conversation-thread.component.css',
  host: { class: 'main-conversation-container' },
})
export class ConversationThreadComponent implements OnChanges {
  private readonly conversations = inject(ConversationService);
  private readonly sender = inject(MessageSender);
  private readonly drafts = inject(Drafts);
  private readonly texts = inject(TranslationService);
  private readonly athleteNotifications = inject(NotificationsService);
  private readonly notices = inject(MessagesService);
  private readonly errorHandler = inject(ErrorHandler);
  private readonly destroyRef = inject(DestroyRef);

  readonly conversationId = input<ConversationId | null>();
  readonly participantId = input<number>();
  readonly participantType = input<ConversationParticipantType>('MEMBER');
  readonly otherParticipantId = input<number>();
  readonly otherName = input<string>();
  readonly sessionId = input<number | string | null>();
  readonly notificationId = input<number | null>();
  readonly isCoachAccess = input(false);
  readonly conversationIdChange = output<ConversationId>();
  readonly isMessageSending = output<boolean>();
  readonly hasDraft = computed(() => !!this.message());

  protected readonly status = signal<'new' | 'loading' | 'loaded' | 'failed'>('new');
  /** The conversation gets its id only with the first message, so that names the draft last. */
  protected readonly subject = computed(() => {
    const notification = this.notificationId() ? `notification ${this.notificationId()}` : this.conversationId();
    return `${this.otherParticipantId()} ${this.sessionId() ? `session ${this.sessionId()}` : notification}`;
  });
  protected readonly message = computed(() => this.drafts.read(this.subject())?.text ?? '');
  protected readonly sending = new Saving();
  protected readonly isCoach = computed(() => this.participantType() === 'COACH');
  private readonly today = inject(Freshness).today;
  protected readonly bubbles = computed(() => bubblesOf(this.messages(), this.self(), this.today()));

  private readonly messages = signal<ConversationMessage[]>([]);
  private readonly self = computed(() => ({
    participantId: this.participantId()!,
    participantType: this.participantType(),
  }));
  private readonly list = viewChild<ElementRef<HTMLElement>>('list');
  /** Replaced whenever the host shows something else, which tells a send that it has been left behind. */
  private destination: Destination = {};
  private loading?: Subscription;

  constructor() {
    // Not while a message is on its way, after which they are read anyway.
    inject(Freshness)
      .renew(() => {
        const { conversationId } = this.destination;
        const isIdle = this.status() !== 'loading' && !this.sending.isWriting(this.subject());
        return conversationId && isIdle ? this.conversations.getConversation(conversationId) : undefined;
      })
      .pipe(takeUntilDestroyed())
      .subscribe((messages) => {
        this.status.set('loaded');
        if (!isAlike(messages, this.messages())) this.take(messages);
      });
    // What is asked before the messages are there waits for them.
    const arrivals = toObservable(this.messages);
    this.athleteNotifications.markConversationAsRead
      .pipe(
        switchMap((id) =>
          arrivals.pipe(
            filter(() => this.canMarkRead(id)),
            take(1),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(() => void this.markReadAsAsked());
    afterRenderEffect(() => {
      const list = this.list()?.nativeElement;
      if (list && this.isCoach() && this.bubbles().length) list.scrollTop = list.scrollHeight;
    });
  }

  ngOnChanges(changes: SimpleChanges): void {
    const held = this.destination.conversationId;
    const otherSubject = 'sessionId' in changes || 'otherParticipantId' in changes;
    const otherConversation = 'conversationId' in changes && !isSameConversation(this.conversationId(), held);
    if (!otherSubject && !otherConversation && !('notificationId' in changes)) return;

    const startsInPortal = this.isCoach() && !this.isCoachAccess() && !this.conversationId();
    this.destination = {
      conversationId: this.conversationId(),
      otherParticipantId: this.otherParticipantId(),
      sessionId: this.sessionId(),
      unattachedNotificationId: startsInPortal ? this.notificationId() : null,
    };
    this.messages.set([]);
    this.getConversation();
  }

  protected getConversation(afterSending = false): void {
    const { conversationId } = this.destination;
    this.loading?.unsubscribe();
    this.status.set(conversationId ? 'loading' : 'new');
    if (!conversationId) return;

    this.loading = this.conversations
      .getConversation(conversationId)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (messages) => {
          this.status.set('loaded');
          this.take(messages, afterSending);
        },
        error: () => {
          this.status.set('failed');
          this.notices.defaultErrorModalMessage(NOT_LOADED);
        },
      });
  }

  private take(messages: ConversationMessage[], afterSending = false): void {
    this.messages.set(messages);
    if (afterSending || this.isCoach()) void this.archiveUnread();
  }

  protected write(text: string, subject = this.subject()): void {
    this.drafts.write(subject, text ? { text } : undefined);
  }

  protected addMessage(): void {
    if (!this.message()) return;
    const name = this.otherName();
    this.sending.run(() => this.send(), {
      subject: this.subject(),
      failed: (_, cause) => this.notices.defaultErrorModalMessage((cause as Error).message),
      // For whoever has gone on to another page.
      fallback: name ? this.texts.instant('conversation.notSent', { name }) : undefined,
    });
  }

  private async send(): Promise<boolean> {
    const { destination } = this;
    const [message, subject] = [this.message(), this.subject()];
    const giveBack = () => this.write(message + (this.drafts.read(subject)?.text ?? ''), subject);
    const stillOnShow = () => destination === this.destination && !this.destroyRef.destroyed;

    this.tellSending(true);
    // What is typed from now on is the next message.
    this.write('');
    try {
      const tell = (id: ConversationId) => stillOnShow() && this.conversationIdChange.emit(id);
      const shown = this.status() === 'loaded' ? this.messages() : undefined;
      const isSent = await this.sender.send(message, this.self(), destination, tell, shown);
      if (!isSent) giveBack();
      if (stillOnShow()) this.getConversation(isSent);
      return isSent;
    } catch (failure) {
      giveBack();
      throw failure;
    } finally {
      this.tellSending(false);
    }
  }

  private tellSending(sending: boolean): void {
    if (!this.destroyRef.destroyed) this.isMessageSending.emit(sending);
  }

  private canMarkRead(id: ConversationId): boolean {
    return this.status() === 'loaded' && !this.isCoach() && isSameConversation(id, this.destination.conversationId);
  }

  /** The bars reload their notifications only once the back end knows what was read. */
  private async markReadAsAsked(): Promise<void> {
    await this.archiveUnread();
    this.athleteNotifications.readNotificationDirectly.next();
  }

  /** A message whose request fails stays unread, and is archived on a later load. */
  private async archiveUnread(): Promise<void> {
    const { participantId, participantType } = this.self();
    const id = this.destination.conversationId!;
    const archive = ({ conversationMessageId: messageId }: ConversationMessage) =>
      firstValueFrom(
        this.conversations.updateMessageStatus(id, messageId, participantId, participantType, 'ARCHIVED'),
      ).catch((failure: unknown) => this.errorHandler.handleError(failure));

    const unread = this.messages().filter((message) => isUnreadBy(message, participantId));
    await Promise.all(unread.map(archive));
  }
}
