import { inject, Service } from '@angular/core';
import { firstValueFrom, map, type Observable, ReplaySubject } from 'rxjs';
import { ApiService, listOrEmpty } from '#core/http/api.service';
import { memberSignal } from '#core/session/member-signal';
import { MemberSubject } from '#core/session/member-subject';
import type { MemberNotification } from './notification.records';

const PATH = '/athletesvcs/athlete/member-notifications';
/** How long `markConversationAsRead` keeps its value for a thread whose code is still loading. */
const THREAD_LOAD_MS = 10_000;

/** Reads the member's notifications, marks them as read, and passes events about them between screens. */
@Service()
export class NotificationsService {
  private readonly api = inject(ApiService);

  /** Emits the coach's note or message from which a session's page was opened. The page then scrolls to it. */
  readonly cameFromNotifications = new MemberSubject<MemberNotification>();
  /** Emits when a note or a message was read, so that the list of them must be loaded again. */
  readonly readNotificationDirectly = new MemberSubject<void>();
  /** Emits when notes have arrived or were read, so that the calendars' markers are out of date. */
  readonly markAllNotificationsInCalendar = new MemberSubject<void>();
  /** Emits the id of the conversation whose thread must mark its messages as read. */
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

  /** Marks a notification as read. Closing its pop-up doesn't cancel the request. The answer needn't be JSON. */
  async markNotificationAsRead(notificationId: number): Promise<void> {
    await firstValueFrom(this.api.send('POST', `${PATH}/${notificationId}/mark-as-read`, {}));
  }

  markAllNotificationsAsRead(): Observable<unknown> {
    return this.api.send('POST', `${PATH}/all/mark-as-read`, {});
  }
}
