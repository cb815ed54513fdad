import { type Day, sundayOf } from '#core/time/days';
import type { WeekWorkload } from '#schedule/schedule.records';
import { hoursAndMinutes, wireDay } from '../kit/clock.ts';
import { sum } from '../kit/sum.ts';
import { isScored, plannedStressOf, type Session } from './sessions.ts';

/** Returns the planned time of a week's training, without its races. */
export function plannedSecondsOf(week: Session[]) {
  const of = (...types: Session['type'][]) =>
    sum(week.filter(({ type }) => types.includes(type)).map(({ plannedSeconds }) => plannedSeconds));
  const seconds = { swim: of('swim'), bike: of('bike'), run: of('run'), other: of('strength', 'other') };
  return { ...seconds, total: sum(Object.values(seconds)) };
}

/** Whether a session counts for the score: it is completed, or its day is before `missedBefore`. */
const isDue = (session: Session, missedBefore: Day): boolean =>
  isScored(session) && (!!session.completion || session.day < missedBefore);

/**
 * Returns the mean score of the sessions that were due so far, weighted by their planned stress. A missed session
 * counts as 0. A week has no score before its first session is due.
 */
export function weekScoreOf(week: Session[], missedBefore: Day): number | undefined {
  const due = week.filter((session) => isDue(session, missedBefore));
  if (!due.length) return undefined;
  const earned = sum(due.map((session) => plannedStressOf(session) * (session.completion?.score ?? 0)));
  return Math.round(earned / sum(due.map(plannedStressOf))) || 0;
}

export function workloadOf(monday: Day, week: Session[], missedBefore: Day): WeekWorkload {
  const { swim, bike, run, other, total } = plannedSecondsOf(week);
  return {
    achievements: weekScoreOf(week, missedBefore),
    weekStart: wireDay(monday),
    weekEnd: wireDay(sundayOf(monday)),
    totalPlannedTime: hoursAndMinutes(total),
    swim: { planned: hoursAndMinutes(swim) },
    bike: { planned: hoursAndMinutes(bike) },
    run: { planned: hoursAndMinutes(run) },
    other: { planned: hoursAndMinutes(other) },
  };
}
