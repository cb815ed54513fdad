import { addDays, type Day } from '#core/time/days';
import { type Athlete, athleteOf, athletes, type Untested } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { yieldIn } from '../places/weather.ts';
import { fitnessOf, kilogramsOf, type Sport } from '../prescriptions/zones.ts';
import { filesOf } from '../schedule/completion.ts';
import { linkFiles } from '../schedule/linking.ts';
import { keepPlanned } from '../schedule/season/planner.ts';
import { sessions, sessionsBetween } from '../schedule/sessions.ts';
import { assessments, confirmedEntriesOf, type Entry, entryOf, type Facts } from './entries.ts';
import { scoresOf } from './score.ts';
import { normalise, thresholdOf, trainingThresholdOf } from './thresholds.ts';

export const SCORE_FIELDS = { swim: 'equalizedSwimQor', bike: 'equalizedBikeQor', run: 'equalizedRunQor' } as const;

/** The thresholds of an athlete without assessments. They include no threshold heart rate, as it can't be guessed. */
export const BEGINNER: Untested = {
  swimSecondsPer100m: 150,
  runSecondsPerKm: 390,
  runWatts: 200,
  bikeFtp: 140,
};

/**
 * Stores a new entry or, with an id, replaces the athlete's entry of that id. Then updates thresholds, scores, heart
 * rate zones and the plan. The caller must have checked the facts, as each form has limits of its own.
 */
export function recordAssessment(context: Context, facts: Facts & { id?: number }): Entry {
  const entry = recordWithoutPlanning(context.store, facts);
  followThresholds(context, entry.athleteId);
  return entry;
}

export function removeAssessment(context: Context, { id, athleteId }: Entry): void {
  context.store.remove(assessments, id);
  followEntries(context.store, athleteId);
  followThresholds(context, athleteId);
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

/** Rounds a pace, but leaves it exact enough to calculate the pace per mile or per 100 yards. */
const exactPace = (seconds: number): number => Math.round(seconds * 1000) / 1000;

/** Sets the athlete's thresholds, heart rates and scores to those of the newest confirmed entries. */
export function followEntries(store: Store, athleteId: number): void {
  const athlete = athleteOf(store, athleteId);
  const entriesIn = (sport: Sport) => confirmedEntriesOf(store, athleteId, sport);
  const [swims, rides, runs] = [entriesIn('swim'), entriesIn('bike'), entriesIn('run')];
  const [swim, ride, run] = [swims, rides, runs].map(([newest]) => newest?.normalised);
  const heartRateIn = (entries: Entry[]) => entries.find(({ heartRate }) => heartRate)?.heartRate;
  // Don't give new members thresholds before onboarding is finished, as a season starts once there are thresholds.
  const untested = athlete.thresholds && (athlete.untested ?? BEGINNER);
  store.put(athletes, {
    ...athlete,
    profile: {
      ...athlete.profile,
      bikeFtp: ride?.sport === 'bike' ? Math.round(ride.watts) : untested?.bikeFtp,
      bikeLthr: heartRateIn(rides) ?? untested?.bikeLthr,
      runLthr: heartRateIn(runs) ?? untested?.runLthr,
      equalizedSwimQor: swims[0]?.scores.equalizedQor,
      equalizedBikeQor: rides[0]?.scores.equalizedQor,
      equalizedRunQor: runs[0]?.scores.equalizedQor,
    },
    thresholds: untested && {
      swimSecondsPer100m: swim?.sport === 'swim' ? exactPace(swim.secondsPer100m) : untested.swimSecondsPer100m,
      runSecondsPerKm: run?.sport === 'run' ? exactPace(run.secondsPerKm) : untested.runSecondsPerKm,
      runWatts: run?.sport === 'run' ? Math.round(run.watts) : untested.runWatts,
    },
  });
}
