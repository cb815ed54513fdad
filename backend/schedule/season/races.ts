import type { Day } from '#core/time/days';
import { refuse } from '../../kit/answers.ts';
import type { Store, Table } from '../../kit/store.ts';
import type { Leg } from './distances.ts';

export const PRIORITIES = ['A', 'B', 'C'] as const;

export interface Race {
  id: number;
  athleteId: number;
  name: string;
  day: Day;
  /** The season is built around the A races. The days around a B race are easier. A C race doesn't change the plan. */
  priority: (typeof PRIORITIES)[number];
  distanceId: number;
  legs: readonly Leg[];
  location: string;
  /** Whether athletes can take part from anywhere. They must then verify their identity. */
  remote?: boolean;
  /** The race's id in the list of upcoming races, if it was chosen there. */
  instanceId?: number;
}

export const races: Table<Race> = {
  name: 'races',
  id: (race) => race.id,
  owner: (race) => race.athleteId,
  order: (race) => race.day,
};

/** A race that is only simulated. Stored separately, since schedule, phases and coach must ignore it. */
export type SimulatedRace = Omit<Race, 'priority'>;

export const simulatedRaces: Table<SimulatedRace> = {
  name: 'simulated-races',
  id: (race) => race.id,
  owner: (race) => race.athleteId,
};

/** Any race of an athlete. A simulated one has no priority. */
export type AnyRace = SimulatedRace & Partial<Race>;

export function allRacesOf(store: Store, athleteId: number): AnyRace[] {
  return [...store.ownedBy(races, athleteId), ...store.ownedBy(simulatedRaces, athleteId)];
}

export function raceOf(store: Store, athleteId: number, raceId: number): AnyRace {
  const race = store.get(races, raceId) ?? store.get(simulatedRaces, raceId);
  return race?.athleteId === athleteId ? race : refuse('This race does not exist.', 404);
}
