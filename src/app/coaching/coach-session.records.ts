import type { Id } from '#core/ids';
import type { CoachSessionPlan } from '#schedule/schedule-request.records';
import type { SessionDetail, WorkoutResource } from '#schedule/schedule.records';
import type { Numeric } from '#session-data/session-data.records';

export type Topic = Pick<WorkoutResource, 'title' | 'searchPhrases'>;

/**
 * The texts and times of a session: first as the back end proposes them, later with the coach's edits. Fields that
 * aren't declared here are sent back unchanged.
 */
export interface AdditionalSessionDetails extends SessionDetail {
  topics?: Topic[] | null;
  plannedTimeInSec?: Numeric;
  warmupTimeInSec?: Numeric;
}

/** The session that an acting coach plans in the wizard. */
export interface CoachPlanSession extends CoachSessionPlan {
  athleteId?: Id;
  /** The planned duration in seconds. */
  plannedTotal: number;
  sessionLevel: number;
  /** In seconds while the wizard is open, but in minutes in a request. */
  warmUpDuration: number;
  warmUpImpact?: number;
  sessionDetailData?: AdditionalSessionDetails;
}
