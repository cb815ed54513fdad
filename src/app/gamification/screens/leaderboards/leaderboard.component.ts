import { Component, computed, type ElementRef, inject, input, linkedSignal, signal, viewChild } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { WEEKLY_SUMMARY_ROUTE } from '#core/constants/routes';
import { injectWayUp } from '#core/platform/way-up';
import { latestOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import type { IconName } from '#core/icons/icon-names';
import { IconComponent } from '#core/icons/icon.component';
import { HorizontalSwitchComponent } from '#library/choice/horizontal-switch.component';
import { LoadErrorComponent } from '#library/load-error/load-error.component';
import type { LeaderboardFilter } from '../../leaderboard.records';
import { LeaderboardService } from '../../leaderboard.service';
import { FilterPanelComponent } from './filter-panel.component';
import { LeaderboardFilterManagementComponent } from './leaderboard-filter-management.component';
import { LeaderboardFilterValueComponent } from './leaderboard-filter-value.component';
import { LeaderboardListComponent } from './leaderboard-list.component';
import { LeaderboardRefInfoComponent } from './leaderboard-ref-info.component';

const DISCIPLINES: Record<string, { icon: IconName; color: string } | undefined> = {
  BIKE: { icon: 'bike', color: 'is-metal bike' },
  SWIM: { icon: 'swimming', color: 'is-metal swim' },
  RUN: { icon: 'run', color: 'is-metal run' },
};

/** Compares the member with other athletes who have completed the same session. */
@Component({
  selector: 'app-leaderboard',
  imports: [
    FilterPanelComponent,
    HorizontalSwitchComponent,
    IconComponent,
    LeaderboardFilterManagementComponent,
    LeaderboardFilterValueComponent,
    LeaderboardListComponent,
    LeaderboardRefInfoComponent,
    LoadErrorComponent,
  ],
  templateUrl: './leaderboard.component.html',
  styles: `
    .emblem,
    .about {
      border: 0;
    }
    .about {
      padding: var(--s4);
    }
    .score {
      --c: var(--sunken);
    }
    [aria-busy='true'] {
      opacity: 0.5;
    }
  `,
  host: { class: 'stack one-column', lang: 'en' },
})
export class LeaderboardComponent {
  private readonly wayUp = injectWayUp();
  private readonly leaderboardService = inject(LeaderboardService);
  private readonly freshness = inject(Freshness);
  private readonly backButton = viewChild.required<ElementRef<HTMLElement>>('back');

  /** The id of the session's leaderboard, from the page's address. */
  readonly sessionId = input.required<string>();

  protected readonly filter = signal<LeaderboardFilter>({ likeMe: true, dateRange: 'ALL_TIME' });
  protected readonly showFilterManagement = signal(false);
  protected readonly showRefInfo = signal(false);

  protected readonly request = rxResource({
    params: () => ({ sessionId: parseInt(this.sessionId(), 10), filter: this.filter() }),
    stream: ({ params }) =>
      this.freshness
        .follow(() => this.leaderboardService.getLeaderboardSet(params.sessionId, params.filter))
        .pipe(map((set) => ({ set, question: params }))),
  });
  private readonly answer = latestOf(this.request);
  protected readonly leaderboardSet = computed(() => this.answer()?.set);
  protected readonly discipline = computed(() => DISCIPLINES[this.leaderboardSet()?.sessionType ?? '']);

  protected readonly leaderboardViewTypes = ['First', 'Best', 'Average'].map((value) => ({
    value,
    displayValue: value,
  }));
  /**
   * The selected view. Another session or filter resets it to the default view of the new answer. If the same data are
   * read again, the member's choice stays.
   */
  protected readonly selectedLeaderboardViewType = linkedSignal<ReturnType<typeof this.answer>, string | undefined>({
    source: this.answer,
    computation: (answer, former) =>
      answer && answer.question === former?.source?.question ? former.value : answer?.set.defaultView,
  });
  protected readonly leaderboardScoreValue = computed(() => {
    const set = this.leaderboardSet();
    const view = this.selectedLeaderboardViewType();
    if (view === 'Average') return set?.avgScore;
    return view === 'Best' ? set?.bestScore : set?.firstTimeScore;
  });

  /** Shows the explanation. As its button disappears, the back button gets the focus, which scrolls to the top. */
  protected openRefInfo(): void {
    this.showRefInfo.set(true);
    this.backButton().nativeElement.focus();
  }

  protected navigateBack(): void {
    if (this.showRefInfo()) this.showRefInfo.set(false);
    else this.wayUp(WEEKLY_SUMMARY_ROUTE);
  }
}
