import { formatDate } from '#core/time/format-date';

/**
 * Returns a `Date` for the time picker, which uses only its time of day. The clocks don't change on this fixed date, so
 * that every time exists.
 */
export const timeOfDay = (hours: number, minutes: number): Date => new Date(2001, 0, 10, hours, minutes);

/** Converts a time such as "06:30AM" for the time picker. A session without a time gets noon. */
export function readSessionTime(text: string | null | undefined): Date {
  const [, hours, minutes, half] = /^(\d\d?):(\d\d) ?([AP])M$/i.exec(text ?? '') ?? [];
  if (!half) return timeOfDay(12, 0);
  return timeOfDay((Number(hours) % 12) + (half.toUpperCase() === 'P' ? 12 : 0), Number(minutes));
}

export const writeSessionTime = (time: Date): string => formatDate(time, 'hh:mmA');
