import zoneAt from '@photostructure/tz-lookup';
import type { Day } from '#core/time/days';
import type { Position } from './weather.ts';

/** A name from the tz database, such as "Europe/Berlin". */
export type TimeZone = string;

export const timeZoneAt = ({ latitude, longitude }: Position): TimeZone => zoneAt(latitude, longitude);

/** The date format for each time zone. Kept in memory, since creating one takes a hundred times as long as using it. */
const formats = new Map<string, Intl.DateTimeFormat>();

function formatFor(timeZone: TimeZone): Intl.DateTimeFormat {
  const format = formats.get(timeZone) ?? new Intl.DateTimeFormat('en', { timeZone, timeZoneName: 'longOffset' });
  formats.set(timeZone, format);
  return format;
}

/** Returns how many seconds a time zone is ahead of UTC at a moment. */
export function utcOffsetIn(timeZone: TimeZone, moment: number): number {
  const text = formatFor(timeZone).format(moment);
  const [, sign = '+', hours = 0, minutes = 0] = /GMT([+-])(\d\d):(\d\d)/.exec(text) ?? [];
  return Number(`${sign}1`) * (Number(hours) * 3600 + Number(minutes) * 60);
}

/** Returns the day and time on a clock that is `utcOffset` seconds ahead of UTC. */
export function wallClockAt(moment: number, utcOffset: number): { day: Day; minute: number } {
  const shown = new Date(moment + 1000 * utcOffset);
  return { day: shown.toISOString().slice(0, 10), minute: shown.getUTCHours() * 60 + shown.getUTCMinutes() };
}
