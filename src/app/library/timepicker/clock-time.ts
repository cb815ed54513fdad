export type HalfOfDay = 'am' | 'pm';

export const timePattern = /^(0?[1-9]|1[0-2]):[0-5][0-9]$/;
/** Times that exist only on a 24-hour clock, such as 00:30 or 13:00. They need no AM or PM. */
const fullClockPattern = /^(00?|1[3-9]|2[0-3]):[0-5][0-9]$/;

/**
 * Returns a `Date` for the time picker, which uses only its time of day. The clocks don't change on this fixed date, so
 * that every time exists.
 */
export const timeOfDay = (hours: number, minutes: number): Date => new Date(2001, 0, 10, hours, minutes);

/** Returns the current time for the time picker. */
export function currentTimeOfDay(): Date {
  const now = new Date();
  return timeOfDay(now.getHours(), now.getMinutes());
}

/**
 * Keeps up to two digits on either side of a colon, and inserts the colon when the fourth digit is typed. Three digits
 * can still become "13:00" or stay "1:30".
 */
export function maskClock(text: string): string {
  const [, hours = '', colon, minutes = ''] = /^(\d{0,2})(\d*:)?(\d{0,2})/.exec(text.replace(/[^\d:]/g, ''))!;
  return colon || minutes.length === 2 ? `${hours}:${minutes}` : hours + minutes;
}

/** Returns "6:30" for "630", since a phone's number pad has no colon. Other texts are returned unchanged. */
export const withColon = (text: string): string => text.replace(/^([1-9])(\d\d)$/, '$1:$2');

/** Returns the time that `typed` names, on the date of `day`. Returns null if the text isn't a time. */
export function atClockTime(day: Date, typed: string, half: HalfOfDay): Date | null {
  const text = withColon(typed);
  const isOfFullClock = fullClockPattern.test(text);
  if (!isOfFullClock && !timePattern.test(text)) return null;
  const [hours, minutes] = text.split(':').map(Number) as [number, number];
  const moment = new Date(day);
  moment.setHours(isOfFullClock ? hours : (hours % 12) + (half === 'pm' ? 12 : 0), minutes, 0, 0);
  return moment;
}
