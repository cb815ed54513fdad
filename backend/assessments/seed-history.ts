import { addDays, type Day } from '#core/time/days';
import type { Athlete } from '../account/members.ts';
import type { Store } from '../kit/store.ts';
import { indoorWeather, outdoorWeather } from '../places/weather.ts';
import { sessionsBetween } from '../schedule/sessions.ts';
import type { Facts } from './entries.ts';
import { plainCircumstances, recordWithoutPlanning } from './record.ts';
import type { Result } from './thresholds.ts';

const NOTE = 'Even pacing at last.\nHeld back for five minutes and had something left for the end.';

const HISTORY: [daysAgo: number, result: Result, more?: Partial<Facts>][] = [
  [62, { sport: 'bike', test: '20mp', seconds: 1200, watts: 236 }, { heartRate: 163, indoor: true, notes: NOTE }],
  [104, { sport: 'bike', test: '8mp', seconds: 480, watts: 243 }, { heartRate: 166, indoor: true }],
  [146, { sport: 'bike', test: '20mp', seconds: 1200, watts: 227 }, { heartRate: 162, indoor: true }],
  [188, { sport: 'bike', test: 'MANUAL', watts: 212 }, { indoor: true }],
  [237, { sport: 'bike', test: 'tt_25k', seconds: 2590, watts: 219 }, { heartRate: 164 }],
  [286, { sport: 'bike', test: 'tt_15m', seconds: 2560 }, { heartRate: 165 }],
  [335, { sport: 'bike', test: '20mp', seconds: 1200, watts: 214 }, { heartRate: 163 }],
  [384, { sport: 'bike', test: 'MANUAL', watts: 196 }],
  [78, { sport: 'run', test: 'tt_10k', seconds: 2665, watts: 258 }, { heartRate: 171 }],
  [162, { sport: 'run', test: 'MANUAL', watts: 240 }],
  [274, { sport: 'run', test: 'tt_5k', seconds: 1345 }, { heartRate: 175 }],
  [358, { sport: 'run', test: 'MANUAL', secondsPerKm: 291 }, { heartRate: 172 }],
  [96, { sport: 'swim', course: 'scm', test: '400/200', seconds400: 416, seconds200: 202 }, { indoor: true }],
  [208, { sport: 'swim', course: 'scy', test: 'MANUAL', secondsPer100: 100 }, { indoor: true }],
  [306, { sport: 'swim', course: 'lcm', test: '400/200', seconds400: 446, seconds200: 216 }],
];

/** Adds a year of earlier tests of every kind, and an unconfirmed result, as if found in the file of a recent ride. */
export function seedHistory(store: Store, athlete: Athlete, today: Day): void {
  function add(day: Day, startMinute: number, result: Result, more: Partial<Facts> = {}): void {
    const outdoors = outdoorWeather(athlete, day, startMinute);
    recordWithoutPlanning(store, {
      ...plainCircumstances(athlete, day, startMinute),
      weather: more.indoor ? { ...indoorWeather(athlete), elevationMeters: outdoors.elevationMeters } : outdoors,
      bikeId: result.sport === 'bike' ? athlete.profile.bikes?.[0]?.bikeId : undefined,
      result,
      ...more,
    });
  }

  for (const [daysAgo, result, more] of HISTORY) add(addDays(today, -daysAgo), 17 * 60 + 30, result, more);

  const ride = sessionsBetween(store, athlete.id, addDays(today, -14), addDays(today, -2)).findLast(
    ({ type, completion }) => type === 'bike' && completion?.recorded,
  );
  const test: Result = { sport: 'bike', test: '20mp', seconds: 1200, watts: 247 };
  if (ride) add(ride.day, ride.startMinute, test, { heartRate: 164, indoor: ride.indoor, isWaiting: true });
}
