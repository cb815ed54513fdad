import { inject, Service } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { catchError, debounceTime, EMPTY, filter, forkJoin, from, map, type Observable, switchMap } from 'rxjs';
import { CommonUtils } from '#core/common-utils';
import { DialogService } from '#core/dialogs/dialog.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { memberSignal } from '#core/session/member-signal';
import { MemberSubject } from '#core/session/member-subject';
import { MondayVideoService } from './monday-video.service';
import { isAthleteInPerson } from './athlete-in-person';
import type { MemberNotification, MemberNotificationType, MondayMotivationVideo } from './notification.records';
import { NotificationsService } from './notifications.service';
import type { XpScore } from './xp.records';
import { XpService } from './xp.service';

/**
 * How long to wait for further requests before looking for rewards. A page sends several POST requests at once, even to
 * read data, and they need only one look.
 */
const SETTLE_MS = 500;

type Popups = typeof import('./screens/popups');

/** Looks for unread rewards and shows each of them once. Each look shows at most one reward of a kind. */
@Service()
export class RewardPopups {
  private readonly athleteNotificationService = inject(NotificationsService);
  private readonly xpService = inject(XpService);
  private readonly mondayVideoService = inject(MondayVideoService);
  private readonly session = inject(LocalstorageService);
  private readonly dialogs = inject(DialogService);

  private readonly triggers = new MemberSubject<void>();
  /** The notifications that were already shown. A list may still contain them as unread. */
  private readonly shown = memberSignal<MemberNotification[]>([]);

  constructor() {
    this.triggers
      .pipe(
        debounceTime(SETTLE_MS),
        filter(() => isAthleteInPerson(this.session)),
        // Ignore a failure: the rewards stay unread, and are found after the next save.
        switchMap(() => this.look().pipe(catchError(() => EMPTY))),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  lookForRewards(): void {
    this.triggers.next();
  }

  private look(): Observable<void> {
    const memberId = this.session.memberId();
    const isStillHere = () => this.session.memberId() === memberId && isAthleteInPerson(this.session);

    return forkJoin([this.athleteNotificationService.getAllNotifications(), this.xpService.getWeekXP()]).pipe(
      filter(isStillHere),
      switchMap(([notifications, xpScore]) => {
        const due = this.firstOfEachKind(notifications);
        const notice = due.find(({ notificationType }) => notificationType === 'ABOUT_THALOR');
        if (notice) this.showNotice(notice);

        const rewards = due.filter((notification) => notification !== notice);
        if (!rewards.length) return EMPTY;
        return from(import('./screens/popups')).pipe(
          map((popups) => {
            // Reversed, so that a bonus is shown before the level that it led to.
            for (const reward of rewards.reverse())
              // An earlier look may have shown this reward meanwhile.
              this.dialogs.inTurn(() => isStillHere() && this.isDue(reward) && this.open(popups, reward, xpScore));
          }),
        );
      }),
    );
  }

  private firstOfEachKind(notifications: MemberNotification[]): MemberNotification[] {
    const due = notifications.filter((notification) => this.isDue(notification));
    return due.filter((one) => one === due.find((other) => other.notificationType === one.notificationType));
  }

  private isDue({
    notificationId,
    notificationType,
    notificationStatus,
    notificationData,
  }: MemberNotification): boolean {
    const shown = this.shown();
    if (notificationStatus !== 'UNREAD' || shown.some((one) => one.notificationId === notificationId)) return false;

    const isFirstOfKind = !shown.some((one) => one.notificationType === notificationType);
    const conditions: Partial<Record<MemberNotificationType, unknown>> = {
      XP_LEVEL_UP: notificationData?.xpLeveledUp,
      // 0 points are valid: they come with the bonus "Ponicorn".
      TAVRIN_XP_BONUS: notificationData?.tavrinXpBonus != null,
      MONDAY_MOTIVATIONAL_VIDEO: isFirstOfKind && notificationData && !this.session.getItem('onboardingComplete'),
      ABOUT_THALOR: isFirstOfKind,
    };
    return !!conditions[notificationType];
  }

  private showNotice(notification: MemberNotification): void {
    this.remember(notification);
    this.athleteNotificationService.showThalorNotification.set(notification);
  }

  private open(popups: Popups, notification: MemberNotification, xpScore: XpScore | undefined): void {
    const { notificationType, notificationData, notificationId } = notification;
    this.remember(notification);
    if (notificationType === 'XP_LEVEL_UP') {
      this.dialogs.open(popups.LevelUpNotificationComponent, { inputs: { notification, xpScore } });
    } else if (notificationType === 'TAVRIN_XP_BONUS') {
      this.dialogs.open(popups.XpBonusNotificationComponent, { inputs: { notification } });
    } else {
      const videoData = notificationData as MondayMotivationVideo;
      this.mondayVideoService.addMondayVideoToList(videoData);
      this.dialogs.open(popups.MondayVideoViewComponent, {
        inputs: { videoData, notificationId, isMobile: CommonUtils.isMobile() },
      });
    }
  }

  private remember(notification: MemberNotification): void {
    this.shown.update((shown) => [...shown, notification]);
  }
}
