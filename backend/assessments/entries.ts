import type { QorScoreRecord } from '#assessments/assessment.records';
import type { Day } from '#core/time/days';
import { refuse } from '../kit/answers.ts';
import { wallTime } from '../kit/clock.ts';
import type { Store, Table } from '../kit/store.ts';
import type { Home } from '../places/home.ts';
import type { OutdoorWeather, Weather } from '../places/weather.ts';
import type { Sport } from '../prescriptions/zones.ts';
import type { Result, Threshold } from './thresholds.ts';

/** What is known of an assessment before anything is worked out. All of it is metric, but for the times of a pool. */
export interface Facts {
  athleteId: number;
  day: Day;
  /** Minutes after midnight. */
  startMinute: number;
  indoor: boolean;
  place?: Omit<Home, 'elevationMeters'>;
  weather: Weather & Partial<OutdoorWeather>;
  kilograms: number;
  result: Result;
  heartRate?: number;
  bikeId?: number;
  notes?: string;
  /** Found in a session's file. It counts for nothing until the athlete confirms it. */
  isWaiting?: boolean;
  /** The test session in whose file it was found. */
  sessionId?: number;
  /** Made from the answers of a new member. */
  isFromOnboarding?: boolean;
}

export interface Entry extends Facts {
  id: number;
  /** In the weather of the test. */
  local: Threshold;
  /** Freed of heat and altitude. */
  normalised: Threshold;
  scores: Required<QorScoreRecord>;
}

export const assessments: Table<Entry> = {
  name: 'assessments',
  id: (entry) => entry.id,
  owner: (entry) => entry.athleteId,
  order: (entry) => wallTime(entry.day, entry.startMinute),
};

/** Another athlete's entry is as unknown as one that never existed. */
export function entryOf(store: Store, athleteId: number, id: number): Entry {
  const entry = store.get(assessments, id);
  return entry?.athleteId === athleteId ? entry : refuse('This assessment does not exist.', 404);
}

/** The newest first, those that wait included. */
export function entriesOf(store: Store, athleteId: number, sport: Sport): Entry[] {
  return store
    .ownedBy(assessments, athleteId)
    .filter(({ result }) => result.sport === sport)
    .reverse();
}

/** The newest first: that one is the current assessment. */
export const confirmedEntriesOf = (store: Store, athleteId: number, sport: Sport): Entry[] =>
  entriesOf(store, athleteId, sport).filter(({ isWaiting }) => !isWaiting);
