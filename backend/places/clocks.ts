import { readFileSync } from 'node:fs';
import { isCountry, stateCodeOf } from './countries.ts';
import type { TimeZone } from './time-zones.ts';

/** The countries whose clocks differ. Each state goes by the clocks of most people in it. */
export const CLOCKS = readFileSync(new URL('clocks.csv', import.meta.url), 'utf8')
  .trim()
  .split(/\r?\n/)
  .slice(1)
  .map((line) => {
    const [countryCode = '', timeZone = '', ...states] = line.split(',');
    return { countryCode, timeZone, states };
  });

/** Without a state that we know, the one that comes first in the table counts. */
export function timeZoneIn(countryCode: string, region: string): TimeZone | undefined {
  if (!isCountry(countryCode)) return undefined;
  const clocks = CLOCKS.filter((clock) => clock.countryCode === countryCode);
  const state = stateCodeOf(countryCode, region);
  const clock = clocks.find(({ states }) => state && states.includes(state)) ?? clocks[0];
  return clock?.timeZone ?? new Intl.Locale(`und-${countryCode}`).getTimeZones()?.[0];
}
