// The limits for an assessment's values, shared by the dialog, the assessment row and the back end.

/** The smallest and the largest valid value. Times are in seconds. */
export type Bounds = readonly [min: number, max: number];

export const BOUNDS = {
  temperature: { standard: [-20, 120], metric: [-29, 49] },
  humidity: [0, 100],
  elevation: { standard: [0, 10_000], metric: [0, 3000] },
  heartRate: [100, 240],
  power: [30, 700],
  /** The watts that the dialog for bike assessments accepts. This range is narrower than `power`. */
  bikeFlowPower: [50, 500],
  /** In seconds per mile (`standard`) or per kilometre (`metric`). */
  runPace: { standard: [267, 1200], metric: [165, 745] },
  swimPace: { scy: [48, 239], scm: [53, 261], lcm: [53, 261] },
  swim400: [180, 990],
  duration: {
    tt_5k: [750, 3900],
    tt_10k: [1560, 8100],
    tt_15m: [1736, 5619],
    tt_25k: [1798, 5819],
    '8mp': [480, 3600],
    '20mp': [480, 3600],
  },
} as const;

export type TimedTest = keyof typeof BOUNDS.duration;

/** Returns the limits for the time over 200 yards or metres. It can be at most half of the time over 400. */
export const swim200Bounds = (seconds400: number): Bounds => [86, Math.min(seconds400 / 2, 470)];

export const between = (value: number, [min, max]: Bounds): boolean => value >= min && value <= max;
