import type { AthleteProfile } from '#core/profile/profile.records';
import type { Day } from '#core/time/days';
import { type Athlete, athleteOf, athletes, type Thresholds } from '../account/members.ts';
import type { Context } from '../kit/context.ts';
import type { Store } from '../kit/store.ts';
import { yieldIn } from '../places/weather.ts';
import { kilogramsOf, type Sport } from '../prescriptions/zones.ts';
import { keepPlanned } from '../schedule/season/planner.ts';
import { assessments, confirmedEntriesOf, type Entry, entryOf, type Facts } from './entries.ts';
import { scoresOf } from './score.ts';
import { normalise, thresholdOf } from './thresholds.ts';

export const SCORE_FIELDS = { swim: 'equalizedSwimQor', bike: 'equalizedBikeQor', run: 'equalizedRunQor' } as const;
const HEART_RATE_FIELDS = { bike: 'bikeLthr', run: 'runLthr' } as const;

/**
 * Stores a new entry, or with an id replaces the athlete's entry of that id, and lets thresholds, score, heart rate
 * and plan follow. The caller has checked the facts against the bounds of its form.
 */
export function recordAssessment(context: Context, facts: Facts & { id?: number }): Entry {
  const entry = recordWithoutPlanning(context.store, facts);
  keepPlanned(context, athleteOf(context.store, entry.athleteId));
  return entry;
}

export function removeAssessment(context: Context, { id, athleteId, result }: Entry): void {
  context.store.remove(assessments, id);
  followNewest(context.store, athleteId, result.sport);
  keepPlanned(context, athleteOf(context.store, athleteId));
}

/** For the seed, whose histories end at the thresholds that were planned with. */
export function recordWithoutPlanning(store: Store, facts: Facts & { id?: number }): Entry {
  const { athleteId, result, kilograms, weather, day } = facts;
  const former = facts.id === undefined ? undefined : entryOf(store, athleteId, facts.id);
  const local = thresholdOf(result, kilograms);
  const normalised = normalise(local, weather);
  const scores = scoresOf(normalised, kilograms, athleteOf(store, athleteId).profile, day);
  const id = former?.id ?? store.nextId('assessments');
  const entry = store.put(assessments, { ...facts, id, local, normalised, scores });
  for (const sport of new Set([result.sport, (former ?? entry).result.sport])) followNewest(store, athleteId, sport);
  return entry;
}

/** For a result of which nothing else is known: at home, at the profile's weight, in weather that needs no correction. */
export function plainCircumstances(athlete: Athlete, day: Day, startMinute: number): Omit<Facts, 'result'> {
  const { id: athleteId, home: place } = athlete;
  const atHome = { celsius: 15, humidity: 50, elevationMeters: place?.elevationMeters ?? 0 };
  // The result may stem from anywhere, so a home in thin air must not raise it.
  const weather = yieldIn(atHome) < 1 ? { ...atHome, elevationMeters: 0 } : atHome;
  return { athleteId, day, startMinute, indoor: false, place, weather, kilograms: kilogramsOf(athlete) };
}

/** What the current assessments say. A discipline without one is left out. */
export function assessedThresholds(store: Store, athleteId: number): Partial<Thresholds> {
  const [[swim], [run]] = [confirmedEntriesOf(store, athleteId, 'swim'), confirmedEntriesOf(store, athleteId, 'run')];
  return { ...thresholdsIn(swim), ...thresholdsIn(run) };
}

function thresholdsIn(entry?: Entry): Partial<Thresholds> {
  const found = entry?.normalised;
  if (found?.sport === 'swim') return { swimSecondsPer100m: Math.round(found.secondsPer100m) };
  if (found?.sport !== 'run') return {};
  return { runSecondsPerKm: Math.round(found.secondsPerKm), runWatts: Math.round(found.watts) };
}

/** Without any entry the thresholds stay and the score goes. */
function followNewest(store: Store, athleteId: number, sport: Sport): void {
  const athlete = athleteOf(store, athleteId);
  const entries = confirmedEntriesOf(store, athleteId, sport);
  const [newest] = entries;
  const heartRate = entries.find((entry) => entry.heartRate)?.heartRate;

  const profile: AthleteProfile = { ...athlete.profile, [SCORE_FIELDS[sport]]: newest?.scores.equalizedQor };
  if (newest?.normalised.sport === 'bike') profile.bikeFtp = Math.round(newest.normalised.watts);
  if (heartRate && sport !== 'swim') profile[HEART_RATE_FIELDS[sport]] = heartRate;
  // A new member gets thresholds, and with them a season, only when onboarding is finished.
  const thresholds = athlete.thresholds && { ...athlete.thresholds, ...thresholdsIn(newest) };
  store.put(athletes, { ...athlete, profile, thresholds });
}
