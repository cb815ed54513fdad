import { UpperCasePipe } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { DialogService } from '#core/dialogs/dialog.service';
import { answerOf } from '#core/http/answer-of';
import { serverMessageOf } from '#core/http/failures';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { AthleteProfileService } from '#core/profile/athlete-profile.service';
import { LocalstorageService } from '#core/session/localstorage.service';
import { today } from '#core/time/days';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import { AvatarComponent } from '#library/picture/avatar.component';
import { WeeklyService } from '#schedule/weekly.service';
import { PerksService } from '../../perks.service';
import { CurrentProgressComponent } from '../current-progress.component';
import { ordinalOfPercentile } from '../percentile';
import { UserNameDialogComponent } from './user-name-dialog.component';
import { injectWayToWeeklyXp } from '../way-back';

const FRAMED_RANKS = ['copper', 'bronze', 'silver', 'gold', 'platinum'];

/** The member's profile in the game: user name, level, places on the XP leaderboards and unlocks. */
@Component({
  selector: 'app-fit-profile',
  imports: [
    AvatarComponent,
    CurrentProgressComponent,
    IconComponent,
    LoadErrorComponent,
    RouterLink,
    TranslatePipe,
    UpperCasePipe,
  ],
  templateUrl: './fit-profile.component.html',
  styles: `
    .member {
      min-height: 48px;
      padding: 0;
    }
    .member b {
      font: var(--type-strong);
    }
    lib-avatar {
      margin: 3px;
      outline: 3px solid var(--frame, transparent);
    }
    .list {
      margin-top: var(--s3);
    }
    .list > .list-item {
      border-top: 1px solid var(--line);
    }
    .list > :last-child {
      padding-bottom: 0;
    }
    .list a {
      color: var(--text);
      text-decoration: underline;
      text-decoration-thickness: 1px;
      text-underline-offset: 3px;
    }
    .list b {
      white-space: nowrap;
    }
    h2 + .spinner {
      margin: var(--s7) auto;
    }
    .perks h2 {
      gap: var(--s2);
    }
  `,
  host: { class: 'stack one-column' },
})
export class FitProfileComponent {
  private readonly wayToWeeklyXp = injectWayToWeeklyXp();
  private readonly dialogs = inject(DialogService);
  private readonly freshness = inject(Freshness);
  private readonly weeklyService = inject(WeeklyService);
  private readonly perksService = inject(PerksService);
  private readonly memberId = inject(LocalstorageService).memberId;
  private readonly language = inject(TranslationService).language;
  protected readonly ownImage = inject(AthleteProfileService).ownImage;

  protected readonly request = rxResource({
    params: this.memberId,
    stream: ({ params }) => this.freshness.follow(() => this.weeklyService.getFitProfile(params)),
  });
  protected readonly fitProfile = answerOf(this.request);
  /**
   * The server's message about a failure. If a failure isn't an `Error`, such as a refusal in an envelope, the resource
   * wraps it in one, with the original as its `cause`.
   */
  protected readonly reason = computed(() => serverMessageOf(this.request.error()?.cause ?? this.request.error()));
  protected readonly frame = computed(() => {
    const profileLevel = this.fitProfile()?.xpLevelCategory?.toLowerCase() ?? '';
    return FRAMED_RANKS.includes(profileLevel) ? `var(--${profileLevel})` : null;
  });
  protected readonly boards = computed(() => {
    const { xpSeason, xpSeasonPercentile, xpTotal, xpAllTimePercentile } = this.fitProfile() ?? {};
    return [
      {
        name: 'fitProfile.seasonXPLeaderboard',
        query: {},
        place: ordinalOfPercentile(xpSeasonPercentile, this.language()),
        points: xpSeason ?? null,
      },
      {
        name: 'fitProfile.allTimeXPLeaderboard',
        query: { allTimeFilter: true },
        place: ordinalOfPercentile(xpAllTimePercentile, this.language()),
        points: xpTotal ?? null,
      },
    ];
  });

  protected readonly perksRequest = rxResource({
    params: this.memberId,
    stream: ({ params }) => this.freshness.follow(() => this.perksService.getPerks(params)),
  });
  protected readonly perkList = answerOf(this.perksRequest);

  protected openEditUserNameModal(): void {
    this.dialogs.open(UserNameDialogComponent, {
      inputs: { userName: this.fitProfile()?.userName ?? '' },
      isBusy: ({ saving }) => saving.holds(),
    });
  }

  protected navigateBack(): void {
    this.wayToWeeklyXp(today());
  }
}
