export type Sport = 'swim' | 'bike' | 'run';
export type SportOrComposite = Sport | 'composite';

export type StressMeasure = 'stress' | 'volume';
export type Side = 'Planned' | 'Actual';
export type WeekField = `${'total' | 'longSession' | `z${1 | 2 | 3 | 4 | 5 | 6}`}${Side}`;

/**
 * One week's values, in points of stress or in seconds, depending on the request. All time stamps in this file are a
 * day's midnight, either in UTC or in the athlete's time zone.
 */
export interface TrainingStressWeek extends Partial<Record<WeekField, number | null>> {
  startDateOfWeek: number;
}

export interface TrainingStressSeries {
  /** In any letter case. */
  discipline: string;
  /** Oldest first. */
  trainingSessionStress: TrainingStressWeek[] | null;
}

export interface TavrinWeek {
  startDateOfWeek: number;
  tavrinScores: Partial<Record<SportOrComposite, number | null>> | null;
}

/** A day's residual stress, its mean over 7 days, and its mean over 42 days. */
export type LoadMeasure = 'Rts' | 'RtsSeven' | 'Drv';
/** "blended" is the actual training so far, followed by the planned training. */
export type LoadKind = 'actual' | 'planned' | 'blended';

export interface TrainingStressMetricsRow extends Partial<Record<`${LoadKind}${LoadMeasure}`, number | null>> {
  activityDate: number;
  /** In any letter case. */
  discipline: string;
}
