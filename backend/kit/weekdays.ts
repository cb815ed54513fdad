import type { WeekdayId } from '#core/profile/profile.records';

/** From Monday to Sunday, in the order in which `weekdayOf` counts them. */
export const WEEKDAYS = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const;
export const DAY_NAMES = ['Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday', 'Sunday'];

export const weekdayName = (id: WeekdayId): string => DAY_NAMES[WEEKDAYS.indexOf(id)]!;
