import type { MostRecentAssessment } from '#assessments/assessment.records';

export type Discipline = 'swim' | 'bike' | 'run';

/** The stages of a step: unit or distance, the value, the longest session, the score. */
export type Stage = 'metric' | 'ftp' | 'longest' | 'done';

export type Metric = 'yards' | 'meters' | 'miles' | 'kilometers' | '5k' | '10k';

/** How far the member has come in a step. Storage holds one of these: that of the step which wrote last. */
export interface PerformanceEditStatus {
  type: Discipline;
  step: Stage;
  metric: Metric | null;
  /** "auto" asks for a test result, "manual" for the threshold itself. */
  mode: string;
  value: string | null;
  autoMode: null;
  confirmedValue: null;
  /** In minutes. */
  longestTime: number;
  assessment: MostRecentAssessment;
}

/** A level of ability. One that starts where it ends stands for every slower time. */
export interface PerformanceScoreRange {
  /** Also the key of its text. */
  name: string;
  start: string;
  end: string;
  mid: string;
}
