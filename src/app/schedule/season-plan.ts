import { sameId } from '#core/ids';
import { mondayOf, readDay } from '#core/time/days';
import { chunk, groupBy, keyBy } from './lists';
import type { Id } from './schedule.records';
import type { PhaseRace, SeasonPlan, SeasonPlanWeek } from './season.records';

const PLACEHOLDER_NAME = '--';

function weekKey(date: string): string {
  const day = readDay(date);
  return day ? mondayOf(day) : '';
}

/** Adds each race to its week, and arranges the weeks in rows. With a `phaseId`, the rows start after that phase. */
export function parsePlan(plan: SeasonPlan, phaseId: Id | null | undefined, weeksPerRow: number): SeasonPlan {
  if (!plan.seasonSchedule) return plan;
  const racesByPhase = keyBy(
    plan.phases ?? [],
    (phase) => phase.phaseId,
    (phase) => keyBy(phase.races ?? [], (race) => weekKey(race.raceDate)),
  );

  const seasonSchedule = plan.seasonSchedule.map((week) => withRace(week, racesByPhase[week.phaseId] ?? {}));
  const weeks = phaseId == null ? seasonSchedule : weeksAfter(seasonSchedule, phaseId);
  const rowData = chunk(weeks, weeksPerRow).map((row) => groupBy(row, (week) => week.phaseId));
  return { ...plan, seasonSchedule, rowData };
}

function withRace(week: SeasonPlanWeek, racesByWeek: Record<string, PhaseRace>): SeasonPlanWeek {
  const listed = racesByWeek[weekKey(week.weekdayStartDate)];
  const race = week.raceData ?? (listed?.raceName === PLACEHOLDER_NAME ? undefined : listed);
  if (!race) return week;
  return { ...week, raceData: race.raceCategory === 'A' ? { ...race, childRaces: Object.values(racesByWeek) } : race };
}

function weeksAfter(weeks: SeasonPlanWeek[], phaseId: Id): SeasonPlanWeek[] {
  const first = weeks.findIndex((week) => sameId(week.phaseId, phaseId));
  return first < 0 ? [] : weeks.slice(first).filter((week) => !sameId(week.phaseId, phaseId));
}
