import { computed, inject, type Signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { map, type Observable } from 'rxjs';
import { latestOf } from '#core/http/answer-of';
import { Freshness } from '#core/http/freshness';
import { afterPaint } from '#core/platform/after-paint';
import { readDay } from '#core/time/days';
import type { XpDayScore } from '#gamification/xp.records';
import { XpService } from '#gamification/xp.service';
import type { TrainingWeek } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { lastDayOf, rangeOf } from './week-rules';

/** Read anew whenever the week is. The former answer stays meanwhile, but never stands under another week. */
function figureOf<Figure>(week: Signal<TrainingWeek | undefined>, read: (weekStart: string) => Observable<Figure>) {
  let isFirst = true;
  const { today } = inject(Freshness);
  const reading = rxResource({
    // Over night a session may have been missed, while the week is the same.
    params: () => (today() && readDay(week()?.weekStart) ? { ...week()! } : undefined),
    stream: ({ params: { weekStart } }) => {
      // Building a grid takes as long as the request, so the two overlap. Filling it anew is quick, and goes first.
      const request = isFirst ? read(weekStart) : afterPaint(read(weekStart));
      isFirst = false;
      return request.pipe(map((figure) => ({ weekStart, figure })));
    },
  });
  const latest = latestOf(reading);
  const figure = computed(() => (latest()?.weekStart === week()?.weekStart ? latest()?.figure : undefined));
  return { figure, isComing: computed(() => reading.isLoading() && !figure()) };
}

/** A week's workload, and the experience points of `count` weeks from it. */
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
    /** Of the first week's days, Monday first. Null while they are on their way. */
    pointsAt: (place: number): XpDayScore | null => days()?.[place] ?? (score.isComing() ? null : {}),
  };
}
