import { addDays, type Day, daysBetween } from '#core/time/days';
import { stampOf } from '#diagnostics/stress/stamps';
import type { LoadKind, TrainingStressMetricsRow } from '#diagnostics/stress/stress.records';
import type { Context } from '../kit/context.ts';
import { sum } from '../kit/sum.ts';
import { SPORTS } from '../prescriptions/zones.ts';
import { seasons } from '../schedule/season/seasons.ts';
import { plannedStressOf, type Session } from '../schedule/sessions.ts';
import { effortsBetween } from './efforts.ts';

const FITNESS_DAYS = 42;
/**
 * The share of a day's residual stress that is left on the next day. With this value, seven hours of training a week
 * are "Moderate" on the chart's scale.
 */
const KEPT_SHARE = 0.75;
/** How many days before a requested range the calculation starts. Of earlier stress, less than a millionth is left. */
const RUN_UP_DAYS = FITNESS_DAYS + 49;

const toTenth = (value: number) => Math.round(value * 10) / 10;

/** Returns each day's residual stress and its means over 7 and 42 days, or over fewer days early in a season. */
function loadsOf(kind: LoadKind, dailyStress: number[]) {
  let left = 0;
  const residual = dailyStress.map((stress) => (left = stress + left * KEPT_SHARE));
  return residual.map((rts, index) => {
    const meanOver = (days: number) => {
      const values = residual.slice(Math.max(0, index + 1 - days), index + 1);
      return toTenth(sum(values) / values.length);
    };
    return { [`${kind}Rts`]: toTenth(rts), [`${kind}RtsSeven`]: meanOver(7), [`${kind}Drv`]: meanOver(FITNESS_DAYS) };
  });
}

const NOT_YET = { actualRts: null, actualRtsSeven: null, actualDrv: null };

/** Returns a row for each discipline and each day of the season from `from` to `to`, both included. */
export function dailyRowsOf(context: Context, athleteId: number, from: Day, to: Day): TrainingStressMetricsRow[] {
  const season = context.store.get(seasons, athleteId);
  if (!season) return [];
  const today = context.today(athleteId);
  const first = [season.start, addDays(from, -RUN_UP_DAYS)].sort()[1]!;
  const last = [season.plannedUntil, to].sort()[0]!;
  const days = Array.from({ length: daysBetween(first, last) + 1 }, (_, index) => addDays(first, index));
  const sessionsOn = Map.groupBy(effortsBetween(context.store, athleteId, first, last), ({ day }) => day);

  // An athlete who travels east may have trained on a day that hasn't begun at home.
  const hasBegun = (day: Day) => day <= today || !!sessionsOn.get(day)?.some(({ completion }) => completion);

  return SPORTS.flatMap((sport) => {
    const loads = (kind: LoadKind, stressOf: (session: Session) => number) =>
      loadsOf(
        kind,
        days.map((day) => sum((sessionsOn.get(day) ?? []).filter((one) => one.type === sport).map(stressOf))),
      );
    const actual = loads('actual', ({ completion }) => completion?.stress ?? 0);
    const planned = loads('planned', plannedStressOf);
    const blended = loads('blended', (one) => one.completion?.stress ?? (one.day < today ? 0 : plannedStressOf(one)));

    return days
      .map((day, index) => ({
        activityDate: stampOf(day),
        discipline: sport,
        ...(hasBegun(day) ? actual[index] : NOT_YET),
        ...planned[index],
        ...blended[index],
      }))
      .slice(Math.max(0, daysBetween(first, from)));
  });
}
