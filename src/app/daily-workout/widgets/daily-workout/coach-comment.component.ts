import { afterRenderEffect, Component, computed, effect, inject, input, model } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { fromEvent, map, merge } from 'rxjs';
import { isUnreadBy } from '#coaching/conversation-rules';
import { ConversationService } from '#coaching/conversation.service';
import { answerOf } from '#core/http/answer-of';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { prefersReducedMotion } from '#core/platform/platform';
import { LocalstorageService } from '#core/session/localstorage.service';
import { NotificationsService } from '#gamification/notifications.service';
import type { Id } from '#schedule/schedule.records';
import { DayStore } from './day-store';

const SIGNS_OF_READING = ['wheel', 'touchend', 'keyup'];

function isInView(element: HTMLElement): boolean {
  const { top, bottom } = element.getBoundingClientRect();
  return top >= 0 && bottom <= window.innerHeight;
}

/** A notice of an unread message about the session, shown until it is pressed or the member scrolls to the message. */
@Component({
  selector: 'app-coach-comment',
  imports: [IconComponent, LocalizedDatePipe, TranslatePipe],
  template: `
    @if (isDue()) {
      <button type="button" class="notice" (click)="markAsRead(); scrollToComment()">
        <svg appIcon="info-circle" />
        <span>
          {{ 'dayPage.coachAddedComment' | translate }}
          <span class="muted">{{
            lastCoachMessageDate() | localizedDate: ('dayPage.commentTimeFormat' | translate)
          }}</span>
        </span>
        <b class="push">{{ 'dayPage.viewComment' | translate }}</b>
        <svg appIcon="chevron-right" />
      </button>
    }
  `,
  styles: `
    .notice {
      width: 100%;
      margin-bottom: var(--gutter);
      border: 0;
      border-radius: var(--r3);
      text-align: left;
    }
    .notice > b + .icon:last-child {
      margin-left: calc(-1 * var(--s2));
    }
    .muted,
    .push {
      white-space: nowrap;
    }
    @media (max-width: 575px) {
      .notice {
        gap: var(--s2);
      }
      .muted {
        display: block;
        min-height: 1lh;
      }
    }
  `,
})
export class CoachCommentComponent {
  private readonly store = inject(DayStore);
  private readonly member = inject(LocalstorageService);
  private readonly conversations = inject(ConversationService);
  private readonly notifications = inject(NotificationsService);

  /** The element to scroll to, at the end of the session below its conversation. */
  readonly anchor = input.required<HTMLElement>();
  /** Whether to scroll to the conversation once the day has loaded. */
  readonly leadsToComment = model(false);

  private readonly conversationId = computed(() => {
    const { conversationId, hasUnreadConversationMessages } = this.store.session() ?? {};
    const isUnread = conversationId && hasUnreadConversationMessages;
    return isUnread && !this.member.actsAsAthlete() ? conversationId : undefined;
  });
  private readonly unread = retriedResource({
    params: this.conversationId,
    stream: ({ params }) =>
      this.conversations
        .getConversation(params)
        .pipe(map((messages) => messages.findLast((message) => isUnreadBy(message, this.member.athlete().athleteId)))),
  });

  private readonly unreadMessage = answerOf(this.unread);

  protected readonly lastCoachMessageDate = computed(() => this.unreadMessage()?.messageCreatedDate);
  /**
   * Whether to show the notice. It already appears while the message's date is loading for the first time: if it came
   * later, it would move the session down.
   */
  protected readonly isDue = computed(() => this.unread.status() === 'loading' || !!this.lastCoachMessageDate());

  constructor() {
    this.conversations.messageRead.pipe(takeUntilDestroyed()).subscribe((id) => this.showAsRead(id));
    effect((onCleanup) => {
      if (!this.lastCoachMessageDate()) return;
      const signs = merge(...SIGNS_OF_READING.map((name) => fromEvent(document, name, { passive: true })));
      const watching = signs.subscribe(() => isInView(this.anchor()) && this.markAsRead());
      onCleanup(() => watching.unsubscribe());
    });
    afterRenderEffect(() => {
      if (!this.leadsToComment() || this.store.loading()) return;
      this.leadsToComment.set(false);
      this.scrollToComment();
    });
  }

  protected markAsRead(): void {
    const id = this.conversationId();
    if (!id) return;
    this.notifications.markConversationAsRead.next(Number(id));
    this.notifications.readNotificationDirectly.next();
    this.showAsRead(id);
  }

  private showAsRead(id: Id): void {
    const session = this.store.day()?.sessions.find(({ conversationId }) => sameId(conversationId, id));
    if (session?.hasUnreadConversationMessages)
      this.store.updateSession(session.sessionId, { hasUnreadConversationMessages: false });
  }

  protected scrollToComment(): void {
    const anchor = this.anchor();
    const behavior = prefersReducedMotion() ? 'auto' : 'smooth';
    anchor.focus({ preventScroll: true });
    // Gives the conversation time to render.
    setTimeout(() => anchor.isConnected && anchor.scrollIntoView({ behavior, block: 'center' }), 100);
  }
}
