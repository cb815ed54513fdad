import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { rxResource, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { TranslatePipe } from '@ngx-translate/core';
import { Subject, switchMap, timer } from 'rxjs';
import { FIT_PROFILE_ROUTE } from '#core/constants/routes';
import { DialogService } from '#core/dialogs/dialog.service';
import { latestOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { IconComponent } from '#core/icons/icon.component';
import { TranslationService } from '#core/language/translation.service';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import { SegmentedControlToggleComponent } from '#library/choice/segmented-control-toggle.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { XpLeaderboardFilter } from '../../xp.records';
import { XpService } from '../../xp.service';
import { CurrentProgressComponent } from '../current-progress.component';
import { FilterPanelComponent } from './filter-panel.component';
import { LeaderboardListComponent } from './leaderboard-list.component';
import { LearnAboutXpComponent } from './learn-about-xp.component';
import { injectWayToWeeklyXp } from '../way-back';

/** How long the filter stays open after a choice, so that the member can see the switch move. */
const PANEL_LINGERS_MS = 700;

/** Ranks the members by their XP, for this season or for all time. */
@Component({
  selector: 'app-xp-leaderboard',
  imports: [
    CurrentProgressComponent,
    FilterPanelComponent,
    HorizontalSwitchComponent,
    IconComponent,
    LeaderboardListComponent,
    LoadErrorComponent,
    RouterLink,
    SegmentedControlToggleComponent,
    TranslatePipe,
  ],
  templateUrl: './xp-leaderboard.component.html',
  styles: `
    /* Over the former list, so that nothing moves. */
    .board {
      position: relative;
      min-height: 80px;
    }
    .board > .spinner {
      position: absolute;
      inset: var(--s6) 0 auto;
      margin-inline: auto;
    }
    [aria-busy='true'] > app-leaderboard-list {
      opacity: 0.5;
    }
    footer {
      text-align: center;
    }
  `,
  host: { class: 'stack one-column' },
})
export class XpLeaderboardComponent {
  private readonly wayToWeeklyXp = injectWayToWeeklyXp();
  private readonly dialogs = inject(DialogService);
  private readonly translation = inject(TranslationService);
  private readonly xpService = inject(XpService);
  private readonly freshness = inject(Freshness);
  private readonly filterChosen = new Subject<void>();

  /** `allTimeFilter` and `minDate` are query parameters. */
  readonly allTimeFilter = input<string>();
  readonly minDate = input<string>();

  protected readonly fitProfileRoute = FIT_PROFILE_ROUTE;
  protected readonly periodSwitcher = computed(() => [
    this.option('allTime', false),
    this.option('currentSeason', true),
  ]);
  protected readonly filterValues = computed(() =>
    (['', 'ageGroup', 'likeMe'] as const).map((value) => this.option(value || 'everyone', value)),
  );
  protected readonly showFilterManagement = signal(false);

  /** The chosen period and filter. Every click creates a new object, so even the selected option reloads the list. */
  protected readonly choice = linkedSignal(() => ({
    isSeason: !this.allTimeFilter(),
    selectedFilter: '' as XpLeaderboardFilter,
  }));
  protected readonly filteredBy = computed(() => {
    const { isSeason, selectedFilter } = this.choice();
    const chosen = [
      this.periodSwitcher().find(({ value }) => value === isSeason),
      this.filterValues().find(({ value }) => value === selectedFilter),
    ];
    return chosen.map((option) => option?.displayValue).join(', ');
  });

  protected readonly request = rxResource({
    params: this.choice,
    stream: ({ params }) =>
      this.freshness.follow(() => this.xpService.getXpLeaderboardList(params.selectedFilter, params.isSeason)),
  });
  protected readonly xpLeaderboardSet = latestOf(this.request);

  constructor() {
    this.filterChosen
      .pipe(
        switchMap(() => timer(PANEL_LINGERS_MS)),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.showFilterManagement.set(false));
  }

  protected onSelectedOptionChange(isSeason: boolean): void {
    this.choice.update((choice) => ({ ...choice, isSeason }));
  }

  protected onFilterChange(selectedFilter: XpLeaderboardFilter): void {
    this.choice.update((choice) => ({ ...choice, selectedFilter }));
    this.filterChosen.next();
  }

  protected openModal(): void {
    this.dialogs.open(LearnAboutXpComponent);
  }

  protected navigateBack(): void {
    this.wayToWeeklyXp(this.minDate());
  }

  private option<Value>(name: string, value: Value) {
    return { displayValue: this.translation.instant(`leaderboard.${name}`), value };
  }
}
