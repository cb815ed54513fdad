/**
 * A calendar day as "YYYY-MM-DD". It has no time and no time zone, so no conversion can change it, and days compare and
 * sort as strings. The back end uses this module too.
 */
export type Day = string;

export type DayForm = 'YYYY-MM-DD' | 'MM/DD/YYYY' | 'DD/MM/YYYY' | 'M/D/YYYY' | 'DDMMYYYY';

/** Matches a moment in milliseconds, as a number or a string. More digits would be a year after 5138. */
export const MILLISECONDS = /^\d{11,14}$/;

const MS_PER_DAY = 86_400_000;
const pad = (value: number, width = 2) => String(value).padStart(width, '0');
const utcMidnight = (day: Day) => Date.parse(`${day}T00:00:00Z`);

function dayFromParts(year: number, month: number, date: number): Day | null {
  const check = new Date(Date.UTC(year, month - 1, date));
  const exists = check.getUTCMonth() === month - 1 && check.getUTCDate() === date;
  return exists ? `${pad(year, 4)}-${pad(month)}-${pad(date)}` : null;
}

/** Returns the day on which a moment falls on this device. */
export function dayOf(moment: Date): Day {
  return `${pad(moment.getFullYear(), 4)}-${pad(moment.getMonth() + 1)}-${pad(moment.getDate())}`;
}

/**
 * Returns the day whose midnight in UTC is nearest. The back end sends a day as its midnight, either in UTC or in the
 * member's time zone. East of UTC+12, a midnight in the member's time zone is taken for the day before.
 */
export const dayOfStamp = (milliseconds: number | string): Day =>
  new Date(Number(milliseconds) + MS_PER_DAY / 2).toISOString().slice(0, 10);

export const today = (): Day => dayOf(new Date());

/** Returns the day in the query of an address. Depending on the page, the parameter is `day` or `minDate`. */
export const dayInQuery = (query: { get(name: string): string | null }): Day | null =>
  readDay(query.get('day') ?? query.get('minDate'));

/**
 * Reads a day in any form in which it is sent. Returns null for anything else, and for days that don't exist. With
 * slashes, the month comes first unless `form` says otherwise. A time after the day is ignored.
 */
export function readDay(value: unknown, form?: DayForm): Day | null {
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : dayOf(value);
  // The milliseconds are those of a midnight, in UTC or in the member's time zone.
  if (MILLISECONDS.test(String(value))) return dayOfStamp(Number(value));
  if (typeof value !== 'string') return null;

  const iso = /^(\d{4})-(\d{1,2})-(\d{1,2})(?:$|[T ])/.exec(value);
  if (iso) return dayFromParts(Number(iso[1]), Number(iso[2]), Number(iso[3]));

  const slashed = /^(\d{1,2})\/(\d{1,2})\/(\d{4})(?:$| )/.exec(value);
  if (slashed) {
    const [first, second, year] = [Number(slashed[1]), Number(slashed[2]), Number(slashed[3])];
    return form === 'DD/MM/YYYY' ? dayFromParts(year, second, first) : dayFromParts(year, first, second);
  }

  const packed = form === 'DDMMYYYY' && /^(\d\d)(\d\d)(\d{4})$/.exec(value);
  if (packed) return dayFromParts(Number(packed[3]), Number(packed[2]), Number(packed[1]));

  // "May 13, 2026", and JavaScript's own "Wed May 13 2026 …", which some links contain.
  const spelled = /^(?:[A-Z][a-z]+,? )?([A-Z][a-z]+ \d{1,2},? \d{4})/.exec(value);
  return spelled ? readDay(new Date(spelled[1]!)) : null;
}

export function writeDay(day: Day, form: DayForm): string {
  const [year, month, date] = day.split('-');
  switch (form) {
    case 'YYYY-MM-DD':
      return day;
    case 'MM/DD/YYYY':
      return `${month}/${date}/${year}`;
    case 'DD/MM/YYYY':
      return `${date}/${month}/${year}`;
    case 'M/D/YYYY':
      return `${Number(month)}/${Number(date)}/${year}`;
    case 'DDMMYYYY':
      return `${date}${month}${year}`;
  }
}

/** Returns the first moment of the day on this device, for widgets that need a `Date`. */
export const toDate = (day: Day): Date => new Date(`${day}T00:00:00`);

export function addDays(day: Day, count: number): Day {
  return new Date(utcMidnight(day) + count * MS_PER_DAY).toISOString().slice(0, 10);
}

/** Moves a day by months. If the new month is too short for the date, returns its last day. */
export function addMonths(day: Day, count: number): Day {
  const [year, month, date] = day.split('-').map(Number) as [number, number, number];
  const last = new Date(Date.UTC(year, month + count, 0));
  return `${last.toISOString().slice(0, 8)}${pad(Math.min(date, last.getUTCDate()))}`;
}

export const daysBetween = (from: Day, to: Day): number => (utcMidnight(to) - utcMidnight(from)) / MS_PER_DAY;

/** Returns the day of the week, from 0 for Monday to 6 for Sunday. */
export const weekdayOf = (day: Day): number => (new Date(utcMidnight(day)).getUTCDay() + 6) % 7;

/** Returns the age in whole years. It changes on the birthday. */
export function ageOn(day: Day, birth: Day): number {
  return Number(day.slice(0, 4)) - Number(birth.slice(0, 4)) - (day.slice(5) < birth.slice(5) ? 1 : 0);
}

export const mondayOf = (day: Day): Day => addDays(day, -weekdayOf(day));

export const sundayOf = (day: Day): Day => addDays(mondayOf(day), 6);

/** Returns the days of the week that contains the day, from Monday to Sunday. */
export function weekOf(day: Day): Day[] {
  return Array.from({ length: 7 }, (_, index) => addDays(mondayOf(day), index));
}
