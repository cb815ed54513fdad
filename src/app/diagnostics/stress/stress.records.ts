export type Sport = 'swim' | 'bike' | 'run';
export type SportOrComposite = Sport | 'composite';

export type StressMeasure = 'stress' | 'volume';
export type Side = 'Planned' | 'Actual';
export type WeekField = `${'total' | 'longSession' | `z${1 | 2 | 3 | 4 | 5 | 6}`}${Side}`;

/** Points of stress or seconds, as was asked. Every time stamp in this file is a day's midnight, in UTC or where the athlete is. */
export interface TrainingStressWeek extends Partial<Record<WeekField, number | null>> {
  startDateOfWeek: number;
}

export interface TrainingStressSeries {
  /** In any letter case. */
  discipline: string;
  /** The oldest first. */
  trainingSessionStress: TrainingStressWeek[] | null;
}

export interface TavrinWeek {
  startDateOfWeek: number;
  tavrinScores: Partial<Record<SportOrComposite, number | null>> | null;
}

/** The stress that is left of the last days, and its means over a week and over six. */
export type LoadMeasure = 'Rts' | 'RtsSeven' | 'Drv';
/** "blended" is what was done so far, continued by the plan. */
export type LoadKind = 'actual' | 'planned' | 'blended';

export interface TrainingStressMetricsRow extends Partial<Record<`${LoadKind}${LoadMeasure}`, number | null>> {
  activityDate: number;
  /** In any letter case. */
  discipline: string;
}
