import { isDeepStrictEqual } from 'node:util';
import { addDays, type Day, mondayOf, sundayOf } from '#core/time/days';
import { type Athlete, athleteOf, athletes } from '../../account/members.ts';
import type { Context } from '../../kit/context.ts';
import type { Store } from '../../kit/store.ts';
import { recipeFor } from '../../prescriptions/prescribe.ts';
import { originals } from '../originals.ts';
import { fromRecipe, newSession, type Session, sessions } from '../sessions.ts';
import { choicesIn, hasSameDays, usualChoices, withoutWeekdays } from './choices.ts';
import { addWeeks, mondaysBetween, type Phase } from './phases.ts';
import { makeEntry } from './race-entries.ts';
import { races } from './races.ts';
import { phasesIn, phasesOf, planningBasisOf, seasons } from './seasons.ts';
import { isFree, isLong, type PlannedSession, planWeek } from './week-plan.ts';

const WEEKS_AHEAD = 26;

export function startSeason({ store, today }: Context, athleteId: number, start: Day): void {
  const season = { id: store.nextId('seasons'), athleteId, name: 'My Season', past: [], choices: {} };
  store.put(seasons, { ...season, start: mondayOf(start), plannedUntil: addWeeks(today(), WEEKS_AHEAD) });
}

/** The athlete's phases, with the plan brought up to date and half a year ahead. None without thresholds. */
export function keepPlanned(context: Context, athlete: Athlete): Phase[] {
  const { store, today } = context;
  const season = store.get(seasons, athlete.id);
  if (!season) {
    if (!athlete.thresholds) return [];
    startSeason(context, athlete.id, today());
    for (const race of store.ownedBy(races, athlete.id)) makeEntry(store, athlete, race);
    replan(context, athlete.id, today());
  } else if (season.plannedUntil < today()) {
    replan(context, athlete.id, today());
  } else if (
    season.plannedUntil < addWeeks(today(), WEEKS_AHEAD) ||
    season.plannedFor !== planningBasisOf(athlete, season)
  ) {
    replan(context, athlete.id);
    followUnits(store, athlete);
  }
  return phasesOf(store, athlete.id);
}

/** What was left alone is written in the athlete's unit all the same. Completed swims stay as they were swum. */
function followUnits(store: Store, athlete: Athlete): void {
  const inYards = athlete.profile.measurementSystem === 'standard';
  function rewritten(session: Session): Session {
    const { type, title, recipe, completion, replaced } = session;
    if (type !== 'swim' || !recipe || completion || !!recipe.inYards === inYards) return session;
    return { ...session, ...fromRecipe({ ...recipe, inYards }), title, replaced: replaced && rewritten(replaced) };
  }
  for (const table of [sessions, originals]) {
    for (const session of store.ownedBy(table, athlete.id)) {
      const after = rewritten(session);
      if (after !== session) store.put(table, after);
    }
  }
}

/** Other days or another volume lay the pattern anew. The plan follows whatever has changed. */
export function followChoices(context: Context, before: Athlete, after: Athlete): void {
  const [former, present] = [usualChoices(before), usualChoices(after)];
  const isSameWeek = hasSameDays(former, present) && isDeepStrictEqual(former.volume, present.volume);
  const slotWishes = isSameWeek ? after.slotWishes : withoutWeekdays(present.wishes);
  keepPlanned(context, context.store.put(athletes, { ...after, slotWishes }));
}

/**
 * Plans anew from a day on, tomorrow unless said otherwise: for when races or a phase's preferences have changed.
 * What somebody has moved, edited, deleted, commented on or completed stays as it is.
 */
export function replan({ store, today }: Context, athleteId: number, from = addDays(today(), 1)): void {
  const season = store.get(seasons, athleteId);
  if (!season) return;
  const ownRaces = store.ownedBy(races, athleteId);
  const until = [season.plannedUntil, addWeeks(today(), WEEKS_AHEAD), ...ownRaces.map(({ day }) => day)].sort().at(-1)!;
  planUntil(store, athleteOf(store, athleteId), from, phasesIn(store, season, until).at(-1)!.end);
}

/** Plans an athlete's season from a day up to a Sunday, where the plan then ends. */
export function planUntil(store: Store, athlete: Athlete, from: Day, until: Day): void {
  const season = store.get(seasons, athlete.id)!;
  const ownRaces = store.ownedBy(races, athlete.id);
  for (const phase of phasesIn(store, season, until).filter(({ start, end }) => end >= from && start <= until)) {
    const choices = choicesIn(athlete, phase, season.choices[phase.id]);
    for (const monday of mondaysBetween(
      phase.start > from ? phase.start : from,
      phase.end < until ? phase.end : until,
    )) {
      const planned = planWeek(athlete, monday, phase, choices, ownRaces);
      fillWeek(store, athlete, monday, from, planned, (day) => isFree(day, choices, ownRaces));
    }
  }
  store.put(seasons, { ...season, plannedUntil: until, plannedFor: planningBasisOf(athlete, season) });
}

function fillWeek(
  store: Store,
  athlete: Athlete,
  monday: Day,
  from: Day,
  planned: PlannedSession[],
  canTrainOn: (day: Day) => boolean,
): void {
  const changed = store.between(originals, athlete.id, monday, sundayOf(monday));
  const present = store.between(sessions, athlete.id, monday, sundayOf(monday)).filter((s) => s.slot?.week === monday);
  const isSettled = ({ id, day, completion, athleteNote, coachNote }: Session) =>
    day < from || !!(completion || athleteNote || coachNote) || changed.some((original) => original.id === id);

  const taken = new Set([...changed, ...present.filter(isSettled)].map(({ slot }) => slot?.name));
  const open = present.filter((session) => !isSettled(session));
  for (const { id } of open) store.remove(sessions, id);

  const formerOf = ({ kind }: PlannedSession) => open.find(({ slot }) => slot?.name === kind.name);
  /** What its new day cannot take any more stays on its old one, or where the other long session has come from there. */
  function dayFor(wanted: PlannedSession): Day | undefined {
    if (wanted.day >= from) return wanted.day;
    const oldDay = formerOf(wanted)?.day;
    const other = isLong(wanted) && planned.find((each) => each.day === oldDay && isLong(each));
    return (other && formerOf(other)?.day) || oldDay;
  }

  for (const wanted of planned) {
    const { kind, discipline, stackId, level, seconds } = wanted;
    const slot = kind.name;
    const former = formerOf(wanted);
    const day = dayFor(wanted);
    if (!day || taken.has(slot) || !canTrainOn(day)) continue;
    const { startMinute, indoor } = (day !== wanted.day && former) || wanted;
    const session = newSession(store, {
      // Conversations and notifications know a session by its id.
      id: former?.id,
      athleteId: athlete.id,
      day,
      startMinute,
      indoor,
      type: discipline,
      origin: 'plan',
      slot: { week: monday, name: slot },
      ...fromRecipe(recipeFor(athlete, stackId, level, { seconds })),
    });
    store.put(sessions, session);
  }
}
