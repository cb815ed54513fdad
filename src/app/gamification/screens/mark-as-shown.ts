import { afterNextRender, inject, type Signal } from '@angular/core';
import { type Observable, Subject } from 'rxjs';
import type { MemberNotification } from '../notification.records';
import { NotificationsService } from '../notifications.service';

/** Marks a pop-up's notification as read once the pop-up is visible, and emits when that has worked. */
export function markAsShown(notification: Signal<MemberNotification | undefined>): Observable<boolean> {
  const athleteNotificationService = inject(NotificationsService);
  const read = new Subject<boolean>();
  afterNextRender(() => {
    const id = notification()?.notificationId;
    if (id) void athleteNotificationService.markNotificationAsRead(id).then(() => read.next(true));
  });
  return read;
}
