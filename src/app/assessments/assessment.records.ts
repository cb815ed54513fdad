import type { Id } from '#schedule/schedule.records';

export type AssessedDiscipline = 'swim' | 'bike' | 'run';

/** Short course in yards, short course in metres, long course in metres. */
export type CourseType = 'scy' | 'scm' | 'lcm';

export type AssessmentType = 'tt_25k' | 'tt_15m' | '8mp' | '20mp' | 'tt_5k' | 'tt_10k' | '400/200' | 'MANUAL';

/** Seconds, or "m:ss" or "h:mm:ss". */
export type Time = number | string;

/** Scores run from 1 to 100. The equalized one allows for age and gender. A level's name is its message key. */
export interface QorScoreRecord {
  qor?: number;
  equalizedQor?: number;
  performanceLevel?: string;
  equalizedPerformanceLevel?: string;
}

/** When, where and in what weather, in the athlete's units. */
interface Circumstances {
  /** "MM/DD/YYYY" */
  assessmentDate?: string;
  /** "6:30am" or "06:30am" */
  trainAssessTime?: string;
  indoor?: boolean | 'true' | 'false';
  city?: string;
  state?: string;
  country?: string;
  windSpeedMps?: number;
  pressure?: number;
}

/** What was entered about the test itself. */
interface TestValues {
  assessmentType?: AssessmentType;
  /** A threshold that was entered directly: watts, or a run's pace. */
  thresholdValue?: number | string;
  /** How long a bike or run test took. */
  assessmentTime?: Time;
  bikeId?: Id;
  courseType?: CourseType;
  /** A threshold pace that was entered directly. */
  swim100time?: string;
  swim200time?: string;
  swim400time?: string;
}

/** What a stored entry has as numbers, and a form may send as it was typed. */
interface Measures<Value> {
  latitude?: Value;
  longitude?: Value;
  temperature?: Value;
  humidity?: Value;
  elevation?: Value;
  currentWeight?: Value;
  /** The threshold heart rate. */
  ahr?: Value;
  /** The average of a bike test. */
  power?: Value;
  /** The average of a run test; above 0 it came from a device. */
  runAssessmentPower?: Value;
}

/** A field that ends in `Cvent` or `Env` is its neighbour freed of heat and altitude. */
export interface Assessment extends QorScoreRecord, Circumstances, TestValues, Measures<number> {
  id?: Id;
  /** Set on an entry that was found in a completed session. */
  sessionActualAssessmentId?: Id;
  /** It waits for the athlete to confirm or discard it. */
  updateFtpRequired?: boolean;
  /** "MANUAL" for a threshold that was entered directly; anything else is a test. */
  assessmentMode?: string;
  /** Spaces may arrive as "%20". */
  comments?: string;
  /** Never sent: the history marks with it the entry whose confirmation is open. */
  beingUpdated?: boolean;
  /** Counts only when `trainAssessTime` has no period. */
  selectedPeriod?: 'AM' | 'PM';
  additionalProperties?: Record<string, unknown>;

  thresholdPower?: number;
  thresholdPowerCvent?: number;
  bike15miTime?: Time;
  bike15miTimeCvent?: Time;
  bike25kTime?: Time;
  bike25kTimeCvent?: Time;

  /** A run's threshold was entered as a pace, not as a power. */
  isPace?: boolean;
  /** Per mile, "mm:ss". */
  thresholdPace?: string;
  thresholdPaceEnv?: string;
  /** "mm:ss" or "hh:mm:ss" */
  thresholdPaceKm?: string;
  thresholdPaceEnvKm?: string;
  runThresholdPower?: number;
  runThresholdPowerEnv?: number;
  runAssessmentPowerEnv?: number;
  run5kTime?: Time;
  run5kTimeCvent?: Time;

  swim400timeLcm?: string;
  swim400timeLcmCvent?: string;
  /** Per 100 metres of a long course. */
  thresholdLcm?: string;
  thresholdLcmCvent?: string;
}

export type MostRecentAssessment = Assessment | null;

/** With an `id` it edits an entry, with a `sessionActualAssessmentId` it confirms a waiting one. */
export interface AssessmentSaveBody extends Circumstances, TestValues, Measures<number | string | null> {
  id?: Id;
  sessionActualAssessmentId?: Id;
}

/** The place of a new entry, and of one that names none. */
export interface AccountAddress {
  city?: string;
  state?: string;
  countryCode?: string;
  country?: string;
}
