export interface Bounds {
  least: number;
  most: number;
  step: number;
}

/** The limits and steps for the values of a session that a coach can set. Times are in seconds. */
export const BOUNDS = {
  plannedTime: { least: 600, most: 86_100, step: 300 },
  warmUpTime: { least: 0, most: 900, step: 300 },
  warmUpImpact: { least: 1, most: 6, step: 1 },
  level: { least: 1, most: 10, step: 1 },
} satisfies Record<string, Bounds>;

export const isLongEnough = (seconds: number): boolean => seconds >= BOUNDS.plannedTime.least;
