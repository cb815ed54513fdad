/** Devices and older parts of the back end send some numbers as strings. */
export type Numeric = number | string;

/** The fields that `ActivityStats` and `LegacyActivityStats` have in common. */
interface SharedStats {
  /** Missing or 0 if the session wasn't a swim in a pool. */
  poolLength?: number;
  /** The unit of `poolLength`: "yards", or any other value for metres. */
  poolLengthUnits?: string;
  distance?: number;
  avgSpeed?: number;
  avgMovingSpeed?: number;
  maxSpeed?: number;
  avgHeartRate?: number;
  maxhr?: number;
  avgStrokeRate?: number;
  maxStrokeRate?: number;
  /** The average number of strokes per length of the pool. */
  avgStrokes?: number;
  maxpower?: number;
  avgcadence?: number;
  maxcadence?: number;
  minelev?: number;
  maxelev?: number;
  calories?: number;
  avgTemperature?: number;
  minTemperature?: number;
  maxTemperature?: number;
}

/**
 * The totals of a completed session in the member's units. Times and paces are "HH:MM:SS". Paces are per mile or
 * kilometre, or per 100 yards or metres for a swim. "GA" in a field's name means "grade-adjusted".
 */
export interface ActivityStats extends SharedStats {
  time?: string;
  movingTime?: string;
  elapsedTime?: string;
  avgPace?: string;
  avgMovingPace?: string;
  bestPace?: string;
  avgGAPace?: string;
  avgMovingGAPace?: string;
  bestGAPace?: string;
  avgPower?: number;
  avgGAPower?: number;
  avgMovingPower?: number;
  avgMovingGAPower?: number;
  maxGAPower?: number;
  totalElevationGain?: Numeric;
  totalElevationLoss?: Numeric;
}

/** An older form of a session's totals, in metres, seconds, metres per second and degrees Fahrenheit. */
export interface LegacyActivityStats extends SharedStats {
  time?: Numeric;
  movingTime?: Numeric;
  elapsedTime?: Numeric;
  /** In seconds per kilometre, or per 100 metres for a swim. */
  bestPace?: number;
  avgWatts?: number;
  totalElevationGain?: number;
  totalElevationLoss?: number;
  totalElevationGainInFeet?: number;
  totalElevationLossInFeet?: number;
}

/** One sample of a data file. Speeds are in metres per second. */
export interface Trackpoint {
  dateTime: string;
  latitude?: Numeric | null;
  longitude?: Numeric | null;
  /** The distance since the start of the file. */
  distanceMeters?: Numeric;
  altitudeMeters?: Numeric;
  altitudeFeet?: Numeric;
  /** The calculated elevation in metres. It replaces the device's altitude if most samples have it. */
  computedElevation?: Numeric;
  speed?: Numeric;
  doubleValueOfSpeed?: number;
  gaSpeed?: Numeric;
  heartRateBpm?: Numeric;
  cadence?: Numeric;
  watts?: Numeric;
  /** A run's power as the service computes it. */
  gaPower?: Numeric;
  /** For a swim: the strokes and the seconds of movement since the previous sample. */
  totalStrokes?: Numeric;
  movingTime?: Numeric;
}

/**
 * One lap, in metres, seconds and metres per second. Paces are in seconds per kilometre, or per 100 metres for a swim.
 */
export interface ActivitySplit {
  /** ISO date and time ending in "Z". */
  startTime: string;
  distanceMeters?: number;
  time?: number;
  movingTime?: Numeric;
  avgSpeed?: number;
  avgMovingSpeed?: number;
  maximumSpeed?: number;
  bestPace?: number;
  avgGAPace?: number;
  avgMovingGAPace?: number;
  bestGAPace?: number;
  averageHeartRateBpm?: number;
  maxHeartRateBpm?: number;
  avgWatts?: number;
  maxAvgWatts?: number;
  maxWatts?: number;
  avgGAPower?: number;
  avgMovingGAPower?: number;
  bestGAPower?: number;
  avgMovingPower?: number;
  avgCadence?: number;
  maxCadence?: number;
  totalElevationGain?: number;
  totalElevationLoss?: number;
  totalElevationGainInFeet?: number;
  totalElevationLossInFeet?: number;
  maxelev?: number;
  minelev?: number;
  calories?: number;
  /** Degrees Fahrenheit. */
  averageTemperature?: number | null;
  swimStroke?: string;
  /** The number of pool lengths. */
  length?: number;
  avgSwolf?: number;
  totalStrokes?: number;
  /** Strokes per minute. */
  avgStrokes?: number;
  maxStrokeRate?: number;
  avgDistancePerStroke?: number;
}

/** The contents of one data file. */
export interface LinkedSessionData {
  trackpoints: Trackpoint[];
  activitySplits: ActivitySplit[];
}
