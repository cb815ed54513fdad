import type { MostRecentAssessment } from '#assessments/assessment.records';

export type Discipline = 'swim' | 'bike' | 'run';

/**
 * The stages of a step, in order. They ask for the unit or distance, for the value and for the longest session, and
 * then show the score.
 */
export type Stage = 'metric' | 'ftp' | 'longest' | 'done';

export type Metric = 'yards' | 'meters' | 'miles' | 'kilometers' | '5k' | '10k';

/** The member's progress in a step. Only the progress in the most recent step is stored. */
export interface PerformanceEditStatus {
  type: Discipline;
  step: Stage;
  metric: Metric | null;
  /** "auto" asks for a test result, "manual" for the threshold itself. */
  mode: string;
  value: string | null;
  autoMode: null;
  confirmedValue: null;
  /** The duration of the longest recent session, in minutes. */
  longestTime: number;
  assessment: MostRecentAssessment;
}

/** A level of ability and its times. If `start` equals `end`, the level covers every slower time. */
export interface PerformanceScoreRange {
  /** The level's name, which is also its message key. */
  name: string;
  start: string;
  end: string;
  mid: string;
}
