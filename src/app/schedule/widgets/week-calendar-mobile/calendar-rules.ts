import { addDays, type Day, daysBetween, readDay } from '#core/time/days';
import type { RaceBrief } from '../../race.records';
import type { CalendarPhase } from '../../season.records';

export interface BarSegment {
  phase: CalendarPhase;
  /** In per cent of the month: `offset` is the free space before this segment, and `width` the segment's length. */
  offset: number;
  width: number;
}

export const phaseNameKeys: Record<CalendarPhase['phaseType'], string> = {
  devel: 'lib.raceForm.developmentPhase',
  custom: 'lib.raceForm.racePrep',
  vantrix: 'lib.raceForm.racePrep',
  gap: 'lib.raceForm.noPhaseActive',
};

/** Returns the phase's type in lower case. The kit's colour classes have the same names. */
export const kindOf = ({ phaseType }: CalendarPhase) => phaseType.toLowerCase() as CalendarPhase['phaseType'];

export const startOf = (phase: CalendarPhase): Day => readDay(phase.raceStartDate) ?? '';
export const endOf = (phase: CalendarPhase): Day => readDay(phase.raceEndDate) ?? '';
export const raceDayOf = (race: RaceBrief): Day => readDay(race.raceDate) ?? '';

export const firstOfMonth = (day: Day): Day => `${day.slice(0, 7)}-01`;
export const lastOfMonth = (day: Day): Day => addDays(firstOfMonth(addDays(firstOfMonth(day), 31)), -1);

/** Returns the first day of the next month or, in December, the same day of January. */
export const inNextMonth = (day: Day): Day => (day.includes('-12-') ? addDays(day, 31) : addDays(lastOfMonth(day), 1));

/** Returns the same day of the previous month or, if that month is too short, its last day. */
export function inPreviousMonth(day: Day): Day {
  const last = addDays(firstOfMonth(day), -1);
  const same = last.slice(0, 8) + day.slice(8);
  return same < last ? same : last;
}

/** Returns the phase bar's segments for the month of `day`. Each is as wide as its phase's share of the month. */
export function barSegments(phases: CalendarPhase[], day: Day): BarSegment[] {
  const first = firstOfMonth(day);
  const length = daysBetween(first, lastOfMonth(day)) + 1;
  let covered = 0;
  return phases.flatMap((phase) => {
    const from = Math.max(daysBetween(first, startOf(phase)), covered);
    const to = Math.min(daysBetween(first, endOf(phase)) + 1, length);
    if (!(to > from)) return [];
    const offset = ((from - covered) * 100) / length;
    covered = to;
    return { phase, offset, width: ((to - from) * 100) / length };
  });
}

export const phaseOn = (phases: CalendarPhase[], day: Day): CalendarPhase | undefined =>
  phases.find((phase) => startOf(phase) <= day && day <= endOf(phase));

export const prioritised = (races: RaceBrief[]): RaceBrief[] => races.filter(({ racePriority }) => racePriority);

/** Returns the race on this day or, if there is none, the first listed race that takes place later in the phase. */
export function raceAhead(races: RaceBrief[], day: Day, phase: CalendarPhase): RaceBrief | undefined {
  const ahead = prioritised(races).filter((race) => raceDayOf(race) >= day && raceDayOf(race) <= endOf(phase));
  return ahead.find((race) => raceDayOf(race) === day) ?? ahead[0];
}
