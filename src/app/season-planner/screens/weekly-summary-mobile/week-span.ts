import { type Day, mondayOf, sundayOf, toDate } from '#core/time/days';

const write = (day: Day, language: string, options: Intl.DateTimeFormatOptions) =>
  toDate(day).toLocaleDateString(language, { day: 'numeric', ...options });

export const getStartDateString = (day: Day, language: string): string =>
  write(mondayOf(day), language, { month: 'short' });

/** Returns the date of the week's Sunday. The month is omitted if the Monday is in the same one. */
export function getEndDateString(day: Day, language: string): string {
  const isSameMonth = mondayOf(day).slice(0, 7) === sundayOf(day).slice(0, 7);
  if (!isSameMonth) return write(sundayOf(day), language, { month: 'short' });
  // In German, a full stop follows the number of the day. Browsers omit it if the number stands alone.
  return `${toDate(sundayOf(day)).getDate()}${language === 'de' ? '.' : ''}`;
}

export const getDayString = (day: Day, language: string): string =>
  write(day, language, { weekday: 'short', month: 'short' }).replaceAll(',', '');
