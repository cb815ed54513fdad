import type { Id } from '#core/ids';
import type { Day } from '#core/time/days';
import type { AssessmentType, CourseType } from '../../assessment.records';

export type AssessmentMethod = 'CALCULATE_THRESHOLD' | 'I_KNOW_MY_DETAILS';

/** A number as it was stored or looked up, or a text as it was typed. */
export type Entered = number | string;

/** What the steps of a flow hand on, in the member's units. */
export interface TrainingThresholdWizardState {
  /** An edit has this, or the next one where it confirms a waiting entry. */
  id?: Id;
  sessionActualAssessmentId?: Id;
  memberId?: Id;
  assessmentMethod?: AssessmentMethod;
  isPace?: boolean;
  currentWeight?: Entered;

  assessmentDate?: Day;
  /** "7:30" or "07:30" */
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
  /** The values above are of another day, time or place. */
  shouldUpdateEnvironment?: boolean;

  run?: {
    /** A pace or watts, by `isPace`. */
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
