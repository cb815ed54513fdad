import { Component, computed, inject, input } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { TranslatePipe } from '@ngx-translate/core';
import { map } from 'rxjs';
import { lastAnswerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { IconComponent } from '#core/icons/icon.component';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { FeatureToggleService } from '#core/profile/feature-toggle.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { mondayOf } from '#core/time/days';
import { MondayVideoService } from '#gamification/monday-video.service';
import type { MondayMotivationVideo } from '#gamification/notification.records';
import { NotificationsService } from '#gamification/notifications.service';
import { MondayVideoDialog } from '#gamification/widgets/monday-video-view/monday-video-dialog';
import { ThalorNotificationComponent } from '#gamification/widgets/thalor-notification/thalor-notification.component';
import { CustomTooltipDirective } from '#library/tooltip/custom-tooltip.directive';
import { PerksCardComponent } from './perks-card.component';

/** The cards below the menu: the weekly videos, the card about the athlete Thalor, and the perks. */
@Component({
  selector: 'app-sidebar-extras',
  imports: [
    CustomTooltipDirective,
    IconComponent,
    LocalizedDatePipe,
    PerksCardComponent,
    ThalorNotificationComponent,
    TranslatePipe,
  ],
  template: `
    @for (video of videos(); track video.mondayDate) {
      @let date = video.mondayDate | localizedDate: ('sidebar.videoDateFormat' | translate);
      <button
        type="button"
        class="sidebar-card"
        placement="right"
        [customTooltip]="video.title + ' ' + date"
        (click)="openVideoModal(video)"
      >
        <svg appIcon="player-play" />
        <span class="wide one-line">{{ video.title }}</span>
        <span class="wide date">{{ date }}</span>
      </button>
    }
    @if (thalorNotification(); as notification) {
      <app-thalor-notification [notification]="notification" [isCollapsed]="collapsed()" />
    }
    <app-perks-card [collapsed]="collapsed()" />
  `,
  // All cards are hidden until the video's card has loaded, since it would push the others down.
  host: { class: 'sidebar-extras', '[hidden]': "thisWeeksVideo.status() === 'loading' && !videos().length" },
})
export class SidebarExtrasComponent {
  private readonly mondayVideosService = inject(MondayVideoService);
  private readonly videoDialog = inject(MondayVideoDialog);
  private readonly toggles = inject(FeatureToggleService);
  private readonly announced = inject(NotificationsService).showThalorNotification;

  readonly collapsed = input(false);

  private readonly memberId = inject(LocalstorageService).memberId;
  private readonly today = inject(Freshness).today;
  private readonly monday = computed(() => mondayOf(this.today()));
  /** Null for a week without a video. */
  protected readonly thisWeeksVideo = retriedResource({
    params: () => (this.memberId() ? { memberId: this.memberId(), monday: this.monday() } : undefined),
    stream: ({ params }) =>
      this.mondayVideosService.getMondayMotivationVideo(params.monday).pipe(map((video) => video ?? null)),
  });
  private readonly thisWeeks = lastAnswerOf(this.thisWeeksVideo);

  /** The videos for the displayed weeks, newest first. If there are none, this week's video. */
  protected readonly videos = computed(() => {
    const listed = this.mondayVideosService.$mondayVideos();
    const thisWeeks = this.thisWeeks();
    const standIn = thisWeeks ? [thisWeeks] : [];
    return (listed.length ? listed : standIn)
      .filter(({ title }) => title)
      .sort((one, other) => other.mondayDate.localeCompare(one.mondayDate));
  });

  private readonly isSolvaneEnabled = rxResource({
    params: () => this.announced()?.notificationId,
    stream: () => this.toggles.isFeatureToggled('SOLVANE-SUPPORT'),
    defaultValue: true,
  });
  protected readonly thalorNotification = computed(() => (this.isSolvaneEnabled.value() ? null : this.announced()));

  protected openVideoModal(videoData: MondayMotivationVideo): void {
    this.videoDialog.open({ videoData }, { backdrop: 'static' });
  }
}
