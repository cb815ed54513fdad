import { sameId } from '#core/ids';
import { type Day, readDay } from '#core/time/days';
import type { Id } from '#schedule/schedule.records';
import type { PhaseRace, SeasonPlan, SeasonPlanWeek, TrainingPhase } from '#schedule/season.records';

/** The kit's colour classes. */
export type PhaseClass = 'dev-phase' | 'prep-phase' | 'no-phase';

export interface EntirePhase {
  phase: TrainingPhase;
  /** None in a time off. */
  race?: PhaseRace;
  /** All but `lastWeek`. */
  weeks: SeasonPlanWeek[];
  /** The last week, when a race gives it a block of its own. */
  lastWeek?: SeasonPlanWeek;
}

const phaseOf = (plan: SeasonPlan, id: Id | undefined) => plan.phases?.find(({ phaseId }) => sameId(phaseId, id));

/** Development goes before race preparation. */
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

/** Before the season that is its first phase, and after it its last. */
export function phaseIdOn(plan: SeasonPlan, day: Day): Id | undefined {
  const weeks = (plan.seasonSchedule ?? []).filter(({ phaseId }) => phaseOf(plan, phaseId));
  return (weeks.find(({ weekEndDate }) => (readDay(weekEndDate) ?? '') >= day) ?? weeks.at(-1))?.phaseId;
}

/** "o'neill half-marathon" reads "O'Neill Half-Marathon". */
export const raceTitleOf = ({ raceName }: Pick<PhaseRace, 'raceName'>): string =>
  (raceName ?? '').toLowerCase().replace(/(^|[ '’-])\p{L}/gu, (start) => start.toUpperCase());
