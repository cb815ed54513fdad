import { inject, Service } from '@angular/core';
import { map, type Observable, tap } from 'rxjs';
import { ApiService } from '#core/http/api.service';
import { memberSignal } from '#core/session/member-signal';
import { type Day, mondayOf, sundayOf, today } from '#core/time/days';
import type { XpDayScore, XpLeaderboardFilter, XpLeaderboardSet, XpScore } from './xp.records';

@Service()
export class XpService {
  private readonly api = inject(ApiService);

  /** The score that was read last, by any screen and for any days. The progress card shows its totals. */
  readonly latestScore = memberSignal<XpScore | undefined>(undefined);

  getXpScoreByInterval(startDate: Day, endDate?: Day | null): Observable<XpScore | undefined> {
    const query = { startDate, endDate: endDate || undefined };
    return this.api.read<XpScore | null | undefined>('/athletesvcs/athlete/sessions/xp-score', { query }).pipe(
      map(deserializeExperiencePoints),
      tap((score) => score && this.latestScore.set(score)),
    );
  }

  /** Reads the points of the day's week, from Monday to Sunday. */
  getWeekXP(day: Day = today()): Observable<XpScore | undefined> {
    return this.getXpScoreByInterval(mondayOf(day), sundayOf(day));
  }

  getXpLeaderboardList(filter: XpLeaderboardFilter, season: boolean): Observable<XpLeaderboardSet> {
    const query = { season, ...(filter && { [filter]: true }) };
    return this.api
      .read<XpLeaderboardSet>('/athletesvcs/xp-leaderboard', { query })
      .pipe(map(deserializeLeaderboardSet));
  }
}

function addSessionMap(day: XpDayScore): void {
  day.sessionXpMap = new Map(day.sessionXp?.map((score) => [Number(score.sessionId), score]));
}

function deserializeExperiencePoints(score: XpScore | null | undefined): XpScore | undefined {
  if (!score) return undefined;
  if (score.dayScore?.sessionXp) addSessionMap(score.dayScore);
  for (const week of score.week ?? []) {
    if (week) (week.days ??= []).forEach(addSessionMap);
  }
  return score;
}

/** Throws if the list is missing. */
function deserializeLeaderboardSet({ member, leaderboard }: XpLeaderboardSet): XpLeaderboardSet {
  return { member, leaderboard: [...leaderboard] };
}
