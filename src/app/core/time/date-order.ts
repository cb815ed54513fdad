import type { AthleteProfile, DateFormatPreference, MeasurementSystem } from '../profile/profile.records.ts';

/**
 * The patterns for each order of day and month that a member can choose. If you add an order, the compiler reports what
 * is missing, except in two places that support only slashes with the year at the end: `readDay`, and the mask and
 * check of `lib-day-input`.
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

/** Returns the order of day and month with the given name. For an unknown name, the month comes first. */
export const dateOrderNamed = (name: string | null | undefined): DateFormatPreference =>
  DATE_ORDERS.find((order) => order === name) ?? 'MM/DD/YYYY';

/** Returns the order of day and month for a member who has not chosen one. */
export const usualDateOrder = (system: MeasurementSystem | null | undefined): DateFormatPreference =>
  system === 'metric' ? 'DD/MM/YYYY' : 'MM/DD/YYYY';

/**
 * Returns the pattern for `formatDate` in the member's order of day and month. If the member hasn't chosen an order, a
 * date in digits follows the measurement system. A date with the month's name can't be misread, and begins with the
 * month.
 */
export function datePatternOf({ prefDateFormat, measurementSystem }: DateHabits, form: DateForm = 'digits'): string {
  const isInDigits = form === 'digits' || form === 'shortDigits';
  const usual = usualDateOrder(isInDigits ? measurementSystem : 'standard');
  return PATTERNS[prefDateFormat ? dateOrderNamed(prefDateFormat) : usual][form];
}
