export type HalfOfDay = 'am' | 'pm';

export const timePattern = /^(0?[1-9]|1[0-2]):[0-5][0-9]$/;
/** Hours that only a 24-hour clock has, and which say themselves in which half of the day they are. */
const fullClockPattern = /^(00?|1[3-9]|2[0-3]):[0-5][0-9]$/;

/** Keeps up to two digits on either side of a colon, which it puts in when the third digit comes. */
export function maskClock(text: string): string {
  const [, hours = '', colon, minutes = ''] = /^(\d{0,2})(\d*:)?(\d{0,2})/.exec(text.replace(/[^\d:]/g, ''))!;
  return colon || minutes ? `${hours}:${minutes}` : hours;
}

/** The same day at that time; null when the text is no time. */
export function atClockTime(day: Date, text: string, half: HalfOfDay): Date | null {
  const isOfFullClock = fullClockPattern.test(text);
  if (!isOfFullClock && !timePattern.test(text)) return null;
  const [hours, minutes] = text.split(':').map(Number) as [number, number];
  const moment = new Date(day);
  moment.setHours(isOfFullClock ? hours : (hours % 12) + (half === 'pm' ? 12 : 0), minutes, 0, 0);
  return moment;
}
