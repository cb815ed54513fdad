import { MILLISECONDS, readDay, toDate } from './days';

type Options = Intl.DateTimeFormatOptions;

const TOKEN = /\[([^\]]*)]|YYYY|yyyy|YY|M{1,4}|Do|DD?|d{2,4}|HH?|hh?|mm|ss|[Aa]|LLLL|LL?|ll|l/g;
const HAS_TIME = /^\d{4}-\d\d-\d\dT/;
const ORDINAL_ENDINGS: Partial<Record<Intl.LDMLPluralRule, string>> = { one: 'st', two: 'nd', few: 'rd' };

const NAMED: Record<string, Options> = {
  MMMM: { month: 'long' },
  MMM: { month: 'short' },
  dddd: { weekday: 'long' },
  ddd: { weekday: 'short' },
  l: { day: 'numeric', month: 'numeric', year: 'numeric' },
  ll: { dateStyle: 'medium' },
  L: { day: '2-digit', month: '2-digit', year: 'numeric' },
  LL: { dateStyle: 'long' },
  LLLL: { dateStyle: 'full', timeStyle: 'short' },
};

// Creating a formatter takes a hundred times longer than using it, so formatters are kept. A formatter also keeps the
// time zone in which it was created, but the member may travel. So all formatters write in UTC, and get a date that is
// shifted by the offset of the present time zone.
const formatters = new Map<string, Intl.DateTimeFormat>();
const pad = (value: number) => String(value).padStart(2, '0');

function named(date: Date, token: string, language: string): string {
  const formatter =
    formatters.get(language + token) ?? new Intl.DateTimeFormat(language, { ...NAMED[token], timeZone: 'UTC' });
  formatters.set(language + token, formatter);
  return formatter.format(date.getTime() - date.getTimezoneOffset() * 60_000);
}

/** Returns an ordinal number: "3rd", "3º" or "3." */
export function ordinal(place: number, language: string): string {
  if (language !== 'en') return `${place}${language === 'es' ? 'º' : '.'}`;
  return place + (ORDINAL_ENDINGS[new Intl.PluralRules('en', { type: 'ordinal' }).select(place)] ?? 'th');
}

// prettier-ignore
function write(date: Date, token: string, language: string): string | number {
  switch (token) {
    case 'YYYY': case 'yyyy': return date.getFullYear();
    case 'YY': return pad(date.getFullYear() % 100);
    case 'MM': return pad(date.getMonth() + 1);
    case 'M': return date.getMonth() + 1;
    case 'DD': return pad(date.getDate());
    case 'D': return date.getDate();
    case 'Do': return ordinal(date.getDate(), language);
    case 'dd': return named(date, 'ddd', language).slice(0, 2);
    case 'HH': return pad(date.getHours());
    case 'H': return date.getHours();
    case 'hh': return pad(date.getHours() % 12 || 12);
    case 'h': return date.getHours() % 12 || 12;
    case 'mm': return pad(date.getMinutes());
    case 'ss': return pad(date.getSeconds());
    case 'A': return date.getHours() < 12 ? 'AM' : 'PM';
    case 'a': return date.getHours() < 12 ? 'am' : 'pm';
    default: return named(date, token, language);
  }
}

export type DateValue = Date | string | number | null | undefined;

/** Returns the date to format. A calendar day stays that day; a moment is shown in the device's time zone. */
function dateOf(value: DateValue): Date | null {
  if (typeof value === 'string' && MILLISECONDS.test(value)) return new Date(Number(value));
  const day = typeof value === 'string' && !HAS_TIME.test(value) ? readDay(value) : null;
  const date = day ? toDate(day) : new Date(value || NaN);
  return Number.isNaN(date.getTime()) ? null : date;
}

/** Formats a date by a pattern such as "ddd, MMM D" or "h:mm a". Text in [brackets] is kept. Returns "" for no date. */
export function formatDate(value: DateValue, pattern: string, language = 'en'): string {
  const date = dateOf(value);
  return date
    ? pattern.replace(TOKEN, (token, literal?: string) => literal ?? String(write(date, token, language)))
    : '';
}
