import type { Day } from '#core/time/days';
import { refuse } from '../../kit/answers.ts';
import type { Store, Table } from '../../kit/store.ts';

export const PRIORITIES = ['A', 'B', 'C'] as const;

export interface Race {
  id: number;
  athleteId: number;
  name: string;
  day: Day;
  /** The season is built around the A races. */
  priority: (typeof PRIORITIES)[number];
  distanceId: number;
  location: string;
}

export const races: Table<Race> = {
  name: 'races',
  id: (race) => race.id,
  owner: (race) => race.athleteId,
  order: (race) => race.day,
};

export function raceOf(store: Store, athleteId: number, raceId: number): Race {
  const race = store.get(races, raceId);
  return race?.athleteId === athleteId ? race : refuse('This race does not exist.', 404);
}

export interface RaceDistance {
  id: number;
  name: string;
  /** Metres of each leg. */
  swim: number;
  bike: number;
  run: number;
}

export const RACE_DISTANCES: RaceDistance[] = [
  { id: 1, name: 'Sprint', swim: 750, bike: 20_000, run: 5000 },
  { id: 2, name: 'Olympic', swim: 1500, bike: 40_000, run: 10_000 },
  { id: 3, name: 'Half Tri', swim: 1900, bike: 90_000, run: 21_098 },
  { id: 4, name: 'Full Tri', swim: 3800, bike: 180_000, run: 42_195 },
  { id: 6, name: 'Half Marathon', swim: 0, bike: 0, run: 21_098 },
  { id: 7, name: 'Marathon', swim: 0, bike: 0, run: 42_195 },
  { id: 8, name: '10K', swim: 0, bike: 0, run: 10_000 },
  { id: 9, name: '5K', swim: 0, bike: 0, run: 5000 },
];

export const distanceOf = ({ distanceId }: Pick<Race, 'distanceId'>): RaceDistance | undefined =>
  RACE_DISTANCES.find(({ id }) => id === distanceId);
