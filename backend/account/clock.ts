import type { Day } from '#core/time/days';
import type { Store } from '../kit/store.ts';
import { homeAt, positionOf } from '../places/home.ts';
import { utcOffsetAt, wallClockAt } from '../places/time-zones.ts';
import type { Position } from '../places/weather.ts';
import { athletes, coaches } from './members.ts';

function addressOf(store: Store, memberId: number): Position | undefined {
  const coach = store.get(coaches, memberId);
  if (!coach) return positionOf(store.get(athletes, memberId)?.home);
  const { city = '', state = '', countryCode = '' } = coach;
  return positionOf(homeAt({ city, region: state, countryCode }));
}

/** Tells what the clocks at the member's address show at a moment, or ours where that names no city. */
export function clockOf(store: Store, memberId: number): (moment: number) => { day: Day; minute: number } {
  const position = addressOf(store, memberId);
  return (moment) =>
    wallClockAt(moment, position ? utcOffsetAt(position, moment) : -60 * new Date(moment).getTimezoneOffset());
}
