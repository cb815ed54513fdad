import { addDays, type Day, mondayOf, sundayOf } from '#core/time/days';
import { type Athlete, athleteOf, athletes } from '../../account/members.ts';
import { trainingDaysOf } from '../../account/training-choices.ts';
import type { Context } from '../../kit/context.ts';
import type { Store, Table } from '../../kit/store.ts';
import { recipeFor } from '../../prescriptions/prescribe.ts';
import { displaced, isSettled, type Original, originals, planAnew } from '../originals.ts';
import { fromRecipe, newSession, type Session, sessions } from '../sessions.ts';
import { choicesIn, hasSameDays } from './choices.ts';
import { formsOf } from './growth.ts';
import { layPattern } from './pattern.ts';
import { addWeeks, mondaysBetween, type Phase, phaseOn } from './phases.ts';
import { makeEntry } from './race-entries.ts';
import { races } from './races.ts';
import { phasesIn, phasesOf, planningBasisOf, type Season, seasons } from './seasons.ts';
import { type PlannedSession, planWeek } from './week-plan.ts';

const WEEKS_AHEAD = 26;

export function startSeason({ store, today }: Context, athleteId: number, start: Day): void {
  const season = { id: store.nextId('seasons'), athleteId, name: 'My Season', past: [], choices: {} };
  store.put(seasons, { ...season, start: mondayOf(start), plannedUntil: addWeeks(today(athleteId), WEEKS_AHEAD) });
}

/** Brings the plan for the next half year up to date. Returns the season's phases, or none without thresholds. */
export function keepPlanned(context: Context, athlete: Athlete): Phase[] {
  const { store } = context;
  const today = context.today(athlete.id);
  const isNew = !store.get(seasons, athlete.id);
  if (isNew) {
    if (!athlete.thresholds) return [];
    startSeason(context, athlete.id, today);
    for (const race of store.ownedBy(races, athlete.id)) makeEntry(store, athlete, race);
  }
  const season = holdThisWeek(context, athlete);
  const monday = mondayOf(today);
  const { plannedOn = season.start } = season;
  if (isNew || season.plannedUntil < today) {
    replan(context, athlete.id, today);
    leaveOutWhatIsOver(context, athlete.id);
  } else if (
    season.plannedUntil < addWeeks(today, WEEKS_AHEAD) ||
    season.plannedFor !== planningBasisOf(athlete, season) ||
    plannedOn < monday ||
    season.trainedSoFar !== trainedSoFar(context, athlete, season)
  ) {
    // At the first update in a week, today is planned again too: after a break, its sessions may ask for too much.
    replan(context, athlete.id, plannedOn < monday ? today : undefined);
    followUnits(store, athlete);
  }
  return phasesOf(store, athlete.id);
}

/** Returns the athlete's present form as a string. If it changes, as after a late upload, the plan is out of date. */
function trainedSoFar({ store, today }: Context, athlete: Athlete, season: Season): string {
  const present = today(athlete.id);
  return JSON.stringify(formsOf(store, athlete, season, present)(mondayOf(present)));
}

/**
 * Stores the days of this week's training, so that they stay the same if the athlete chooses other days. The new days
 * apply from next week or, in a season's first week, at once.
 */
function holdThisWeek(context: Context, athlete: Athlete): Season {
  const { store } = context;
  const today = context.today(athlete.id);
  const season = store.get(seasons, athlete.id)!;
  const monday = mondayOf(today);
  if (season.thisWeek?.monday === monday || season.start === monday) return season;
  const phase = phaseOn(phasesIn(store, season, today), today);
  if (!phase) return season;
  const choices = choicesIn(athlete, phase, season.choices[phase.id]);
  const { dayOff, bikeLongSessionDay, runLongSessionDay, hasStrength } = choices;
  const wishes = { ...choices.wishes };
  for (const { kind, weekday } of layPattern(choices)) wishes[kind.name] = { ...wishes[kind.name], weekday };
  const thisWeek = { monday, dayOff, bikeLongSessionDay, runLongSessionDay, hasStrength, wishes };
  return store.put(seasons, { ...season, thisWeek });
}

/** Removes today's planned sessions that are already over, so that a new plan doesn't start with missed ones. */
function leaveOutWhatIsOver({ store, today, minuteOfDay }: Context, athleteId: number): void {
  const [day, minute] = [today(athleteId), minuteOfDay(athleteId)];
  for (const { id, slot, startMinute, plannedSeconds } of store.between(sessions, athleteId, day, day)) {
    if (slot && startMinute + plannedSeconds / 60 < minute) store.remove(sessions, id);
  }
}

/** Converts swims to the athlete's unit, metres or yards, unless they are completed or a new plan has replaced them. */
function followUnits(store: Store, athlete: Athlete): void {
  const inYards = athlete.profile.measurementSystem === 'standard';
  function rewritten(session: Session): Session {
    const { type, title, recipe, completion, replaced } = session;
    if (type !== 'swim' || !recipe || completion || !!recipe.inYards === inYards) return session;
    return { ...session, ...fromRecipe({ ...recipe, inYards }), title, replaced: replaced && rewritten(replaced) };
  }
  for (const table of [sessions, originals, displaced]) {
    for (const session of store.ownedBy(table, athlete.id)) {
      const after = rewritten(session);
      if (after !== session) store.put(table, after);
    }
  }
}

/**
 * Stores an athlete's new choices and updates the plan. If the day off or a long day has changed, notes for which days
 * the athlete had chosen the sessions' weekdays, so that all of these apply again once the former days are back.
 */
export function followChoices(context: Context, before: Athlete, after: Athlete): Athlete {
  const { store } = context;
  if (store.get(seasons, before.id)) holdThisWeek(context, before);
  const { wishedFor = trainingDaysOf(before.profile) } = after;
  const isUpToDate = hasSameDays(wishedFor, trainingDaysOf(after.profile));
  const athlete = store.put(athletes, { ...after, wishedFor: isUpToDate ? undefined : wishedFor });
  keepPlanned(context, athlete);
  return athlete;
}

/**
 * Plans again from a day on, by default from tomorrow. Sessions that somebody has moved, rewritten, deleted or
 * completed stay as they are.
 */
export function replan(context: Context, athleteId: number, from = addDays(context.today(athleteId), 1)): void {
  const { store } = context;
  const season = store.get(seasons, athleteId);
  if (!season) return;
  const furthest = addWeeks(context.today(athleteId), WEEKS_AHEAD);
  const ownRaces = store.ownedBy(races, athleteId);
  const until = [season.plannedUntil, furthest, ...ownRaces.map(({ day }) => day)].sort().at(-1)!;
  planUntil(context, athleteOf(store, athleteId), from, phasesIn(store, season, until).at(-1)!.end);
}

/**
 * Plans an athlete's season from a day up to a Sunday, where the plan then ends. If `from` is in the past, the sessions
 * planned from then until today count as done, not as missed.
 */
export function planUntil(context: Context, athlete: Athlete, from: Day, until: Day): void {
  const { store } = context;
  const today = context.today(athlete.id);
  const season = store.get(seasons, athlete.id)!;
  const ownRaces = store.ownedBy(races, athlete.id);
  const phases = phasesIn(store, season, until);
  const formsBefore = formsOf(store, athlete, season, from < today ? from : today);
  for (const monday of mondaysBetween(from, until)) {
    const phase = phaseOn(phases, monday)!;
    const choices = choicesIn(athlete, phase, season.choices[phase.id]);
    const held =
      monday === season.thisWeek?.monday ? { ...choices, wishedFor: undefined, ...season.thisWeek } : choices;
    const planned = planWeek(athlete, monday, phase, held, ownRaces, formsBefore(monday));
    fillWeek(store, athlete, monday, from, planned);
  }
  store.put(seasons, {
    ...season,
    plannedUntil: until,
    plannedOn: today,
    plannedFor: planningBasisOf(athlete, season),
    trainedSoFar: trainedSoFar(context, athlete, season),
  });
}

interface Former extends Session {
  original?: Original;
}

/** Sessions that a new plan no longer contains. If a later plan has their slot again, they return with their notes. */
const withdrawn: Table<Former> = { ...sessions, name: 'withdrawn-sessions' };

function fillWeek(store: Store, athlete: Athlete, monday: Day, from: Day, planned: PlannedSession[]): void {
  const weekIn = <Row extends Session>(table: Table<Row>) =>
    store.between(table, athlete.id, monday, sundayOf(monday)).filter(({ slot }) => slot?.week === monday);
  const changed = weekIn(originals);
  const decided = changed.filter((original) => isSettled(store, original));
  const isToStay = ({ id, day, completion }: Session) =>
    day < from || !!completion || decided.some((original) => original.id === id);

  const present = weekIn(sessions);
  const settled = new Set([...decided, ...present.filter(isToStay)].map(({ slot }) => slot!.name));
  const replaced = present
    .filter((session) => !isToStay(session))
    .map((session): Former => ({ ...session, original: changed.find(({ id }) => id === session.id) }));
  const open = [...weekIn(withdrawn), ...replaced];
  const former = new Map(open.map((session) => [session.slot!.name, session]));
  for (const { id } of open) for (const table of [originals, withdrawn]) store.remove(table, id);
  // The sessions to remove at the end, unless they are planned again. Don't remove any without need: after a removal,
  // the store must calculate all views of the sessions again.
  const removed = new Set(open.map(({ id }) => id));

  for (const { kind, discipline, day, startMinute, indoor, stackId, level, seconds } of planned) {
    if (day < from || settled.has(kind.name)) continue;
    // Keep the id, by which conversations and notifications refer to the session.
    const before = former.get(kind.name);
    const { id, athleteNote, coachNote, revertedFromId } = before ?? {};
    former.delete(kind.name);
    const session = newSession(store, {
      ...{ id, athleteNote, coachNote, revertedFromId },
      athleteId: athlete.id,
      day,
      startMinute,
      indoor,
      type: discipline,
      origin: 'plan',
      slot: { week: monday, name: kind.name },
      ...fromRecipe(recipeFor(athlete, stackId, level, { seconds })),
    });
    removed.delete(session.id);
    if (before?.original) planAnew(store, session, before, before.original);
    else store.put(sessions, session);
  }
  for (const id of removed) store.remove(sessions, id);
  for (const session of former.values()) store.put(withdrawn, session);
}
