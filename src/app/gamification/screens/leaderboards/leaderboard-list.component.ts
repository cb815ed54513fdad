import { Component, computed, inject, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { sameId } from '#core/ids';
import { createFromXp } from '../../leaderboard-entries';
import type { LeaderboardEntry, LeaderboardSet } from '../../leaderboard.records';
import { LeaderboardService } from '../../leaderboard.service';
import type { XpLeaderboardSet } from '../../xp.records';
import { ordinalOfPercentile } from '../percentile';

const figureOf = ({ score, xpPoints }: Pick<LeaderboardEntry, 'score' | 'xpPoints'>) => Number(score) || xpPoints;

/** The member's own figures, followed by the lines of a session's leaderboard or of the XP leaderboard. */
@Component({
  selector: 'app-leaderboard-list',
  imports: [TranslatePipe],
  template: `
    @if (own(); as own) {
      <ol class="card ranking">
        <li class="list-item is-own">
          <div class="main">
            <b>{{ 'leaderboard.you' | translate }}</b>
            @if (own.place) {
              <p lang="en">{{ own.place }} Percentile</p>
            }
          </div>
          @if (own.delta) {
            <span class="badge is-quiet">{{ own.delta }}</span>
          }
          <b class="figure">{{ own.figure }}</b>
        </li>
        @for (line of lines(); track $index) {
          <li class="list-item" [class.is-own]="line.isOwn" [attr.aria-current]="line.isOwn || null">
            <span class="place">#{{ line.rank }}</span>
            <span class="main">{{ line.name }}</span>
            @if (line.isOwn && own.isLeading && own.delta) {
              <span class="badge is-quiet">{{ own.delta }}</span>
            }
            <span>{{ line.figure }}</span>
          </li>
        }
      </ol>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .ranking {
      padding: var(--s2);
    }
    .list-item > :last-child {
      white-space: nowrap;
    }
  `,
})
export class LeaderboardListComponent {
  private readonly leaderboardService = inject(LeaderboardService);

  readonly leaderboardSet = input<LeaderboardSet>();
  readonly viewType = input<string>();
  readonly xpLeaderboardSet = input<XpLeaderboardSet>();

  private readonly leaderboardEntry = computed(() => {
    const [set, xpSet] = [this.leaderboardSet(), this.xpLeaderboardSet()];
    return xpSet ? createFromXp(xpSet) : set && this.leaderboardService.getLeaderboardEntry(set, this.viewType());
  });
  protected readonly own = computed(() => {
    const entry = this.leaderboardEntry();
    if (!entry) return undefined;
    const delta = Number(entry.scoreDelta) || 0;
    return {
      place: ordinalOfPercentile(entry.percentile, 'en'),
      delta: delta > 0 ? `+${delta}` : delta,
      figure: figureOf(entry),
      isLeading: Number(entry.rank) === 1,
    };
  });
  protected readonly lines = computed(() => {
    const { leaderBoardScore = [], memberId } = this.leaderboardEntry() ?? {};
    return leaderBoardScore.map((line) => ({ ...line, figure: figureOf(line), isOwn: sameId(line.id, memberId) }));
  });
}
