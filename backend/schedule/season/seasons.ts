import type { Day } from '#core/time/days';
import { bikeToRunFactors } from '../../account/bike-to-run.ts';
import type { Athlete } from '../../account/members.ts';
import { trainingPreferencesOf } from '../../account/training-choices.ts';
import type { Store, Table } from '../../kit/store.ts';
import { type Choices, type PhaseChoices, usualChoices } from './choices.ts';
import { layPhases, type Phase } from './phases.ts';
import { races } from './races.ts';

/** An athlete's only season, which continues for as long as the athlete trains. */
export interface Season {
  id: number;
  athleteId: number;
  name: string;
  start: Day;
  /** The phases that were over when the races last changed. Later phases aren't stored, but calculated. */
  past: Phase[];
  plannedUntil: Day;
  plannedOn?: Day;
  /** The result of `planningBasisOf` at the last planning. If it has changed since, the plan is out of date. */
  plannedFor?: string;
  /**
   * The result of the planner's `trainedSoFar` at the last planning. If it has changed since, the plan is out of date,
   * too.
   */
  trainedSoFar?: string;
  /** The choices for individual phases, by phase id, as far as they differ from the athlete's usual ones. */
  choices: Record<number, PhaseChoices>;
  /** The days that this week keeps, even if the athlete chooses others meanwhile. */
  thisWeek?: Omit<Choices, 'sports' | 'k2v' | 'volume' | 'wishedFor' | 'preparesRace'> & { monday: Day };
}

export const seasons: Table<Season> = { name: 'seasons', id: (season) => season.athleteId };

export function phasesIn(store: Store, season: Season, until = season.plannedUntil): Phase[] {
  return layPhases(season.start, until, store.ownedBy(races, season.athleteId), season.past);
}

export function phasesOf(store: Store, athleteId: number): Phase[] {
  const season = store.get(seasons, athleteId);
  return season ? phasesIn(store, season) : [];
}

export function planningBasisOf(athlete: Athlete, season?: Season): string {
  const usual = usualChoices(athlete);
  const usesFactor = [usual, ...Object.values(season?.choices ?? {})].some(({ k2v }) => k2v);
  return JSON.stringify([
    usual,
    usesFactor && bikeToRunFactors(athlete.profile).bikeToRunFactorOverall,
    trainingPreferencesOf(athlete).scheduleKpsDrills,
    athlete.thresholds,
    athlete.longestSeconds,
    athlete.profile.measurementSystem,
  ]);
}
