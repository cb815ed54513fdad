export interface Bounds {
  least: number;
  most: number;
  step: number;
}

/** What a coach may set, in the wizard and in the inline editor alike. Times are seconds. */
export const BOUNDS = {
  plannedTime: { least: 600, most: 86_100, step: 300 },
  warmUpTime: { least: 0, most: 900, step: 300 },
  warmUpImpact: { least: 1, most: 6, step: 1 },
  level: { least: 1, most: 10, step: 1 },
} satisfies Record<string, Bounds>;

export const isLongEnough = (seconds: number): boolean => seconds >= BOUNDS.plannedTime.least;
