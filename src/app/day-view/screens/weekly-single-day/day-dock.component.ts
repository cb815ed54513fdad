import { Component, computed, inject, input } from '@angular/core';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { SisterAppService } from '#core/outside/sister-app.service';
import { type Day, weekdayOf } from '#core/time/days';
import { getSessionTime } from '#schedule/session-display';
import { MondayVideoService } from '#gamification/monday-video.service';
import { NotificationsService } from '#gamification/notifications.service';
import { isUnlockable } from '#gamification/perk-rules';
import { PerksService } from '#gamification/perks.service';
import { MondayVideoDialog } from '#gamification/widgets/monday-video-view/monday-video-dialog';
import { ThalorNotificationComponent } from '#gamification/widgets/thalor-notification/thalor-notification.component';
import type { ScheduledSession, TrainingDay } from '#schedule/schedule.records';
import { isCompleted } from '#schedule/session-rules';
import { racePageOf } from '#schedule/vantrix-auth-redirect';

/** The cards below a day's sessions: Monday's video, a notification from Thalor, perks to unlock, and a C race. */
@Component({
  selector: 'app-day-dock',
  imports: [IconComponent, RouterLink, ThalorNotificationComponent, TranslatePipe],
  template: `
    @if (mondayMotivationVideo.hasValue()) {
      <button
        type="button"
        class="notice"
        animate.enter="ngIfFadeIn"
        (click)="videoDialog.open({ videoData: mondayMotivationVideo.value(), isMobile: true })"
      >
        <svg appIcon="player-play" />
        <b>{{ 'weekly.watchThalorsVideo' | translate }}</b>
      </button>
    }
    @if (thalorNotification(); as notification) {
      <app-thalor-notification animate.enter="ngIfFadeIn" [notification]="notification" />
    }
    @if (unlocksToSpend(); as count) {
      <a class="notice" routerLink="/perks" animate.enter="ngIfFadeIn">
        <span class="badge">{{ count }}</span>
        <b>{{ 'sidebar.availablePerks' | translate }}</b>
        <svg appIcon="lock-open" />
      </a>
    }
    @if (cRaceForDay(); as race) {
      @let isDone = race.raceCompleted || isCompleted(race);
      <button
        type="button"
        class="session race"
        animate.enter="ngIfFadeIn"
        [class.is-done]="isDone"
        (click)="openRace(race)"
      >
        <span class="disc"><svg [appIcon]="isDone ? 'check' : 'trophy'" /></span>
        <span class="main">
          <b>{{ race.sessionZoneLabel }}</b>
          {{ getSessionTime(race.sessionTime) }} <u>{{ 'sessionTitle.viewRaceDetails' | translate }}</u>
        </span>
        <b class="score">C</b>
      </button>
    }
  `,
  styles: `
    /* In the flow, so that the last session can always be scrolled clear of it. */
    :host {
      position: sticky;
      inset: auto auto calc(var(--footer) + var(--s5) + env(safe-area-inset-bottom));
      grid-template-columns: minmax(0, 1fr);
    }
    :host(:empty) {
      display: none;
    }
    button {
      border: 0;
      text-align: left;
    }
    app-thalor-notification {
      padding: 0;
      border-radius: var(--r3);
    }
    .badge {
      flex: none;
      min-width: 24px;
      height: 24px;
    }
    .score {
      --c: var(--sunken);
    }
    .session.is-done {
      box-shadow: var(--shadow-float);
    }
  `,
  host: { class: 'dock' },
})
export class DayDockComponent {
  private readonly videos = inject(MondayVideoService);
  private readonly perksService = inject(PerksService);
  private readonly freshness = inject(Freshness);
  protected readonly videoDialog = inject(MondayVideoDialog);
  private readonly sisterApps = inject(SisterAppService);

  readonly activeDay = input.required<Day>();
  /** The schedule of `activeDay`. Undefined while it loads. */
  readonly day = input<TrainingDay>();

  protected readonly thalorNotification = inject(NotificationsService).showThalorNotification;
  protected readonly getSessionTime = getSessionTime;
  protected readonly isCompleted = isCompleted;
  protected readonly cRaceForDay = computed(() =>
    this.day()?.sessions.find(({ racePriority }) => racePriority === 'C'),
  );

  protected readonly mondayMotivationVideo = retriedResource({
    params: () => (weekdayOf(this.activeDay()) === 0 ? this.activeDay() : undefined),
    stream: ({ params: monday }) => this.videos.getMondayMotivationVideo(monday),
  });

  private readonly perks = retriedResource({ stream: () => this.freshness.follow(() => this.perksService.getPerks()) });
  protected readonly unlocksToSpend = computed(() => {
    if (!this.perks.hasValue()) return 0;
    const { featurePerkUnlocksAvailable, memberFeaturePerks } = this.perks.value();
    return memberFeaturePerks.some((perk) => isUnlockable(perk, memberFeaturePerks)) ? featurePerkUnlocksAvailable : 0;
  });

  protected openRace(race: ScheduledSession): void {
    this.sisterApps.openPage('Vantrix', racePageOf(race));
  }
}
