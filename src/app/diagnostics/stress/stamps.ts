import type { Day } from '#core/time/days';

/** Days travel as their midnight in UTC, so that no device's time zone moves them. */
export const stampOf = (day: Day): number => Date.parse(`${day}T00:00:00Z`);

export const dayOfStamp = (stamp: number | string): Day => new Date(Number(stamp)).toISOString().slice(0, 10);
