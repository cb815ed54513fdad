import { formatDate } from '#core/time/format-date';
import { timeOfDay } from '#library/timepicker/clock-time';

/** Converts a time such as "06:30AM" for the time picker. A session without a time gets noon. */
export function readSessionTime(text: string | null | undefined): Date {
  const [, hours, minutes, half] = /^(\d\d?):(\d\d) ?([AP])M$/i.exec(text ?? '') ?? [];
  if (!half) return timeOfDay(12, 0);
  return timeOfDay((Number(hours) % 12) + (half.toUpperCase() === 'P' ? 12 : 0), Number(minutes));
}

export const writeSessionTime = (time: Date): string => formatDate(time, 'hh:mmA');
