import { type Athlete, athleteOf } from '../../account/members.ts';
import { firstDayUnfinished } from '../../kit/all-zones.ts';
import { refuse } from '../../kit/answers.ts';
import type { Context } from '../../kit/context.ts';
import type { Store } from '../../kit/store.ts';
import { removeSession } from '../completion.ts';
import type { Session } from '../sessions.ts';
import { distanceOf } from './distances.ts';
import { requireFeasible } from './feasibility.ts';
import { keepPlanned, replan } from './planner.ts';
import { clearDayOf, entryOf, makeEntry, refillDayOf } from './race-entries.ts';
import { type Race, races, type SimulatedRace, simulatedRaces } from './races.ts';
import { rephase } from './rephasing.ts';

const MOST_SIMULATED_RACES = 200;

/** Stores a race of a standard distance, and its session in the schedule, without planning again. For the seed. */
export function enterRace(
  store: Store,
  athlete: Athlete,
  details: Omit<Race, 'id' | 'legs'>,
): { race: Race; entry: Session } {
  const race = store.put(races, { ...details, legs: distanceOf(details.distanceId).legs, id: store.nextId('races') });
  return { race, entry: makeEntry(store, athlete, race) };
}

/**
 * Plans again after a race was added or removed: from tomorrow or, if an A or B race isn't ahead, from its day. If that
 * day is over everywhere, plans from today, as sessions on past days would count as missed.
 */
function replanAround(context: Context, { athleteId, day, priority }: Race): void {
  const today = context.today(athleteId);
  if (priority === 'C' || day > today) return replan(context, athleteId);
  replan(context, athleteId, day < firstDayUnfinished(context) ? today : day);
}

/** Adds a race and plans again. Without a season, the race enters the schedule when the athlete's season starts. */
export function addRace(context: Context, details: Omit<Race, 'id'>): Race {
  const { store } = context;
  requireFeasible(context, details, details.priority);
  const athlete = athleteOf(store, details.athleteId);
  const phases = keepPlanned(context, athlete);
  const race = store.put(races, { ...details, id: store.nextId('races') });
  if (phases.length > 0) {
    if (race.priority !== 'C') clearDayOf(store, race);
    makeEntry(store, athlete, race);
  }
  rephase(context, race, phases);
  replanAround(context, race);
  return race;
}

export function addSimulatedRace(context: Context, details: Omit<SimulatedRace, 'id'>): SimulatedRace {
  const { store, today } = context;
  requireFeasible(context, details, 'SIMULATION_ONLY');
  const ahead = store.ownedBy(simulatedRaces, details.athleteId).filter(({ day }) => day >= today(details.athleteId));
  if (ahead.length >= MOST_SIMULATED_RACES) refuse(`You cannot simulate more than ${MOST_SIMULATED_RACES} races.`);
  return store.put(simulatedRaces, { ...details, id: store.nextId('races') });
}

export function removeRace(context: Context, race: Race): void {
  const { store } = context;
  const phases = keepPlanned(context, athleteOf(store, race.athleteId));
  store.remove(races, race.id);
  const entry = entryOf(store, race);
  if (entry) removeSession(store, entry);
  refillDayOf(store, race);
  rephase(context, race, phases);
  replanAround(context, race);
}
