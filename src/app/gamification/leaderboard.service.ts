import { inject, Service } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { create, deserialize } from './leaderboard-entries';
import type { LeaderboardEntry, LeaderboardFilter, LeaderboardSet, LeaderboardSetAnswer } from './leaderboard.records';

@Service()
export class LeaderboardService {
  private readonly api = inject(ApiService);

  getLeaderboardSet(sessionId: number, { likeMe, dateRange }: LeaderboardFilter): Observable<LeaderboardSet> {
    const path = `/analyticsSvc/session-score/leaderboard/${sessionId}`;
    return this.api
      .request<LeaderboardSetAnswer>('GET', path, null, { query: { likeMe, dateRange } })
      .pipe(map(deserialize));
  }

  getLeaderboardEntry(set: LeaderboardSet, view: string | undefined): LeaderboardEntry {
    return create(set, view);
  }
}
