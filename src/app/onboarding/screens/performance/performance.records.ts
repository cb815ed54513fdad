import type { MostRecentAssessment } from '#assessments/assessment.records';

export type Discipline = 'swim' | 'bike' | 'run';

/** The stages of a step: unit or distance, the value, the longest session, the score. */
export type Stage = 'metric' | 'ftp' | 'longest' | 'done';

export type Metric = 'yards' | 'meters' | 'miles' | 'kilometers' | '5k' | '10k';

/** The member's progress in a step. Only the most recent one is stored. */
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

/** A level of ability and its times. If `start` equals `end`, the level covers every slower time. */
export interface PerformanceScoreRange {
  /** Also the message key. */
  name: string;
  start: string;
  end: string;
  mid: string;
}
