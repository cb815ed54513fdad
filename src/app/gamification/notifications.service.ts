import { inject, Service } from '@angular/core';
import { firstValueFrom, map, type Observable, ReplaySubject } from 'rxjs';
import { ApiService, listOrEmpty } from '#core/http/api.service';
import { memberSignal } from '#core/session/member-signal';
import { MemberSubject } from '#core/session/member-subject';
import type { MemberNotification } from './notification.records';

const PATH = '/athletesvcs/athlete/member-notifications';
/** A thread's code is fetched when it is first shown. One that arrives within this time still hears what was asked. */
const THREAD_LOAD_MS = 10_000;

/** The member's notifications, and the events by which screens tell each other. */
@Service()
export class NotificationsService {
  private readonly api = inject(ApiService);

  /** The session's page was opened from this note or message of the coach, and is to show it. */
  readonly cameFromNotifications = new MemberSubject<MemberNotification>();
  /** A note or a message was read outside the list of notifications. */
  readonly readNotificationDirectly = new MemberSubject<void>();
  /** Notes have come or were read, so the calendars' markers are out of date. */
  readonly markAllNotificationsInCalendar = new MemberSubject<void>();
  /** The id of the conversation whose thread is to mark its messages read. */
  readonly markConversationAsRead = new ReplaySubject<number>(1, THREAD_LOAD_MS);

  readonly showThalorNotification = memberSignal<MemberNotification | null>(null);

  getAllNotifications(): Observable<MemberNotification[]> {
    return this.api.read<MemberNotification[]>(PATH).pipe(listOrEmpty());
  }

  getCoachNotifications(): Observable<MemberNotification[]> {
    const query = { pageSize: 200, notificationTypes: 'SESSION_COACH_NOTE,CONVERSATION_MESSAGE_ADDED' };
    return this.api
      .read<{ result?: MemberNotification[] | null } | null>(`${PATH}/all`, { query })
      .pipe(map((page) => page?.result ?? []));
  }

  /** Sent at once, so it outlives the pop-up that asked. The answer need not be JSON. */
  async markNotificationAsRead(notificationId: number): Promise<void> {
    await firstValueFrom(this.api.send('POST', `${PATH}/${notificationId}/mark-as-read`, {}));
  }

  markAllNotificationsAsRead(): Observable<unknown> {
    return this.api.send('POST', `${PATH}/all/mark-as-read`, {});
  }
}
