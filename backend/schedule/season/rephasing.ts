import { addDays, type Day, daysBetween, mondayOf, sundayOf } from '#core/time/days';
import type { Context } from '../../kit/context.ts';
import { type Phase, phaseOn, weeksBetween } from './phases.ts';
import type { Race } from './races.ts';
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
 * Recalculates the phases after a race was added or removed. `before` contains the previous phases, which past weeks
 * keep. If a past A race was removed, only the weeks up to that race keep them.
 */
export function rephase({ store, today }: Context, changed: Race, before: Phase[]): void {
  const stored = store.get(seasons, changed.athleteId);
  if (!stored) return;
  const monday = mondayOf(today(changed.athleteId));
  const raceSunday = changed.priority === 'A' && changed.day < monday ? sundayOf(changed.day) : undefined;
  const lastSunday = raceSunday ?? addDays(monday, -1);
  // The last of the phases to keep continues if the races allow it, even if an earlier change has cut it short.
  const latest = phaseOn(before, lastSunday);
  const season: Season = { ...stored, past: before.filter(({ end }) => end < (latest?.start ?? monday)) };
  if (latest) {
    const relaid = phaseOn(phasesIn(store, season), lastSunday);
    const goesOn = relaid?.id === latest.id && relaid.type === latest.type;
    // A phase that is cut short no longer ends with its race, and neither does one whose race was removed.
    const race = latest.end > lastSunday || latest.race?.id === changed.id ? undefined : latest.race;
    const weeks = weeksBetween(latest.start, lastSunday) + 1;
    if (!goesOn) season.past.push({ ...latest, end: lastSunday, weeks, race });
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
