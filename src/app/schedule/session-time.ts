import { formatDate } from '#core/time/format-date';

/** A time of day for the time picker, on a day on which no clock was changed. */
export const timeOfDay = (hours: number, minutes: number): Date => new Date(2001, 0, 10, hours, minutes);

/** Reads "06:30AM"; a session without a time starts at noon. */
export function readSessionTime(text: string | null | undefined): Date {
  const [, hours, minutes, half] = /^(\d\d?):(\d\d) ?([AP])M$/i.exec(text ?? '') ?? [];
  if (!half) return timeOfDay(12, 0);
  return timeOfDay((Number(hours) % 12) + (half.toUpperCase() === 'P' ? 12 : 0), Number(minutes));
}

export const writeSessionTime = (time: Date): string => formatDate(time, 'hh:mmA');
