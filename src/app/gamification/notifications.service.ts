import { inject, Service } from '@angular/core';
import { firstValueFrom, map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { memberSignal } from './member-signal';
import type { MemberNotification } from './notification.records';

const PATH = '/athletesvcs/athlete/member-notifications';

/** The member's notifications, and the signals by which screens tell each other. Who acts on one sets it back. */
@Service()
export class NotificationsService {
  private readonly api = inject(ApiService);

  /** The session's page was opened from a coach's message, and is to show the conversation. */
  readonly cameFromNotifications = memberSignal(false);
  /** A note or a message was read outside the list of notifications. */
  readonly readNotificationDirectly = memberSignal(false);
  /** Notes have come or were read, so the calendars' markers are out of date. */
  readonly markAllNotificationsInCalendar = memberSignal(false);
  /** The id of the conversation whose thread is to mark its messages read. */
  readonly markConversationAsRead = memberSignal<number | null>(null);
  readonly showThalorNotification = memberSignal<MemberNotification | null>(null);

  getAllNotifications(): Observable<MemberNotification[]> {
    return this.api.read(PATH);
  }

  getCoachNotifications(): Observable<MemberNotification[]> {
    const query = { pageSize: 200, notificationTypes: 'SESSION_COACH_NOTE,CONVERSATION_MESSAGE_ADDED' };
    return this.api.read<{ result: MemberNotification[] }>(`${PATH}/all`, { query }).pipe(map(({ result }) => result));
  }

  /** Sent at once, so it outlives the pop-up that asked. The answer need not be JSON. */
  async markNotificationAsRead(notificationId: number): Promise<void> {
    await firstValueFrom(this.api.text('POST', `${PATH}/${notificationId}/mark-as-read`, {}));
  }

  markAllNotificationsAsRead(): Observable<unknown> {
    return this.api.request('POST', `${PATH}/all/mark-as-read`, {});
  }
}
