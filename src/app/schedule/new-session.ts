import type { CoachSessionPlan, NewSessionInput, NewSessionRequest } from './schedule-request.records';
import type { Id, SessionZone, ZoneType } from './schedule.records';

const PLACEHOLDER_ID = 123;
const ZONE_TYPES: ZoneType[] = ['z1', 'z2', 'z3', 'z4', 'z5', 'z6'];

function emptyZone(zoneType: ZoneType): SessionZone {
  return { zoneType, zoneLabel: '', planned: '', actual: '', percentage: '', pace: '', rpe: '', power: '', hr: '' };
}

type Composed = Pick<NewSessionRequest, 'sessionType' | 'sessionTime' | 'plannedTotal' | 'location' | 'sessionDetail'> &
  Pick<NewSessionInput, 'indoor'>;

export function athleteSession(date: string, input: Composed, phaseId?: Id): NewSessionRequest {
  const { sessionType, sessionTime, plannedTotal, location, sessionDetail, indoor } = input;
  return {
    sessionId: PLACEHOLDER_ID,
    sessionType,
    date,
    dayName: null,
    phaseId,
    sessionName: sessionType,
    sessionTime,
    sessionZoneLabel: `${sessionType.toUpperCase()} Session`,
    plannedTotal,
    actualTotal: '',
    location,
    image: `images/${sessionType}-new.png`,
    isLinkedFile: false,
    isSystemGenerated: false,
    isCoachCreated: false,
    isCoachAdjusted: '',
    isAthleteCreated: true,
    indoor: indoor === undefined ? null : `${indoor}`,
    msCompletion: null,
    wuCompletion: null,
    sessionLevel: '',
    isMovedToDifferentWeek: false,
    isFromDifferentWeek: false,
    linkedFiles: [],
    zones: ZONE_TYPES.map(emptyZone),
    achievement: null,
    sessionVideos: null,
    interference: [0],
    sessionDetail,
    myNotes: [],
    sessionNotes: [],
    sessionChats: [],
    warmUpDuration: null,
    addlData: {},
  };
}

export function coachBlankSession(plan: CoachSessionPlan): NewSessionRequest {
  return {
    ...athleteSession(plan.date, { ...plan, sessionType: plan.sessionType.toLowerCase() }, plan.phaseId),
    sessionName: plan.sessionDetailData?.title || plan.sessionType,
    isCoachCreated: true,
    isAthleteCreated: false,
    sessionDetail: plan.sessionDetailData,
    sessionNotes: plan.sessionNotes ?? [],
    warmUpDuration: plan.warmUpDuration || null,
    warmUpImpact: String(plan.warmUpImpact ?? ''),
  };
}
