import type { Id } from '#core/ids';
import type { CoachSessionPlan } from '#schedule/schedule-request.records';
import type { SessionDetail, WorkoutResource } from '#schedule/schedule.records';
import type { Numeric } from '#session-data/session-data.records';

export type Topic = Pick<WorkoutResource, 'title' | 'searchPhrases'>;

/** The back end's proposal for a stack, later with the coach's edits. Undeclared fields are sent back unchanged. */
export interface AdditionalSessionDetails extends SessionDetail {
  topics?: Topic[] | null;
  plannedTimeInSec?: Numeric;
  warmupTimeInSec?: Numeric;
}

/** The session that the wizard builds step by step. */
export interface CoachPlanSession extends CoachSessionPlan {
  athleteId?: Id;
  /** Seconds. */
  plannedTotal: number;
  sessionLevel: number;
  /** In seconds in the wizard, in minutes in a request. */
  warmUpDuration: number;
  warmUpImpact?: number;
  sessionDetailData?: AdditionalSessionDetails;
}
