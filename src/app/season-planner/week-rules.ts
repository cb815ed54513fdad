import type { ParamMap } from '@angular/router';
import { addDays, type Day, mondayOf, readDay, toDate } from '#core/time/days';
import type { XpDayScore } from '#gamification/xp.records';

/** The query parameters of the week pages. The page of a day gets them too, so that it can lead back to the weeks. */
export interface WeeklySummaryQuery {
  minDate: string;
  weeks: number;
  scrollYPosition?: number;
}

/** Consecutive weeks. The first begins on `monday`. */
export interface WeekRange {
  monday: Day;
  count: number;
}

export const weekQuery = (day: Day, weeks = 1): WeeklySummaryQuery => ({ minDate: String(toDate(day)), weeks });

/** Reads the query of a week page. A missing or invalid day becomes null, and a missing or invalid number 0. */
export function readWeekQuery(query: ParamMap): { day: Day | null; count: number; scrollY: number } {
  const whole = (name: string) => Math.max(0, parseInt(query.get(name) ?? '', 10) || 0);
  return { day: readDay(query.get('minDate')), count: whole('weeks'), scrollY: whole('scrollYPosition') };
}

export const lastDayOf = ({ monday, count }: WeekRange): Day => addDays(monday, 7 * count - 1);

/**
 * Returns how many weeks are shown before the week of the start date: 1 if an acting coach sees three weeks, else 0.
 */
export const weeksBeforeStart = (count: number, asCoach: boolean): number => (asCoach && count === 3 ? 1 : 0);

export function rangeOf(day: Day, count: number, asCoach = false): WeekRange {
  return { monday: addDays(mondayOf(day), -7 * weeksBeforeStart(count, asCoach)), count };
}

/** Returns the kit's colour class for a week's execution score. */
export const scoreClassOf = (score: number): string =>
  `tavrin-bg-${[50, 60, 70, 80].find((limit) => score <= limit) ?? 100}`;

export function dayPointsOf({ attained_xp, max_xp, sessionXp }: XpDayScore): { attained: number; max: number } {
  const sum = (name: 'attainedXp' | 'maxXp') => (sessionXp ?? []).reduce((all, one) => all + Number(one[name]), 0);
  return { attained: attained_xp ?? sum('attainedXp'), max: max_xp ?? sum('maxXp') };
}
