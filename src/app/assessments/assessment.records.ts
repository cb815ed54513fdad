import type { Id } from '#schedule/schedule.records';

export type AssessedDiscipline = 'swim' | 'bike' | 'run';

/** The pool of a swim test: short course in yards, short course in metres, or long course in metres. */
export type CourseType = 'scy' | 'scm' | 'lcm';

export type AssessmentType = 'tt_25k' | 'tt_15m' | '8mp' | '20mp' | 'tt_5k' | 'tt_10k' | '400/200' | 'MANUAL';

/** A duration: seconds, or a string such as "4:05" or "1:04:05". */
export type Time = number | string;

/**
 * Korvid scores, from 1 to 100, and the names of their levels, which are also message keys. The equalized score takes
 * age and gender into account.
 */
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

/** The values that were entered: the result of a test, or a threshold that the athlete already knew. */
interface TestValues {
  assessmentType?: AssessmentType;
  /** A threshold that was entered directly, not calculated from a test: watts or a pace. */
  thresholdValue?: number | string;
  /** How long a bike or run test took. */
  assessmentTime?: Time;
  bikeId?: Id;
  courseType?: CourseType;
  /** The time per 100 yards or metres, if the threshold pace was entered directly. */
  swim100time?: string;
  swim200time?: string;
  swim400time?: string;
}

/**
 * Values in the athlete's units. In a stored entry they are numbers. In a request, they can also be strings, as typed.
 */
interface Measures<Value> {
  latitude?: Value;
  longitude?: Value;
  temperature?: Value;
  humidity?: Value;
  elevation?: Value;
  currentWeight?: Value;
  /** The average heart rate of a test or, if the threshold was entered directly, the threshold heart rate. */
  ahr?: Value;
  /** The average power of a bike test, in watts. */
  power?: Value;
  /**
   * The average power of a run test, in watts. If it is above 0, the history marks the entry's power as measured by a
   * device.
   */
  runAssessmentPower?: Value;
}

/**
 * An entry of the assessment history. `thresholdPowerCvent` is `thresholdPower`, normalised for heat and altitude. The
 * same applies to every other field with `Cvent` or `Env` in its name.
 */
export interface Assessment extends QorScoreRecord, Circumstances, TestValues, Measures<number> {
  id?: Id;
  /** Set on an entry that was created from a completed session, until the athlete confirms it. */
  sessionActualAssessmentId?: Id;
  /** Whether the entry waits for the athlete to confirm or discard it. */
  updateFtpRequired?: boolean;
  /** "MANUAL" for a threshold that was entered directly; anything else is a test. */
  assessmentMode?: string;
  /** Spaces may arrive as "%20". */
  comments?: string;
  /** Set on a waiting entry while the dialog that confirms it is open, to disable the entry's buttons. Never sent. */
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
  /** The threshold pace per mile, as "mm:ss". */
  thresholdPace?: string;
  thresholdPaceEnv?: string;
  /** The threshold pace per kilometre, as "mm:ss" or "hh:mm:ss". */
  thresholdPaceKm?: string;
  thresholdPaceEnvKm?: string;
  runThresholdPower?: number;
  runThresholdPowerEnv?: number;
  runAssessmentPowerEnv?: number;
  run5kTime?: Time;
  run5kTimeCvent?: Time;

  swim400timeLcm?: string;
  swim400timeLcmCvent?: string;
  /** The threshold pace per 100 metres in a long-course pool, whatever pool the athlete used. */
  thresholdLcm?: string;
  thresholdLcmCvent?: string;
}

export type MostRecentAssessment = Assessment | null;

/**
 * The request that saves an assessment. `id` names the entry to edit, `sessionActualAssessmentId` the waiting entry to
 * confirm. Without either, a new entry is added.
 */
export interface AssessmentSaveBody extends Circumstances, TestValues, Measures<number | string | null> {
  id?: Id;
  sessionActualAssessmentId?: Id;
}

/** The athlete's address. Used as the place of a new entry, and shown for an entry that has no place of its own. */
export interface AccountAddress {
  city?: string;
  state?: string;
  countryCode?: string;
  country?: string;
}
