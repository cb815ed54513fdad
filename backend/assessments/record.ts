import { addDays, type Day } from '#core/time/days';
import { type Athlete, athleteOf, athletes } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { yieldIn } from '../places/weather.ts';
import { fitnessOf, kilogramsOf, SPORTS } from '../prescriptions/zones.ts';
import { filesOf } from '../schedule/completion.ts';
import { linkFiles } from '../schedule/linking.ts';
import { keepPlanned } from '../schedule/season/planner.ts';
import { sessions, sessionsBetween } from '../schedule/sessions.ts';
import { assessedBy } from './assessed.ts';
import { followRemoved, followSaved, rememberEntries } from './corrections.ts';
import { assessments, confirmedEntriesOf, type Entry, entryOf, type Facts } from './entries.ts';
import { scoresOf } from './score.ts';
import { normalise, thresholdOf, trainingThresholdOf } from './thresholds.ts';

export const SCORE_FIELDS = { swim: 'equalizedSwimQor', bike: 'equalizedBikeQor', run: 'equalizedRunQor' } as const;

/**
 * Stores a new entry or, with an id, replaces the athlete's entry of that id. Then updates thresholds, scores, heart
 * rate zones and the plan. The caller must have checked the facts, as each form has limits of its own.
 */
export function recordAssessment(context: Context, facts: Facts & { id?: number }): Entry {
  const { store } = context;
  const former = facts.id === undefined ? undefined : entryOf(store, facts.athleteId, facts.id);
  rememberEntries(store, facts.athleteId);
  const entry = recordWithoutPlanning(store, facts);
  followSaved(store, entry, former?.isWaiting ? undefined : former);
  followThresholds(context, entry.athleteId);
  return entry;
}

export function removeAssessment(context: Context, entry: Entry): void {
  const { store } = context;
  rememberEntries(store, entry.athleteId);
  store.remove(assessments, entry.id);
  followEntries(store, entry.athleteId);
  if (!entry.isWaiting) followRemoved(store, entry);
  followThresholds(context, entry.athleteId);
}

function followThresholds(context: Context, athleteId: number): void {
  const athlete = athleteOf(context.store, athleteId);
  followHeartRate(context, athlete);
  keepPlanned(context, athlete);
}

const WEEKS_OF_HEART_ZONES = 12;

/**
 * Calculates the heart rate zones of recent sessions that were recorded while the threshold heart rate was unknown.
 * These zones also follow later changes to the threshold, such as the correction of a typing mistake. The sessions'
 * scores stay as they are.
 */
function followHeartRate({ store, today }: Context, athlete: Athlete): void {
  const [first, last] = [addDays(today(athlete.id), -7 * WEEKS_OF_HEART_ZONES), addDays(today(athlete.id), 1)];
  for (const session of sessionsBetween(store, athlete.id, first, last)) {
    const { completion, type } = session;
    if (!completion?.recorded || (completion.fitness.heartRate && !completion.fitness.isLaterHeartRate)) continue;
    const { heartRate } = fitnessOf(athlete, type);
    if (heartRate === completion.fitness.heartRate) continue;
    const fitness = { ...completion.fitness, heartRate, isLaterHeartRate: true };
    const judged = linkFiles(store, { ...session, completion: { ...completion, fitness } }, filesOf(store, session));
    const { recorded } = judged.completion!;
    store.put(sessions, { ...session, completion: { ...completion, fitness, recorded } });
  }
}

function workedOut<Known extends Facts>(facts: Known, { profile }: Athlete) {
  const { result, kilograms, weather, day } = facts;
  const local = trainingThresholdOf(result, kilograms);
  const scores = scoresOf(normalise(thresholdOf(result, kilograms), weather), kilograms, profile, day);
  return { ...facts, local, normalised: normalise(local, weather), scores };
}

/**
 * Stores an entry and updates thresholds and scores, but not the plan. That is enough for the seed, which has already
 * planned with these thresholds, and for an entry that waits to be confirmed, which changes no thresholds.
 */
export function recordWithoutPlanning(store: Store, facts: Facts & { id?: number }): Entry {
  const { athleteId } = facts;
  const former = facts.id === undefined ? undefined : entryOf(store, athleteId, facts.id);
  const id = former?.id ?? store.nextId('assessments');
  const entry = store.put(assessments, workedOut({ ...facts, id }, athleteOf(store, athleteId)));
  followEntries(store, athleteId);
  return entry;
}

/**
 * For how many days a new weight also changes the entries from sign-up. In this time, it is probably a correction.
 * Later, the athlete has gained or lost weight.
 */
const DAYS_TO_CORRECT = 28;

/** Calculates all entries again after a correction to the date of birth, gender or weight. */
export function workOutAnew({ store, today }: Context, former: Athlete): void {
  const athlete = athleteOf(store, former.id);
  rememberEntries(store, athlete.id);
  const firstDay = addDays(today(athlete.id), -DAYS_TO_CORRECT);
  for (const entry of store.ownedBy(assessments, athlete.id)) {
    // Allow for a small difference, as a change of units rounds the weight in the profile.
    const hasProfileWeight = Math.abs(entry.kilograms - kilogramsOf(former)) < 0.5;
    const isCorrected = entry.isFromOnboarding && entry.day >= firstDay && hasProfileWeight;
    const kilograms = isCorrected ? kilogramsOf(athlete) : entry.kilograms;
    store.put(assessments, workedOut({ ...entry, kilograms }, athlete));
  }
  followEntries(store, athlete.id);
}

/** Returns what is assumed if a result's circumstances are unknown: at home, the profile's weight, neutral weather. */
export function plainCircumstances(athlete: Athlete, day: Day, startMinute: number): Omit<Facts, 'result'> {
  const { id: athleteId, home: place } = athlete;
  const atHome = { celsius: 15, humidity: 50, elevationMeters: place?.elevationMeters ?? 0 };
  // The test may have been done elsewhere, so the altitude of the athlete's home must not raise its result.
  const weather = yieldIn(atHome) < 1 ? { ...atHome, elevationMeters: 0 } : atHome;
  return { athleteId, day, startMinute, indoor: false, place, weather, kilograms: kilogramsOf(athlete) };
}

/** Sets the athlete's thresholds, heart rates and scores to those of the newest confirmed entries. */
export function followEntries(store: Store, athleteId: number): void {
  const entries = SPORTS.flatMap((sport) => confirmedEntriesOf(store, athleteId, sport));
  store.put(athletes, assessedBy(athleteOf(store, athleteId), entries));
}
