import type { Athlete } from '../../account/members.ts';
import type { Store } from '../../kit/store.ts';
import { sum } from '../../kit/sum.ts';
import { searchCities } from '../../places/cities.ts';
import { fitnessOf } from '../../prescriptions/zones.ts';
import { displaced, isSettled, originals } from '../originals.ts';
import type { SportSeconds } from '../scores.ts';
import { newSession, type Session, sessions } from '../sessions.ts';
import type { Leg } from './distances.ts';
import type { Race } from './races.ts';

const START_MINUTE = 8 * 60;
const TRANSITION_SECONDS = 300;

/** Estimates how many seconds a leg takes. Speed drops with distance and, for a ride, grows with power's cube root. */
function legSecondsOf(athlete: Athlete, { sport, meters }: Leg, hasRide: boolean): number {
  const slowing = { swim: 1.15, bike: 1, run: hasRide ? 1.08 : 1 };
  const { speed = 1, watts = 1 } = fitnessOf(athlete, sport);
  const hours = meters / (sport === 'bike' ? 1.7 * Math.cbrt(watts) : speed) / 3600;
  return 3600 * hours ** 1.06 * slowing[sport];
}

function expectedTimes(athlete: Athlete, { legs }: Race): Pick<Session, 'plannedSeconds' | 'sportSeconds'> {
  const hasRide = legs.some(({ sport }) => sport === 'bike');
  const sportSeconds: SportSeconds = {};
  for (const leg of legs) {
    sportSeconds[leg.sport] = (sportSeconds[leg.sport] ?? 0) + legSecondsOf(athlete, leg, hasRide);
  }
  const seconds = sum(Object.values(sportSeconds)) + (legs.length > 1 ? TRANSITION_SECONDS : 0);
  return { plannedSeconds: Math.round(seconds / 60) * 60, sportSeconds };
}

/**
 * Returns the place of a race, on which the weather depends. Returns nothing for a race at home or a place that isn't
 * found, as home is the default.
 */
function placeOf(athlete: Athlete, { location }: Race): Partial<Session> {
  // Compare the whole name, since the search also finds cities whose names only start with it.
  const city = searchCities(location).find(({ name }) => name === location.split(',')[0]);
  if (!city || city.name === athlete.home?.city) return {};
  return { location, position: { latitude: city.location.lat, longitude: city.location.lng } };
}

/** Adds the race to the schedule as a session. Its duration is estimated from the thresholds, which must exist. */
export function makeEntry(store: Store, athlete: Athlete, race: Race): Session {
  const entry = newSession(store, {
    athleteId: athlete.id,
    day: race.day,
    startMinute: START_MINUTE,
    type: 'race',
    title: race.name,
    origin: 'plan',
    raceId: race.id,
    ...expectedTimes(athlete, race),
    ...placeOf(athlete, race),
  });
  return store.put(sessions, entry);
}

export function entryOf(store: Store, { id, athleteId, day }: Race): Session | undefined {
  return store.between(sessions, athleteId, day, day).find(({ raceId }) => raceId === id);
}

/**
 * Removes the sessions that a new plan would leave on the day of an A or B race: those that somebody has moved,
 * rewritten or replaced with a test. `refillDayOf` brings them back.
 */
export function clearDayOf(store: Store, { athleteId, day }: Race): void {
  for (const session of store.between(sessions, athleteId, day, day)) {
    const { id, slot } = session.replaced ?? session;
    const original = slot && store.get(originals, id);
    if (!original || session.completion || !isSettled(store, original)) continue;
    store.put(displaced, session);
    store.remove(sessions, session.id);
  }
}

export function refillDayOf(store: Store, { athleteId, day }: Race): void {
  for (const session of store.between(displaced, athleteId, day, day)) {
    store.remove(displaced, session.id);
    store.put(sessions, session);
  }
}
