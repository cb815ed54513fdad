import { readFileSync } from 'node:fs';
import { isCountry, stateCodeOf } from './countries.ts';
import type { TimeZone } from './time-zones.ts';

/** The countries that have several time zones. Each state has the zone in which most of its people live. */
export const CLOCKS = readFileSync(new URL('clocks.csv', import.meta.url), 'utf8')
  .trim()
  .split(/\r?\n/)
  .slice(1)
  .map((line) => {
    const [countryCode = '', timeZone = '', ...states] = line.split(',');
    return { countryCode, timeZone, states };
  });

/** Returns the time zone of a state. For an unknown state, it is the country's first zone in the table. */
export function timeZoneIn(countryCode: string, region: string): TimeZone | undefined {
  if (!isCountry(countryCode)) return undefined;
  const clocks = CLOCKS.filter((clock) => clock.countryCode === countryCode);
  const state = stateCodeOf(countryCode, region);
  const clock = clocks.find(({ states }) => state && states.includes(state)) ?? clocks[0];
  return clock?.timeZone ?? new Intl.Locale(`und-${countryCode}`).getTimeZones()?.[0];
}
