/**
 * A calendar day as "YYYY-MM-DD". It has no time and no zone, so nothing can move it,
 * and days compare and sort as texts. The back end uses this module too.
 */
export type Day = string;

export type DayForm = 'YYYY-MM-DD' | 'MM/DD/YYYY' | 'DD/MM/YYYY' | 'M/D/YYYY' | 'DDMMYYYY';

/** A moment, as a number or its text. More digits name a year that no calendar reaches. */
export const MILLISECONDS = /^\d{11,14}$/;

const MS_PER_DAY = 86_400_000;
const pad = (value: number, width = 2) => String(value).padStart(width, '0');
const utcMidnight = (day: Day) => Date.parse(`${day}T00:00:00Z`);

function dayFromParts(year: number, month: number, date: number): Day | null {
  const check = new Date(Date.UTC(year, month - 1, date));
  const exists = check.getUTCMonth() === month - 1 && check.getUTCDate() === date;
  return exists ? `${pad(year, 4)}-${pad(month)}-${pad(date)}` : null;
}

/** The day on which a moment falls on this device. */
export function dayOf(moment: Date): Day {
  return `${pad(moment.getFullYear(), 4)}-${pad(moment.getMonth() + 1)}-${pad(moment.getDate())}`;
}

/** The day whose midnight is nearest: the service may send that of Greenwich or that of the member. */
export const dayOfStamp = (milliseconds: number | string): Day =>
  new Date(Number(milliseconds) + MS_PER_DAY / 2).toISOString().slice(0, 10);

export const today = (): Day => dayOf(new Date());

/** The day that an address asks for. Phones and wide windows write it under different names, and a phone can be turned. */
export const dayInQuery = (query: { get(name: string): string | null }): Day | null =>
  readDay(query.get('day') ?? query.get('minDate'));

/**
 * Reads every form in which a day travels; null for anything else, and for days that do not exist.
 * Slashes mean month first unless `form` says otherwise. A time behind the day is ignored.
 */
export function readDay(value: unknown, form?: DayForm): Day | null {
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? null : dayOf(value);
  // Somebody's midnight.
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

  // "May 13, 2026", and the platform's own "Wed May 13 2026 …", which links carry.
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

/** The day's first moment on this device, for widgets that want a date. */
export const toDate = (day: Day): Date => new Date(`${day}T00:00:00`);

export function addDays(day: Day, count: number): Day {
  return new Date(utcMidnight(day) + count * MS_PER_DAY).toISOString().slice(0, 10);
}

/** A date that the other month lacks becomes its last day. */
export function addMonths(day: Day, count: number): Day {
  const [year, month, date] = day.split('-').map(Number) as [number, number, number];
  const last = new Date(Date.UTC(year, month + count, 0));
  return `${last.toISOString().slice(0, 8)}${pad(Math.min(date, last.getUTCDate()))}`;
}

export const daysBetween = (from: Day, to: Day): number => (utcMidnight(to) - utcMidnight(from)) / MS_PER_DAY;

/** 0 for Monday to 6 for Sunday. */
export const weekdayOf = (day: Day): number => (new Date(utcMidnight(day)).getUTCDay() + 6) % 7;

/** In whole years: the birthday itself counts. */
export function ageOn(day: Day, birth: Day): number {
  return Number(day.slice(0, 4)) - Number(birth.slice(0, 4)) - (day.slice(5) < birth.slice(5) ? 1 : 0);
}

export const mondayOf = (day: Day): Day => addDays(day, -weekdayOf(day));

export const sundayOf = (day: Day): Day => addDays(mondayOf(day), 6);

/** Monday to Sunday of the week that holds the day. */
export function weekOf(day: Day): Day[] {
  return Array.from({ length: 7 }, (_, index) => addDays(mondayOf(day), index));
}
