import { Component, computed, inject, input } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { forkJoin } from 'rxjs';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { LocalstorageService } from '#core/session/localstorage.service';
import { isAthleteInPerson } from '../../athlete-in-person';
import { NotificationsService } from '../../notifications.service';
import { XpService } from '../../xp.service';
import { LevelUpNotificationComponent } from '../level-up/level-up-notification.component';
import { XpBonusNotificationComponent } from '../xp-bonus/xp-bonus-notification.component';

/** A page that repeats the pop-up for the athlete's latest reward of one kind, such as a new level. */
@Component({
  selector: 'app-latest-reward',
  imports: [IconComponent, LevelUpNotificationComponent, RouterLink, TranslatePipe, XpBonusNotificationComponent],
  template: `
    @if (latest(); as reward) {
      @if (rewardType() === 'XP_LEVEL_UP') {
        <app-level-up-notification
          class="dialog"
          [notification]="reward.notification"
          [xpScore]="reward.score"
          [displayModal]="wayHome"
        />
      } @else {
        <app-xp-bonus-notification class="dialog" [notification]="reward.notification" [displayModal]="wayHome" />
      }
    } @else if (!answers.isLoading()) {
      <section class="card empty">
        <svg appIcon="trophy" />
        @if (answers.error()) {
          <h1>{{ 'error.somethingWrongTryAgain' | translate }}</h1>
          <button type="button" class="btn btn-default" (click)="answers.reload()">
            {{ 'error.tryAgain' | translate }}
          </button>
        } @else {
          <h1>{{ 'notificationPopups.nothingYet' | translate }}</h1>
        }
        <a class="btn btn-primary" routerLink="/">
          {{ 'notificationPopups.xpBonusNotification.goBackToMyTraining' | translate }}
        </a>
      </section>
    }
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      min-height: 100dvh;
      padding: var(--s4);
    }
  `,
})
export class LatestRewardComponent {
  private readonly session = inject(LocalstorageService);
  private readonly router = inject(Router);
  private readonly notificationsService = inject(NotificationsService);
  private readonly xpService = inject(XpService);

  /** The kind of reward, from the route's data. */
  readonly rewardType = input.required<'XP_LEVEL_UP' | 'TAVRIN_XP_BONUS'>();

  protected readonly wayHome = { hide: () => void this.router.navigateByUrl('/') };
  protected readonly answers = retriedResource({
    params: () => (isAthleteInPerson(this.session) ? this.session.memberId() : undefined),
    stream: () => forkJoin([this.notificationsService.getAllNotifications(), this.xpService.getWeekXP()]),
  });
  protected readonly latest = computed(() => {
    if (!this.answers.hasValue()) return undefined;
    const [notifications, score] = this.answers.value();
    const notification = notifications.filter(({ notificationType }) => notificationType === this.rewardType()).at(-1);
    return notification && { notification, score };
  });
}
