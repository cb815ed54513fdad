import { inject, type Signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { latestOf } from '#core/http/answer-of';
import { readDay } from '#core/time/days';
import { XpService } from '#gamification/xp.service';
import type { TrainingWeek } from '#schedule/schedule.records';
import { WeeklyService } from '#schedule/weekly.service';
import { lastDayOf, rangeOf } from './week-rules';

/** A week's workload and the experience points of `count` weeks from it, read anew whenever the week is. */
export function injectWeekFigures(week: Signal<TrainingWeek | undefined>, count = () => 1) {
  const weekly = inject(WeeklyService);
  const xp = inject(XpService);
  const params = () => (readDay(week()?.weekStart) ? week() : undefined);

  const workload = rxResource({ params, stream: ({ params: { weekStart } }) => weekly.weekWorkload(weekStart) });
  const points = rxResource({
    params,
    stream: ({ params: { weekStart } }) => {
      const range = rangeOf(readDay(weekStart)!, count());
      return xp.getXpScoreByInterval(range.monday, lastDayOf(range));
    },
  });
  return { weekStats: latestOf(workload), xpScore: latestOf(points) };
}
