import { computed, inject, type Signal } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { lastAnswerOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { retriedResource } from '#core/http/retried-resource';
import { afterPaint } from '#core/platform/after-paint';
import { readDay } from '#core/time/days';
import type { XpDayScore } from '#gamification/xp.records';
import { XpService } from '#gamification/xp.service';
import type { TrainingWeek } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { lastDayOf, rangeOf } from './week-rules';

/**
 * Reads a figure for a week, such as its workload, and reads it again whenever the week itself has been read again.
 * Meanwhile, and if that fails, the week keeps its former figure.
 */
function figureOf<Figure>(week: Signal<TrainingWeek | undefined>, read: (weekStart: string) => Observable<Figure>) {
  let isFirst = true;
  const { today } = inject(Freshness);
  const reading = retriedResource({
    // Depends on the current day too: after midnight, a session may count as missed though the week hasn't changed.
    params: () => (today() && readDay(week()?.weekStart) ? { ...week()! } : undefined),
    stream: ({ params: { weekStart } }) => {
      // The first time, the grid takes as long to build as the request, so both run in parallel. Later, the grid is
      // updated quickly, and the request waits for it.
      const request = isFirst ? read(weekStart) : afterPaint(read(weekStart));
      isFirst = false;
      return request.pipe(map((figure) => ({ weekStart, figure })));
    },
  });
  const latest = lastAnswerOf(reading);
  const figure = computed(() => (latest()?.weekStart === week()?.weekStart ? latest()?.figure : undefined));
  return { figure, isComing: computed(() => reading.status() === 'loading' && !figure()) };
}

/** Returns a week's workload, and the experience points for `count` weeks, beginning with this one. */
export function injectWeekFigures(week: Signal<TrainingWeek | undefined>, count = () => 1) {
  const weekly = inject(WeeklyService);
  const xp = inject(XpService);
  const workload = figureOf(week, (weekStart) => weekly.weekWorkload(weekStart));
  const score = figureOf(week, (weekStart) => {
    const range = rangeOf(readDay(weekStart)!, count());
    return xp.getXpScoreByInterval(range.monday, lastDayOf(range));
  });
  const days = computed(() => score.figure()?.week?.[0]?.days);
  return {
    weekStats: workload.figure,
    xpScore: score.figure,
    /** Returns the points of the day at `place` in the first week, 0 being Monday. Null while they are loading. */
    pointsAt: (place: number): XpDayScore | null => days()?.[place] ?? (score.isComing() ? null : {}),
  };
}
