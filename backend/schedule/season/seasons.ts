import type { Day } from '#core/time/days';
import type { PhasePreferences } from '#schedule/season.records';
import type { Athlete } from '../../account/members.ts';
import type { Store, Table } from '../../kit/store.ts';
import { stackById } from '../../prescriptions/stacks.ts';
import { layPhases, type Phase } from './phases.ts';
import { races } from './races.ts';

export type TrainingPreferences = Omit<PhasePreferences, 'phaseId' | 'raceId' | 'seasonPlanId' | 'athleteId'>;

/** Each athlete has one, which runs on for as long as the athlete trains. */
export interface Season {
  id: number;
  athleteId: number;
  name: string;
  start: Day;
  plannedUntil: Day;
  /** What the athlete was like when it was last planned, to tell when it is out of date. */
  plannedFor?: string;
  /** By phase id, where they differ from the profile's. */
  preferences: Record<number, TrainingPreferences>;
}

export const seasons: Table<Season> = { name: 'seasons', id: (season) => season.athleteId };

export function phasesOf(store: Store, athleteId: number): Phase[] {
  const season = store.get(seasons, athleteId);
  return season ? layPhases(season.start, season.plannedUntil, store.ownedBy(races, athleteId)) : [];
}

export function preferencesIn(athlete: Athlete, season: Season, phase: Phase): TrainingPreferences {
  return season.preferences[phase.id] ?? usualPreferences(athlete);
}

export function planningBasisOf(athlete: Athlete): string {
  return JSON.stringify([usualPreferences(athlete), athlete.thresholds, athlete.profile.measurementSystem]);
}

/** The athlete's longest session, measured against what the discipline's long stack asks for. */
function usualVolume(longStackId: string, longestSeconds?: number) {
  if (longestSeconds === undefined) return 'standard';
  const [shortest, longest] = stackById(longStackId)!.minutes;
  if (longestSeconds < shortest * 60) return 'low';
  return longestSeconds > longest * 60 ? 'high' : 'standard';
}

function usualPreferences({ profile, longestSeconds }: Athlete): TrainingPreferences {
  return {
    phaseTrainingPreferences: profile.phaseTrainingPreferences ?? 'sbr',
    trainingDaysPerWeek: profile.trainingDaysPerWeek ?? 0,
    k2vFactor: profile.k2vFactor ?? 'false',
    dayOff: profile.dayOff ?? 'mon',
    bikeLongSessionDay: profile.bikeLongSessionDay ?? 'sat',
    runLongSessionDay: profile.runLongSessionDay ?? 'sun',
    swimVolumePreference: usualVolume('S.Endurance', longestSeconds?.swim),
    bikeVolumnPreferece: usualVolume('B.Long', longestSeconds?.bike),
    runVolumePreference: usualVolume('R.Long', longestSeconds?.run),
  };
}
