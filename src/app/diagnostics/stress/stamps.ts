import type { Day } from '#core/time/days';

/** Returns the time stamp that our back end sends for a day: its midnight in UTC. */
export const stampOf = (day: Day): number => Date.parse(`${day}T00:00:00Z`);
