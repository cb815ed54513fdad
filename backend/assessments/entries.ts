import type { QorScoreRecord } from '#assessments/assessment.records';
import type { Day } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import { wallTime } from '../kit/clock.ts';
import type { Store, Table } from '../kit/store.ts';
import type { Home } from '../places/home.ts';
import type { OutdoorWeather, Weather } from '../places/weather.ts';
import type { Sport } from '../prescriptions/zones.ts';
import type { Result, Threshold } from './thresholds.ts';

/**
 * What is known of an assessment before any calculation. All values are metric, except that the times in a 25-yard pool
 * are for distances in yards.
 */
export interface Facts {
  athleteId: number;
  day: Day;
  /** The time of the test, in minutes after midnight. */
  startMinute: number;
  indoor: boolean;
  place?: Omit<Home, 'elevationMeters'>;
  weather: Weather & Partial<OutdoorWeather>;
  kilograms: number;
  result: Result;
  heartRate?: number;
  bikeId?: number;
  notes?: string;
  /** Whether the entry was found in a session's file and isn't confirmed yet. An unconfirmed entry has no effect. */
  isWaiting?: boolean;
  /** The test session whose file contained the result. */
  sessionId?: number;
  /** Whether the entry was made from a new member's answers. */
  isFromOnboarding?: boolean;
}

export interface Entry extends Facts {
  id: number;
  /** The threshold in the weather of the test. */
  local: Threshold;
  /** The threshold without the effect of heat and altitude. */
  normalised: Threshold;
  scores: Required<QorScoreRecord>;
}

export const timeOf = ({ day, startMinute }: Entry): string => wallTime(day, startMinute);

export const assessments: Table<Entry> = {
  name: 'assessments',
  id: (entry) => entry.id,
  owner: (entry) => entry.athleteId,
  order: timeOf,
};

/** Returns one of the athlete's entries. Refuses another athlete's entry as if it didn't exist. */
export function entryOf(store: Store, athleteId: number, id: number): Entry {
  const entry = store.get(assessments, id);
  return entry?.athleteId === athleteId ? entry : refuse('This assessment does not exist.', 404);
}

/** Returns the entries of a discipline, the newest first, including those that wait to be confirmed. */
export function entriesOf(store: Store, athleteId: number, sport: Sport): Entry[] {
  return store
    .ownedBy(assessments, athleteId)
    .filter(({ result }) => result.sport === sport)
    .reverse();
}

/** Returns the confirmed entries. The first is the newest, which is the current assessment. */
export const confirmedEntriesOf = (store: Store, athleteId: number, sport: Sport): Entry[] =>
  entriesOf(store, athleteId, sport).filter(({ isWaiting }) => !isWaiting);
