import type { Day } from '#core/time/days';
import type { Store } from '../kit/store.ts';
import { homeAt, timeZoneOf } from '../places/home.ts';
import { type TimeZone, utcOffsetIn, wallClockAt } from '../places/time-zones.ts';
import { athletes, coaches } from './members.ts';

function homeZoneOf(store: Store, memberId: number): TimeZone | undefined {
  const coach = store.get(coaches, memberId);
  if (!coach) return timeZoneOf(store.get(athletes, memberId)?.home);
  const { city = '', state = '', countryCode = '' } = coach;
  return timeZoneOf(homeAt({ city, region: state, countryCode }));
}

/**
 * Returns a function that gives the UTC offset in seconds at the member's address. If the address has no known country,
 * the function gives the server's offset.
 */
function offsetsOf(store: Store, memberId: number): (moment: number) => number {
  const timeZone = homeZoneOf(store, memberId);
  return (moment) => (timeZone ? utcOffsetIn(timeZone, moment) : -60 * new Date(moment).getTimezoneOffset());
}

/** Returns a function that converts a moment to the day and time at the member's address. */
export function clockOf(store: Store, memberId: number): (moment: number) => { day: Day; minute: number } {
  const offsetAt = offsetsOf(store, memberId);
  return (moment) => wallClockAt(moment, offsetAt(moment));
}

/** Converts a day and time at the member's address to a moment, and returns it with the UTC offset there in seconds. */
export function startAt(
  store: Store,
  memberId: number,
  day: Day,
  minute: number,
): { start: number; utcOffset: number } {
  const shown = Date.parse(day) + minute * 60_000;
  const utcOffset = offsetsOf(store, memberId)(shown);
  return { start: shown - utcOffset * 1000, utcOffset };
}
