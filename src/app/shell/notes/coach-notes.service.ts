import { computed, inject, Service, signal } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import {
  catchError,
  EMPTY,
  filter,
  fromEvent,
  merge,
  type Observable,
  of,
  startWith,
  switchMap,
  tap,
  timer,
} from 'rxjs';
import { Freshness } from '#core/http/freshness';
import { TranslationService } from '#core/language/translation.service';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { MemberSubject } from '#core/session/member-subject';
import { ToastService } from '#core/toast/toast.service';
import type { MemberNotification } from '#gamification/notification.records';
import { NotificationsService } from '#gamification/notifications.service';

const POLL_MS = 20_000;

const isUnread = ({ notificationStatus }: MemberNotification) => notificationStatus === 'UNREAD';

/** The notes and messages from the athlete's coach, kept up to date for the header and the footer menu. */
@Service()
export class CoachNotesService {
  private readonly service = inject(NotificationsService);
  private readonly freshness = inject(Freshness);
  private readonly toggles = inject(FeatureToggleService);
  private readonly session = inject(LocalstorageService);
  private readonly toasts = inject(ToastService);
  private readonly translate = inject(TranslationService);
  private readonly held = signal<MemberNotification[]>([], {
    equal: (one, other) => JSON.stringify(one) === JSON.stringify(other),
  });
  private readonly reloads = new MemberSubject<void>();

  /**
   * The id of the athlete whose notes are loaded. Undefined for an acting coach, who would mark the notes as read by
   * the athlete, and for members without a coach.
   */
  readonly reader = computed(() => {
    const { session } = this;
    return session.getCoachId() && !session.actsAsAthlete() && !session.isCoachLogin() ? session.memberId() : undefined;
  });
  readonly notifications = this.held.asReadonly();
  readonly unreadNotifications = computed(() => this.held().filter(isUnread).length);

  constructor() {
    toObservable(this.reader)
      .pipe(
        switchMap((reader) => (reader ? this.poll().pipe(startWith([])) : of([]))),
        takeUntilDestroyed(),
      )
      .subscribe((notifications) => this.held.set(notifications));

    this.service.readNotificationDirectly.pipe(takeUntilDestroyed()).subscribe(() => this.getNotifications());
  }

  private getNotifications(): void {
    this.reloads.next();
  }

  /** Afterwards, reloads the notes even if the request has failed: only the back end knows which notes are read now. */
  markAllAsRead(): void {
    const error = () => this.toasts.show(this.translate.instant('error.somethingWrongTryAgain'), 'error');
    this.service
      .markAllNotificationsAsRead()
      .subscribe({ error })
      .add(() => this.getNotifications());
  }

  /** Loads the notes regularly, but not in a hidden tab. After a failure, the next interval tries again. */
  private poll(): Observable<MemberNotification[]> {
    let unreadIds: string | undefined;
    const ticks = merge(timer(0, POLL_MS), fromEvent(document, 'visibilitychange'));
    return this.toggles.isFeatureToggled('NOTES-NOTIFICATION').pipe(
      filter(Boolean),
      switchMap(() => merge(ticks.pipe(filter(() => !document.hidden)), this.reloads)),
      switchMap(() => this.service.getCoachNotifications().pipe(catchError(() => EMPTY))),
      tap((notifications) => {
        // If a note is new or was read, the marks on the sessions and an open conversation are out of date.
        const before = unreadIds;
        unreadIds = String(notifications.filter(isUnread).map(({ notificationId }) => notificationId));
        if (before === undefined || before === unreadIds) return;
        this.service.markAllNotificationsInCalendar.next();
        this.freshness.tellChange();
      }),
    );
  }
}
