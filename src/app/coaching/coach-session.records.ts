import type { Id } from '#core/ids';
import type { CoachSessionPlan } from '#schedule/schedule-request.records';
import type { SessionDetail, WorkoutResource } from '#schedule/schedule.records';
import type { Numeric } from '#session-data/session-data.records';

export type Topic = Pick<WorkoutResource, 'title' | 'searchPhrases'>;

/** What the back end proposes for a stack, and the texts as the coach leaves them. Further fields travel back as they came. */
export interface AdditionalSessionDetails extends SessionDetail {
  topics?: Topic[] | null;
  plannedTimeInSec?: Numeric;
  warmupTimeInSec?: Numeric;
}

/** What the wizard fills, step by step. */
export interface CoachPlanSession extends CoachSessionPlan {
  athleteId?: Id;
  /** Seconds. */
  plannedTotal: number;
  sessionLevel: number;
  /** Seconds in the wizard, minutes once it is sent. */
  warmUpDuration: number;
  warmUpImpact?: number;
  sessionDetailData?: AdditionalSessionDetails;
}
