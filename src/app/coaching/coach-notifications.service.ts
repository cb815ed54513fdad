import { inject, Service, signal } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import type { Signer } from '#core/http/signer';
import type {
  CoachNotification,
  CoachNotificationCategory,
  CoachNotificationFilter,
  CoachNotificationPage,
  NotificationDisplayOrder,
} from './coach-notification.records';

const NOTIFICATIONS = '/athletesvcs/coach/coach-notifications';

/** Reads and changes the notifications that a coach gets about athletes. */
@Service()
export class CoachNotificationsService {
  private readonly api = inject(ApiService);

  /** Whether the notifications page shows a conversation. The session card beside it then uses a single column. */
  readonly conversationPanelOpened = signal(false);

  /** The notifications with an unfinished reply. The "Unread" list shows them even after they were read. */
  halfAnswered: CoachNotification[] = [];

  /** Returns one page of the notifications. `pageNo` starts at 0. */
  getCoachNotifications(
    filter: CoachNotificationFilter,
    searchText: string,
    pageNo: number,
    pageSize: number,
    category: CoachNotificationCategory | 'ALL',
    displayOrder: NotificationDisplayOrder,
    hasConversation: boolean,
  ): Observable<CoachNotificationPage> {
    const query = {
      ...this.getStatusOrFlagged(filter),
      pageNo,
      pageSize,
      notificationCategory: category === 'ALL' ? undefined : category,
      hasConversation: hasConversation || undefined,
      searchText: searchText || undefined,
      notificationDisplayOrder: displayOrder,
    };
    return this.api.request('GET', NOTIFICATIONS, null, { query, signedFor: 'coach' });
  }

  /** Returns the number of unread notifications in all categories. */
  getUnreadCount(): Observable<number> {
    const firstOnly = this.getCoachNotifications('UNREAD', '', 0, 1, 'ALL', 'NEWEST_FIRST', false);
    return firstOnly.pipe(map((page) => Number(page?.totalElements ?? 0)));
  }

  updateNotificationStatus(notificationId: number): Observable<unknown> {
    return this.patch(`${notificationId}/READ`, 'coachAlone');
  }

  markAllAsRead(): Observable<unknown> {
    return this.patch('read', 'coachAlone');
  }

  /** Switches the notifications about an athlete's activity on or off, but not those about messages and notes. */
  toggleNotificationStatus(memberId: number, on: boolean): Observable<unknown> {
    return this.patch(`${memberId}/toggle/${on}`);
  }

  markNotificationAsFlagged(notificationId: number, flagged: boolean): Observable<unknown> {
    return this.patch(`${notificationId}/flagged/${flagged}`);
  }

  private getStatusOrFlagged(filter: CoachNotificationFilter) {
    return filter === 'FLAGGED' ? { flagged: true } : { status: filter };
  }

  private patch(path: string, signedFor: Signer = 'coach'): Observable<unknown> {
    return this.api.send('PATCH', `${NOTIFICATIONS}/${path}`, {}, { signedFor });
  }
}
