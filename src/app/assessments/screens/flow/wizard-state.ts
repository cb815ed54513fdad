import type { Id } from '#core/ids';
import type { Day } from '#core/time/days';
import type { AssessmentType, CourseType } from '../../assessment.records';

export type AssessmentMethod = 'CALCULATE_THRESHOLD' | 'I_KNOW_MY_DETAILS';

/** A number that was stored or looked up, or a string that was typed. */
export type Entered = number | string;

/**
 * What has been entered so far in the dialog for an assessment, in the member's units. Each step passes it to the next.
 */
export interface TrainingThresholdWizardState {
  /** The entry to edit. For an entry that waits for confirmation, `sessionActualAssessmentId` is set instead. */
  id?: Id;
  sessionActualAssessmentId?: Id;
  memberId?: Id;
  assessmentMethod?: AssessmentMethod;
  isPace?: boolean;
  currentWeight?: Entered;

  assessmentDate?: Day;
  /** The start time without "am" or "pm", such as "7:30" or "07:30". */
  trainAssessTime?: string;
  selectedPeriod?: 'AM' | 'PM';
  indoor?: boolean;
  city?: string;
  state?: string;
  country?: string;
  latitude?: number;
  longitude?: number;
  additionalProperties?: { locationString?: string };

  temperature?: Entered;
  humidity?: Entered;
  elevation?: Entered;
  windSpeedMps?: number;
  pressure?: number;
  /** Whether the weather must be looked up again, as after a change of the day, time or place. */
  shouldUpdateEnvironment?: boolean;

  run?: {
    /** A pace or watts, depending on `isPace`. */
    thresholdValue?: Entered;
    ahr?: Entered;
    thresholdPace?: string;
    assessmentType?: AssessmentType;
    assessmentDuration?: string;
    runAssessmentPower?: Entered;
  };
  swim?: { courseType?: CourseType; swim100time?: string; swim200time?: string; swim400time?: string };
  bike?: {
    thresholdValue?: Entered;
    ahr?: Entered;
    assessmentType?: AssessmentType;
    duration?: string;
    averagePower?: Entered;
    bikeId?: Id;
  };
}
