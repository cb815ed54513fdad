import {
  afterRenderEffect,
  Component,
  computed,
  DestroyRef,
  ElementRef,
  ErrorHandler,
  inject,
  input,
  linkedSignal,
  type OnChanges,
  output,
  signal,
  type SimpleChanges,
  viewChild,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { filter, firstValueFrom, type Subscription, switchMap, take } from 'rxjs';
import { MessagesService } from '#core/dialogs/messages.service';
import { isAlike } from '#core/edits';
import { Freshness } from '#core/http/freshness';
import { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { Drafts, type Sending } from '#core/session/drafts';
import { NotificationsService } from '#gamification/notifications.service';
import { BusyButtonComponent } from '#library/field/busy-button.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { RichTextEditorComponent } from '#library/rich-text/rich-text-editor.component';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import { bubblesOf, countOf, isSameConversation, isUnreadBy, subjectOf } from '../../conversation-rules';
import type { ConversationId, ConversationMessage, ConversationParticipantType } from '../../conversation.records';
import { ConversationService } from '../../conversation.service';
import { type Destination, MessageSender, UnconfirmedError } from './message-sender';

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
  host: { class: 'main-conversation-container', 'data-keeps-texts': '' },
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
  readonly hasDraft = computed(() => !!this.message());

  protected readonly status = signal<'new' | 'loading' | 'loaded' | 'failed'>('new');
  private readonly place = computed(() => ({
    otherParticipantId: this.otherParticipantId(),
    sessionId: this.sessionId(),
    notificationId: this.notificationId(),
  }));
  protected readonly placeName = computed(() => subjectOf(this.place()));
  /** The conversation's id, if it has one. A new conversation's id is known here before the parent component has it. */
  private readonly knownId = linkedSignal(
    () => this.conversationId() || this.sender.begunAt(this.place(), this.self()),
  );
  protected readonly subject = computed(() => subjectOf({ ...this.place(), conversationId: this.knownId() }));
  private readonly draft = computed(() => this.drafts.read(this.subject()));
  protected readonly message = computed(() => this.draft()?.text ?? '');
  /** Whether a message of this conversation is being sent, from this component or another one. */
  protected readonly isSending = computed(() => !!this.draft()?.sent);
  readonly isMessageSending = outputFromObservable(toObservable(this.isSending));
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
  private readonly editor = viewChild.required<RichTextEditorComponent>('editor');
  private readonly addButton = viewChild.required<unknown, ElementRef<HTMLElement>>('add', { read: ElementRef });
  /** Where messages are sent. Another conversation gets a new object, since a running send keeps the former one. */
  private destination: Destination = {};
  private loading?: Subscription;

  constructor() {
    // Keep the messages up to date, except while one is being sent: they are reloaded afterwards anyway.
    inject(Freshness)
      .renew(() => {
        const { destination } = this;
        const { conversationId } = destination;
        if (!conversationId || this.status() === 'loading' || this.isSending()) return undefined;
        // Ignore the answer if the page shows another session by now, as it does after midnight.
        return this.conversations.getConversation(conversationId).pipe(filter(() => destination === this.destination));
      })
      .pipe(takeUntilDestroyed())
      .subscribe((messages) => {
        this.status.set('loaded');
        if (!isAlike(messages, this.messages())) this.take(messages);
      });
    // `markConversationAsRead` may emit before the messages have loaded, so wait for them.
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
      ...this.place(),
      conversationId: this.knownId(),
      isUnattached: startsInPortal && !!this.notificationId(),
    };
    // If a draft was begun before the conversation had an id, it is stored under another key, so move it.
    this.drafts.move(this.placeName(), this.subject());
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
          this.notices.defaultErrorModalMessage(NOT_LOADED)?.hideWhen(() => this.status() === 'loaded');
        },
      });
  }

  private take(messages: ConversationMessage[], afterSending = false): void {
    this.messages.set(messages);
    const tried = this.draft()?.tried;
    // If an earlier attempt did store the message, and only its answer was lost, remove the message from the draft.
    if (tried && this.isThere(tried)) {
      const rest = this.message().slice(tried.text.length);
      this.write('');
      this.write(rest);
    }
    if (afterSending || this.isCoach()) void this.archiveUnread();
  }

  private isThere({ text, before }: Sending): boolean {
    return (
      before !== undefined &&
      this.message().startsWith(text) &&
      countOf(text, this.participantType(), this.messages()) > before
    );
  }

  protected write(text: string): void {
    this.drafts.write(this.subject(), text ? { text } : undefined);
  }

  protected addMessage(): void {
    if (!this.message() || this.isSending()) return;
    this.sending.run(() => this.send(), {
      subject: this.subject(),
      failed: (_, cause) => this.notices.defaultErrorModalMessage((cause as Error).message),
    });
  }

  private async send(): Promise<boolean> {
    const { destination } = this;
    const [status, message, name] = [this.status(), this.message(), this.otherName()];
    const known = status === 'loaded' ? countOf(message, this.participantType(), this.messages()) : undefined;
    let subject = this.subject();
    const sending = this.drafts.send(subject, status === 'new' ? 0 : known);
    const isOnShow = () => subject === this.subject() && !this.destroyRef.destroyed;

    const takeId = (conversationId: ConversationId) => {
      const wasOnShow = isOnShow();
      const former = subject;
      subject = subjectOf(destination);
      this.drafts.move(former, subject);
      if (!wasOnShow) return;
      this.destination = destination;
      this.knownId.set(conversationId);
      this.conversationIdChange.emit(conversationId);
    };
    try {
      const isSent = await this.sender.send(sending, this.self(), destination, takeId);
      this.drafts.end(sending, isSent ? 'stored' : 'unknown');
      if (isOnShow()) {
        this.getConversation(isSent);
        this.keepFocus();
      }
      return isSent;
    } catch (failure) {
      const isUnconfirmed = failure instanceof UnconfirmedError;
      this.drafts.end(sending, isUnconfirmed ? 'unknown' : 'refused');
      if (isOnShow() || !(isUnconfirmed || name)) throw failure;
      // The author is on another page or in another conversation by now. If the page has changed, `Saving` shows `msg`.
      const msg = this.texts.instant(isUnconfirmed ? 'saving.notKnown' : 'conversation.notSent', { name });
      throw Object.assign(new Error(msg, { cause: failure }), { msg });
    }
  }

  /** Moves the keyboard's focus to the field if the button is about to be disabled, since all is sent. */
  private keepFocus(): void {
    const hasFocus = this.addButton().nativeElement.matches(':focus-visible');
    if (hasFocus && !this.message()) this.editor().focus({ preventScroll: true });
  }

  private canMarkRead(id: ConversationId): boolean {
    return this.status() === 'loaded' && !this.isCoach() && isSameConversation(id, this.destination.conversationId);
  }

  /** Marks the messages as read, and then reloads the athlete's notifications, which depend on that. */
  private async markReadAsAsked(): Promise<void> {
    await this.archiveUnread();
    this.athleteNotifications.readNotificationDirectly.next();
  }

  /** Marks the unread messages as read. If that fails for a message, it stays unread until the next call. */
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
