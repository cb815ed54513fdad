import type { Numeric } from '#session-data/session-data.records';
import type {
  Flag,
  Id,
  ScheduledSession,
  SessionDetail,
  SessionNote,
  SessionWeather,
  SessionZone,
} from './schedule.records.ts';

/** Whether a request is for one session, named by its id, or for a whole day, named by its date and its phase's id. */
export type ScheduleScope = 'session' | 'day';

/** Moves or copies a session or a whole day. `phaseId` is empty for a session, and `fromSessionId` for a day. */
export interface MoveCopyRequest {
  athleteId: Id;
  /** "MM/DD/YYYY", with or without leading zeros. */
  fromDate: string;
  fromSessionId: Id;
  phaseId: Id;
  toDate: string;
  moveType?: ScheduleScope;
  copyType?: ScheduleScope;
}

export interface ScheduleDeleteItem {
  /** The session's id or, if a whole day is deleted, the id of the day's phase. */
  fromSessionId: Id;
  deleteType: ScheduleScope;
  fromDate: string;
  /** Added by `WeeklyService.delete`. */
  athleteId?: number;
}

/** The result for one item of a delete request, with an `errorCode` if the back end has refused to delete the item. */
export interface ScheduleDeleteResult {
  errorCode?: string | number;
  msg?: string;
}

export interface NewlyGenerated {
  newlyGeneratedId: Id;
}

/** The session that an athlete enters in the add dialog. */
export interface NewSessionInput {
  sessionType: string;
  /** "hh:mmA", such as "06:30AM". */
  sessionTime: string;
  /** The planned duration in seconds. */
  plannedTotal: number;
  /** "Current" or "Home" */
  location: string;
  sessionDetail: SessionDetail;
  /** If missing, the back end decides by the discipline. */
  indoor?: boolean;
}

/** The session that a coach enters in the session editors. */
export interface CoachSessionPlan {
  sessionType: string;
  date: string;
  dayName?: string | null;
  phaseId?: Id;
  sessionName?: string;
  sessionTime: string;
  plannedTotal: Numeric;
  actualTotal?: Numeric;
  location?: string;
  isSystemGenerated?: boolean | Flag;
  isCoachCreated?: boolean | Flag;
  isCoachAdjusted?: boolean | Flag;
  isAthleteCreated?: boolean | Flag;
  sessionStackId?: string;
  sessionStackName?: string;
  sessionLevel?: Numeric;
  warmUpDuration?: Numeric | null;
  warmUpImpact?: Numeric | null;
  sessionDetailData?: SessionDetail;
  sessionNotes?: SessionNote[];
}

/** Adds a session that an athlete or a coach wrote by hand. Most flags are booleans here, but strings in answers. */
export interface NewSessionRequest {
  /** A placeholder; the back end assigns the id. */
  sessionId: number;
  sessionType: string;
  date: string;
  dayName: null;
  phaseId?: Id;
  sessionName: string;
  sessionTime: string;
  sessionZoneLabel: string;
  plannedTotal: Numeric;
  actualTotal: '';
  location?: string;
  image: string;
  isLinkedFile: false;
  isSystemGenerated: false;
  isCoachCreated: boolean;
  isCoachAdjusted: '';
  isAthleteCreated: boolean;
  indoor: Flag | null;
  msCompletion: null;
  wuCompletion: null;
  sessionLevel: '';
  isMovedToDifferentWeek: false;
  isFromDifferentWeek: false;
  linkedFiles: [];
  zones: SessionZone[];
  achievement: null;
  sessionVideos: null;
  interference: number[];
  sessionDetail?: SessionDetail;
  myNotes: [];
  sessionNotes: SessionNote[];
  sessionChats: [];
  /** The warm-up in minutes. Only for a swim that a coach adds. */
  warmUpDuration: Numeric | null;
  warmUpImpact?: string;
  addlData: Record<string, never>;
}

/** The fields that a partial update can change. Those left out stay as they are. */
export interface SessionPatch {
  title?: string;
  /** The coach's note. */
  customNotes?: string;
  sessionTime?: string;
  plannedTotal?: Numeric;
  actualTotal?: Numeric;
  wuCompletion?: Numeric | null;
  msCompletion?: Numeric | null;
  interference?: number[];
  location?: string;
  latitude?: number | null;
  longitude?: number | null;
  indoor?: Flag;
  bikeId?: Id | null;
  weatherData?: Partial<SessionWeather> | null;
  sessionDetail?: SessionDetail;
  sessionStackName?: string;
  sessionLevel?: Numeric;
  warmUpDuration?: Numeric | null;
  warmUpImpact?: Numeric | null;
  isCoachAdjusted?: boolean | Flag;
}

export interface PartialUpdateRequest extends SessionPatch {
  athleteId: Id;
  sessionId: Id;
}

/** A place chosen on a map or in a search. */
export interface MapPoint {
  lat: number;
  lng: number;
}

type KeptOnReplacing =
  | 'athleteId'
  | 'sessionType'
  | 'dayName'
  | 'phaseId'
  | 'sessionName'
  | 'sessionTime'
  | 'plannedTotal'
  | 'actualTotal'
  | 'isSystemGenerated'
  | 'isCoachCreated'
  | 'isAthleteCreated'
  | 'sessionLevel'
  | 'warmUpDuration';

export interface ReplaceWithAssessmentRequest extends Pick<ScheduledSession, KeptOnReplacing> {
  originalSessionId: Id;
  /** "M/D/YYYY" */
  date: string;
  isCoachAdjusted?: boolean | Flag;
  sessionStackId?: Id;
  sessionStackName: string;
  /** The kind of test, such as "RUN_5K_TIME_TRIAL". Not sent for a swim, since there is only one test for swims. */
  assessmentSessionType?: string;
}

/** The metadata of an uploaded file: the part "uploadMetaData" of the multipart request, sent as JSON. */
export interface FileUploadMetadata {
  header: { accessToken?: string };
  body: {
    /** The back end expects the misspelt "athelete", except in the uploads of `uploadFileWithoutSession`. */
    userType: 'athelete' | 'athlete';
    userId?: Id;
    sessionId?: number | null;
    sessionType?: string | null;
    /** Only set in the second request, which stores the file. */
    isApproved?: true;
    /** "YYYY-MM-DD", only for a session's second file. */
    session_date?: string;
  };
}

/**
 * The answer to an upload. The first, unapproved request stores nothing: its answer names the disciplines of the
 * session and the file, or has the access token "newToken" if the file can be stored without a question.
 */
export interface FileUploadAnswer {
  header: { status: 'success' | 'error'; accessToken?: string };
  body: { sessionType?: string; sessionTypeInFile?: string; response?: unknown };
}

/** The weather that a member has entered or confirmed for a session: numbers as strings, in the athlete's units. */
export interface WeatherOverrides {
  overrideTemp: string;
  overrideHumidity: string;
  overrideElevation: string;
}
