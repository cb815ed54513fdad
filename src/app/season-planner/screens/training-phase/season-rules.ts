import { sameId } from '#core/ids';
import { type Day, readDay } from '#core/time/days';
import type { Id } from '#schedule/schedule.records';
import type { PhaseRace, SeasonPlan, SeasonPlanWeek, TrainingPhase } from '#schedule/season.records';

/** The kit's colour classes for phases. */
export type PhaseClass = 'dev-phase' | 'prep-phase' | 'no-phase';

export interface EntirePhase {
  phase: TrainingPhase;
  /** The race for which the phase prepares, or a placeholder. Missing for a gap, which is listed as a phase too. */
  race?: PhaseRace;
  /** All weeks except `lastWeek`. */
  weeks: SeasonPlanWeek[];
  /** The last week, if it has a race. It is then shown in a block of its own. */
  lastWeek?: SeasonPlanWeek;
}

const phaseOf = (plan: SeasonPlan, id: Id | undefined) => plan.phases?.find(({ phaseId }) => sameId(phaseId, id));

/** Returns the colour class of a phase with these races. Development takes precedence over race preparation. */
export function phaseClassOf(races: readonly PhaseRace[]): PhaseClass {
  const has = (type: PhaseRace['raceType']) => races.some(({ raceType }) => raceType === type);
  if (has('Development')) return 'dev-phase';
  return has('Race Prep') ? 'prep-phase' : 'no-phase';
}

export const getPhaseBorder = (plan: SeasonPlan, week: SeasonPlanWeek): PhaseClass =>
  phaseClassOf(phaseOf(plan, week.phaseId)?.races ?? []);

export function getPhaseDetails(plan: SeasonPlan, phaseId: Id | undefined): EntirePhase | undefined {
  const phase = phaseOf(plan, phaseId);
  if (!phase) return undefined;
  const race = phase.races?.find(({ raceId }) => sameId(raceId, phase.raceId));
  const weeks = (plan.seasonSchedule ?? []).filter((week) => sameId(week.phaseId, phaseId));
  const lastWeek = weeks.at(-1);
  return lastWeek?.raceData ? { phase, race, weeks: weeks.slice(0, -1), lastWeek } : { phase, race, weeks };
}

/** Returns the id of a day's phase. A day before the season gets the first phase, and a day after it the last one. */
export function phaseIdOn(plan: SeasonPlan, day: Day): Id | undefined {
  const weeks = (plan.seasonSchedule ?? []).filter(({ phaseId }) => phaseOf(plan, phaseId));
  return (weeks.find(({ weekEndDate }) => (readDay(weekEndDate) ?? '') >= day) ?? weeks.at(-1))?.phaseId;
}

/** Formats "o'neill half-marathon" as "O'Neill Half-Marathon". */
export const raceTitleOf = ({ raceName }: Pick<PhaseRace, 'raceName'>): string =>
  (raceName ?? '').toLowerCase().replace(/(^|[ '’-])\p{L}/gu, (start) => start.toUpperCase());
