import { type Day, readDay } from '#core/time/days';
import type { WeekWorkload } from '#schedule/schedule.records';

export interface WeekScore {
  start: Day | null;
  end: Day | null;
  score?: number;
}

/** Converts the back end's weeks, which begin with the newest, to scores that begin with the oldest. */
export function weekScoresOf(weeks: (WeekWorkload | undefined)[]): WeekScore[] {
  return weeks
    .filter((week) => !!week)
    .map(({ weekStart, weekEnd, achievements }) => ({
      start: readDay(weekStart),
      end: readDay(weekEnd),
      score: achievements,
    }))
    .reverse();
}

/** Returns the mean score. Weeks without a score are ignored, but a week in which everything was missed counts as 0. */
export function averageOf(scores: (number | undefined)[]): number | undefined {
  const scored = scores.filter((score) => score !== undefined);
  return scored.length ? Math.round(scored.reduce((sum, score) => sum + score) / scored.length) : undefined;
}

/** Returns the kit's colour class for the bar of a score. */
export function getType(score: number | undefined): string {
  if (score === undefined || score < 0 || score > 100) return '';
  if (score < 20) return 'bg-danger';
  if (score < 50) return 'bg-orange';
  return score < 80 ? 'bg-warning' : 'bg-success';
}
