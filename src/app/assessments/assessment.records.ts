import type { Id } from '#schedule/schedule.records';

export type AssessedDiscipline = 'swim' | 'bike' | 'run';

/** Short course in yards, short course in metres, long course in metres. */
export type CourseType = 'scy' | 'scm' | 'lcm';

export type AssessmentType = 'tt_25k' | 'tt_15m' | '8mp' | '20mp' | 'tt_5k' | 'tt_10k' | '400/200' | 'MANUAL';

/** Seconds, or "m:ss" or "h:mm:ss". */
export type Time = number | string;

/** Scores range from 1 to 100. The equalized one considers age and gender. A level's name is its message key. */
export interface QorScoreRecord {
  qor?: number;
  equalizedQor?: number;
  performanceLevel?: string;
  equalizedPerformanceLevel?: string;
}

/** When and where an assessment took place, with the wind and the air pressure. */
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

/** Values in the athlete's units. A stored entry has them as numbers, but a form may send them as they were typed. */
interface Measures<Value> {
  latitude?: Value;
  longitude?: Value;
  temperature?: Value;
  humidity?: Value;
  elevation?: Value;
  currentWeight?: Value;
  /** The threshold heart rate or, for a test, the average heart rate. */
  ahr?: Value;
  /** The average power of a bike test, in watts. */
  power?: Value;
  /** The average power of a run test, in watts. Above 0, the history shows that it comes from a device. */
  runAssessmentPower?: Value;
}

/** A field that ends in `Cvent` or `Env` is the value of its neighbour, normalised for heat and altitude. */
export interface Assessment extends QorScoreRecord, Circumstances, TestValues, Measures<number> {
  id?: Id;
  /** Set on an entry that was found in a completed session. */
  sessionActualAssessmentId?: Id;
  /** Whether the entry waits for the athlete to confirm or discard it. */
  updateFtpRequired?: boolean;
  /** "MANUAL" for a threshold that was entered directly; anything else is a test. */
  assessmentMode?: string;
  /** Spaces may arrive as "%20". */
  comments?: string;
  /** Never sent. In the history, marks the waiting entry that is open for confirmation. */
  beingUpdated?: boolean;
  /** Used only if `trainAssessTime` has neither "am" nor "pm". */
  selectedPeriod?: 'AM' | 'PM';
  additionalProperties?: Record<string, unknown>;

  thresholdPower?: number;
  thresholdPowerCvent?: number;
  bike15miTime?: Time;
  bike15miTimeCvent?: Time;
  bike25kTime?: Time;
  bike25kTimeCvent?: Time;

  /** Whether a run's threshold was entered as a pace, not as a power. */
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

/** With an `id`, the request edits an entry. With a `sessionActualAssessmentId`, it confirms a waiting one. */
export interface AssessmentSaveBody extends Circumstances, TestValues, Measures<number | string | null> {
  id?: Id;
  sessionActualAssessmentId?: Id;
}

/** The athlete's address. It is the place of a new entry, and of an entry without one. */
export interface AccountAddress {
  city?: string;
  state?: string;
  countryCode?: string;
  country?: string;
}
