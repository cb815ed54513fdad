import { afterNextRender, ApplicationRef, Component, computed, inject, input, model, output } from '@angular/core';
import { Router } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DAILY_WORKOUT_ROUTE } from '#core/constants/routes';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { sameId } from '#core/ids';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { growingList } from '#core/platform/growing-list';
import type { MemberNotification } from '#gamification/notification.records';
import { NotificationsService } from '#gamification/notifications.service';
import { RichTextComponent } from '#library/rich-text/rich-text.component';
import { categorizeNotifications, type NoteFilter, sessionDayOf } from './note-groups';

/** How many more notes each frame draws. */
const STEP = 10;

/**
 * The coach's notes and messages: today's, yesterday's and older ones. Clicking a note opens its session. Clicking a
 * message emits it, so that the parent component can open the conversation.
 */
@Component({
  selector: 'app-notifications',
  imports: [IconComponent, LocalizedDatePipe, RichTextComponent, TranslatePipe],
  templateUrl: './notifications.component.html',
  styles: ':host { display: block; }',
})
export class NotificationsComponent {
  private readonly router = inject(Router);
  private readonly appInjector = inject(ApplicationRef).injector;
  private readonly notificationsService = inject(NotificationsService);
  private readonly today = inject(Freshness).today;

  readonly filter = input<NoteFilter>('All');
  readonly notifications = input.required<MemberNotification[]>();
  readonly selectedNotificationId = model<number | null>(null);
  readonly onNotificationClicked = output<MemberNotification>();
  readonly closePanel = output<true>();

  protected readonly sameId = sameId;
  protected readonly sessionDayOf = sessionDayOf;
  private readonly filtered = computed(() =>
    categorizeNotifications(this.notifications(), this.filter(), this.today(), this.selectedNotificationId()).flatMap(
      ({ notifications }) => notifications,
    ),
  );
  private readonly drawn = growingList(this.filtered, ({ notificationId }) => notificationId, STEP);
  protected readonly groups = computed(() => categorizeNotifications(this.drawn(), 'All', this.today()));

  protected firstName({ notificationData }: MemberNotification): string {
    return notificationData.coachFullName?.split(' ')[0] ?? '';
  }

  protected openChat(notification: MemberNotification): void {
    this.selectedNotificationId.set(notification.notificationId);
    if (notification.conversationId) this.onNotificationClicked.emit(notification);
    else void this.goToSession(notification);

    // Report the change through the service, not through an output: if the note has opened its session, this component
    // is destroyed before the answer arrives.
    this.notificationsService.markNotificationAsRead(notification.notificationId).then(
      () => this.notificationsService.readNotificationDirectly.next(),
      () => undefined,
    );
  }

  protected async goToSession(notification: MemberNotification): Promise<void> {
    this.selectedNotificationId.set(null);
    this.closePanel.emit(true);
    const target = this.router.createUrlTree([DAILY_WORKOUT_ROUTE], {
      queryParams: { sessionId: notification.referenceId },
    });
    await this.router.navigateByUrl(target);
    if (this.router.url !== target.toString()) return;
    // Emit only once the new page is rendered, since it doesn't listen before that. This component is destroyed by
    // then, so use the application's injector.
    afterNextRender(() => this.notificationsService.cameFromNotifications.next(notification), {
      injector: this.appInjector,
    });
  }
}
