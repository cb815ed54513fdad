import { addDays, type Day, daysBetween, mondayOf } from '#core/time/days';
import type { Context } from '../../kit/context.ts';
import { type Phase, phaseOn, weeksBetween } from './phases.ts';
import { phasesIn, type Season, seasons } from './seasons.ts';

function daysInCommon(one: Phase, other: Phase): number {
  const start: Day = one.start > other.start ? one.start : other.start;
  return daysBetween(start, one.end < other.end ? one.end : other.end) + 1;
}

/**
 * Returns the former phase whose choices a new phase takes over: the same phase or, if there is none, the one with
 * which it has the most days in common.
 */
function forerunnerOf(phase: Phase, before: Phase[]): Phase | undefined {
  const overlapping = before.filter((former) => daysInCommon(former, phase) > 0);
  return (
    overlapping.find(({ id, type }) => id === phase.id && type === phase.type) ??
    overlapping.sort((one, other) => daysInCommon(other, phase) - daysInCommon(one, phase))[0]
  );
}

/**
 * Recalculates the phases after a change to the races. `before` contains the previous phases, which past weeks keep.
 */
export function rephase({ store, today }: Context, athleteId: number, before: Phase[]): void {
  const stored = store.get(seasons, athleteId);
  if (!stored) return;
  const monday = mondayOf(today(athleteId));
  const lastSunday = addDays(monday, -1);
  // Last week's phase continues if the races allow it, even if an earlier change has cut it short.
  const latest = phaseOn(before, lastSunday);
  const season: Season = { ...stored, past: before.filter(({ end }) => end < (latest?.start ?? monday)) };
  if (latest) {
    const relaid = phaseOn(phasesIn(store, season), lastSunday);
    const goesOn = relaid?.id === latest.id && relaid.type === latest.type;
    // A phase that is cut short no longer ends with its race.
    const cut = { ...latest, end: lastSunday, weeks: weeksBetween(latest.start, monday), race: undefined };
    if (!goesOn) season.past.push(latest.end > lastSunday ? cut : latest);
  }

  season.choices = {};
  for (const phase of phasesIn(store, season)) {
    // A phase that isn't over takes its choices from one that wasn't over either, as those choices are the latest.
    const forerunner = forerunnerOf(phase, phase.end < monday ? before : before.filter(({ end }) => end >= monday));
    const inherited = forerunner && stored.choices[forerunner.id];
    if (inherited) season.choices[phase.id] = inherited;
  }
  store.put(seasons, season);
}
