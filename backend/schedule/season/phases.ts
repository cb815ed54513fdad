import type { CalendarPhase } from '#schedule/season.records';
import { addDays, type Day, daysBetween, mondayOf, sundayOf } from '#core/time/days';
import type { Race } from './races.ts';

/** A phase of the season, in whole weeks from Monday to Sunday. */
export interface Phase {
  /** The number of the phase's first week, so that the id stays the same when later phases change. */
  id: number;
  type: CalendarPhase['phaseType'];
  start: Day;
  end: Day;
  weeks: number;
  /** The Monday after the last week off or, if there was none, the season's first Monday. */
  trainingSince: Day;
  /** The A race with which the phase ends, if any. */
  race?: Race;
}

export const PREPARATION_WEEKS = 12;
export const DEVELOPMENT_WEEKS = 8;
const FIRST_MONDAY = '2001-01-01';

export const addWeeks = (day: Day, count: number): Day => addDays(day, 7 * count);
export const weeksBetween = (from: Day, to: Day): number => daysBetween(mondayOf(from), mondayOf(to)) / 7;
export const weekNumberOf = (day: Day): number => weeksBetween(FIRST_MONDAY, day);

/** Divides the season into phases: preparation before each A race, a week off after it, and development otherwise. */
export function layPhases(start: Day, until: Day, races: Race[], past: Phase[] = []): Phase[] {
  const phases = [...past];
  let monday = past.length > 0 ? addDays(past.at(-1)!.end, 1) : mondayOf(start);
  const followsRace = () => !!phases.at(-1)?.race;

  function add(type: Phase['type'], weeks: number, race?: Race): void {
    const end = sundayOf(addWeeks(monday, weeks - 1));
    const weekOff = phases.findLast((phase) => phase.type === 'gap');
    const trainingSince = weekOff ? addDays(weekOff.end, 1) : mondayOf(start);
    phases.push({ id: weekNumberOf(monday), type, start: monday, end, weeks, trainingSince, race });
    monday = addDays(end, 1);
  }

  for (const race of races.filter(({ priority }) => priority === 'A')) {
    if (race.day < monday) continue;
    const weeksLeft = () => weeksBetween(monday, race.day) + 1;
    if (followsRace() && weeksLeft() > 1) add('gap', 1);
    while (weeksLeft() > PREPARATION_WEEKS) add('devel', Math.min(DEVELOPMENT_WEEKS, weeksLeft() - PREPARATION_WEEKS));
    add('vantrix', weeksLeft(), race);
  }
  if (followsRace() && monday <= until) add('gap', 1);
  while (monday <= until) add('devel', DEVELOPMENT_WEEKS);
  return phases;
}

export const phaseOn = (phases: Phase[], day: Day): Phase | undefined =>
  phases.find(({ start, end }) => start <= day && day <= end);

export function mondaysBetween(from: Day, to: Day): Day[] {
  return Array.from({ length: weeksBetween(from, to) + 1 }, (_, week) => addWeeks(mondayOf(from), week));
}
