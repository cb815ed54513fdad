import type { Day } from '#core/time/days';

/** Our back end sends a day as its midnight in UTC. */
export const stampOf = (day: Day): number => Date.parse(`${day}T00:00:00Z`);
