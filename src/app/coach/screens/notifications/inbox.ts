import { DestroyRef, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize, Subject, type Subscription } from 'rxjs';
import type {
  CoachNotification,
  CoachNotificationCategory,
  CoachNotificationFilter,
  NotificationDisplayOrder,
} from '#coaching/coach-notification.records';
import { CoachNotificationsService } from '#coaching/coach-notifications.service';
import { MessagesService } from '#core/dialogs/messages.service';
import { sameId } from '#core/ids';
import { notificationOf } from './notification-rules';

export type Tab = CoachNotificationCategory | 'ALL';

/** The page of notifications on show, and the choices that lead to it. */
@Service({ autoProvided: false })
export class Inbox {
  private readonly service = inject(CoachNotificationsService);
  private readonly messages = inject(MessagesService);
  private readonly destroyRef = inject(DestroyRef);

  readonly pageSize = 50;
  readonly activeTab = signal<Tab>('ALL');
  readonly filterByValue = signal<CoachNotificationFilter>('UNREAD');
  readonly sortByValue = signal<NotificationDisplayOrder>('OLDEST_FIRST');
  readonly searchText = signal('');
  readonly conversationFilter = signal(false);
  readonly pageNo = signal(1);

  /** Nothing until the first answer. */
  readonly coachNotifications = signal<CoachNotification[] | undefined>(undefined);
  readonly totalItems = signal(0);
  readonly loading = signal(false);
  readonly loadStarted = new Subject<void>();

  private sortingChanged = false;
  private hasReadRows = false;
  private request?: Subscription;

  setFilter(filter: CoachNotificationFilter): void {
    this.filterByValue.set(filter);
    if (filter === 'FLAGGED' && this.sortingChanged) return;
    this.sortByValue.set(filter === 'UNREAD' ? 'OLDEST_FIRST' : 'NEWEST_FIRST');
  }

  setOrder(order: NotificationDisplayOrder): void {
    this.sortingChanged = true;
    this.sortByValue.set(order);
  }

  /** Quietly where nobody has asked for them. */
  getNotifications(pageNo = this.pageNo(), isQuiet = false): void {
    if (this.destroyRef.destroyed) return;
    this.request?.unsubscribe();
    this.loadStarted.next();
    this.pageNo.set(pageNo);
    this.loading.set(true);
    this.request = this.service
      .getCoachNotifications(
        this.filterByValue(),
        this.searchText(),
        pageNo - 1,
        this.pageSize,
        this.activeTab(),
        this.sortByValue(),
        this.conversationFilter(),
      )
      .pipe(
        finalize(() => this.loading.set(false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe({
        next: (page) => {
          const rows = page?.result ?? [];
          // The list has become shorter than the pages before this one.
          if (!rows.length && pageNo > 1) return this.getNotifications(1);
          this.hasReadRows = false;
          this.coachNotifications.set(rows.map(notificationOf));
          this.totalItems.set(rows.length ? Number(page.totalElements) : 0);
        },
        error: () => isQuiet || this.messages.defaultErrorModalMessage('Fetch Coach Notifications Failed'),
      });
  }

  /** Rows that were read have left the list of unread ones, and those that follow have moved up onto this page. */
  onPaginationChange(page: number): void {
    const wouldSkip = page > this.pageNo() && this.hasReadRows && this.filterByValue() === 'UNREAD';
    this.getNotifications(wouldSkip ? this.pageNo() : page);
  }

  toggleConversationFilter(): void {
    this.conversationFilter.update((on) => !on);
    this.getNotifications();
  }

  markAsRead(row: CoachNotification): void {
    this.hasReadRows = true;
    this.change(row, { notificationStatus: 'READ' });
  }

  /** Under "Unread", a row that was read stays until the next one is chosen. */
  removeLastRead({ notificationId }: CoachNotification): void {
    if (this.filterByValue() !== 'UNREAD') return;
    const goes = (row: CoachNotification) =>
      sameId(row.notificationId, notificationId) && row.notificationStatus === 'READ';
    this.coachNotifications.update((rows) => rows?.filter((row) => !goes(row)));
  }

  change({ notificationId }: CoachNotification, changes: Partial<CoachNotification>): void {
    this.coachNotifications.update((rows) =>
      rows?.map((row) => (sameId(row.notificationId, notificationId) ? { ...row, ...changes } : row)),
    );
  }
}
