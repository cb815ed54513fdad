import type { AthleteProfile, DateFormatPreference, MeasurementSystem } from '../profile/profile.records.ts';

/**
 * All that is written in a member's order of day and month. The compiler names what else a further order needs, but for
 * two places that know only slashes with the year at the end: `readDay`, and the mask and check of `lib-day-input`.
 */
const PATTERNS = {
  'MM/DD/YYYY': {
    digits: 'MM/DD/YYYY',
    shortDigits: 'MM/DD/YY',
    long: 'MMMM D, YYYY',
    medium: 'MMM D, YYYY',
    dayAndMonth: 'MMM DD',
  },
  'DD/MM/YYYY': {
    digits: 'DD/MM/YYYY',
    shortDigits: 'DD/MM/YY',
    long: 'D MMMM, YYYY',
    medium: 'D MMM, YYYY',
    dayAndMonth: 'DD MMM',
  },
} satisfies Record<DateFormatPreference, Record<string, string>>;

export type DateForm = keyof (typeof PATTERNS)[DateFormatPreference];
type DateHabits = Partial<Pick<AthleteProfile, 'prefDateFormat' | 'measurementSystem'>>;

export const DATE_ORDERS = Object.keys(PATTERNS) as DateFormatPreference[];

/** The order that a profile or a pattern names. Whatever we do not know counts as the month first. */
export const dateOrderNamed = (name: string | null | undefined): DateFormatPreference =>
  DATE_ORDERS.find((order) => order === name) ?? 'MM/DD/YYYY';

/** For a member who has not chosen one. */
export const usualDateOrder = (system: MeasurementSystem | null | undefined): DateFormatPreference =>
  system === 'metric' ? 'DD/MM/YYYY' : 'MM/DD/YYYY';

/**
 * The pattern of `formatDate` in the member's order of day and month. For a member without a preference, digits follow
 * the measurement system; a month's name cannot be misread, and stays in front.
 */
export function datePatternOf({ prefDateFormat, measurementSystem }: DateHabits, form: DateForm = 'digits'): string {
  const isInDigits = form === 'digits' || form === 'shortDigits';
  const usual = usualDateOrder(isInDigits ? measurementSystem : 'standard');
  return PATTERNS[prefDateFormat ? dateOrderNamed(prefDateFormat) : usual][form];
}
