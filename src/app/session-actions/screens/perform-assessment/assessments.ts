import { writeDay } from '#core/time/days';
import type { ReplaceWithAssessmentRequest } from '#schedule/schedule-request.records';
import type { ScheduledSession } from '#schedule/schedule.records';
import { calendarDayOf, disciplineOf } from '#schedule/session-rules';

interface Assessment {
  /** The message key for the dialog's description. The `text` of each assessment type is a message key too. */
  desc: string;
  sessionStackId: string;
  assessmentTypes: { text: string; value: string }[];
}

export const SWIM_TEST = 'CSS Test - 400/200';

const PerformAssessmentTable = {
  swim: { desc: 'lib.performAssessment.replaceSwimAssessment', sessionStackId: 'S.CSS.Test', assessmentTypes: [] },
  bike: {
    desc: 'lib.performAssessment.selectPreferredBikeAssessment',
    sessionStackId: 'B.TimeTrial',
    assessmentTypes: [
      { text: 'performAssessment.bike20min', value: 'BIKE_20_MIN_POWER_TEST' },
      { text: 'performAssessment.bike15mile', value: 'BIKE_15_MIN_TIME_TRIAL' },
      { text: 'performAssessment.bike25k', value: 'BIKE_25K_TIME_TRIAL' },
    ],
  },
  run: {
    desc: 'lib.performAssessment.selectPreferredRunAssessment',
    sessionStackId: 'R.TimeTrial',
    assessmentTypes: [
      { text: 'performAssessment.run5k', value: 'RUN_5K_TIME_TRIAL' },
      { text: 'performAssessment.run10k', value: 'RUN_10K_TIME_TRIAL' },
    ],
  },
};

/** Returns the assessment for a session, which must pass `canPerformAssessment`. */
export const assessmentFor = (session: ScheduledSession): Assessment =>
  PerformAssessmentTable[disciplineOf(session) as keyof typeof PerformAssessmentTable];

export function createPayload(session: ScheduledSession, assessmentType: string): ReplaceWithAssessmentRequest {
  return {
    athleteId: session.athleteId,
    originalSessionId: session.sessionId,
    sessionType: session.sessionType,
    date: writeDay(calendarDayOf(session), 'M/D/YYYY'),
    dayName: session.dayName,
    phaseId: session.phaseId,
    sessionName: session.sessionName,
    sessionTime: session.sessionTime,
    plannedTotal: session.plannedTotal,
    actualTotal: session.actualTotal,
    isSystemGenerated: session.isSystemGenerated,
    isCoachCreated: session.isCoachCreated,
    isAthleteCreated: session.isAthleteCreated,
    sessionStackId: assessmentFor(session).sessionStackId,
    sessionLevel: session.sessionLevel,
    warmUpDuration: session.warmUpDuration,
    ...(disciplineOf(session) === 'swim'
      ? { sessionStackName: SWIM_TEST }
      : { sessionStackName: '', assessmentSessionType: assessmentType }),
  };
}
