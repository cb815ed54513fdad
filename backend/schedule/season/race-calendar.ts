import { type Athlete, athleteOf } from '../../account/members.ts';
import type { Context } from '../../kit/context.ts';
import type { Store } from '../../kit/store.ts';
import { fitnessOf } from '../../prescriptions/zones.ts';
import { removeSession } from '../completion.ts';
import { newSession, type Session, sessions } from '../sessions.ts';
import { keepPlanned, replan } from './planner.ts';
import { distanceOf, type Race, races } from './races.ts';

const START_MINUTE = 8 * 60;
const TRANSITION_SECONDS = 300;

/** Pace falls off with the distance; on the bike, speed grows with the cube root of the power. */
function expectedSeconds(athlete: Athlete, race: Race): number {
  const { swim = 0, bike = 0, run = 0 } = distanceOf(race) ?? {};
  const leg = (meters: number, speed = 1) => 3600 * (meters / speed / 3600) ** 1.06;
  const seconds =
    leg(swim, fitnessOf(athlete, 'swim').speed) * 1.15 +
    leg(bike, 1.7 * Math.cbrt(fitnessOf(athlete, 'bike').watts ?? 0)) +
    leg(run, fitnessOf(athlete, 'run').speed) * (bike ? 1.08 : 1) +
    (bike ? TRANSITION_SECONDS : 0);
  return Math.round(seconds / 60) * 60;
}

/** Stores the race with its entry in the schedule, and plans nothing. */
export function enterRace(store: Store, athlete: Athlete, details: Omit<Race, 'id'>): { race: Race; entry: Session } {
  const race = store.put(races, { ...details, id: store.nextId('races') });
  const entry = newSession(store, {
    athleteId: athlete.id,
    day: race.day,
    startMinute: START_MINUTE,
    type: 'race',
    title: race.name,
    origin: 'plan',
    raceId: race.id,
    plannedSeconds: expectedSeconds(athlete, race),
  });
  return { race, entry: store.put(sessions, entry) };
}

export function addRace(context: Context, details: Omit<Race, 'id'>): Race {
  const athlete = athleteOf(context.store, details.athleteId);
  keepPlanned(context, athlete);
  const { race } = enterRace(context.store, athlete, details);
  replan(context, athlete.id);
  return race;
}

export function entryOf(store: Store, { id, athleteId, day }: Race): Session | undefined {
  return store.between(sessions, athleteId, day, day).find(({ raceId }) => raceId === id);
}

export function removeRace(context: Context, race: Race): void {
  const { store } = context;
  store.remove(races, race.id);
  const entry = entryOf(store, race);
  if (entry) removeSession(store, entry);
  replan(context, race.athleteId);
}
