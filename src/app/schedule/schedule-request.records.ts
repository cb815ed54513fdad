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

/** One session, named by its id, or a whole day, named by its date and its phase's id. */
export type ScheduleScope = 'session' | 'day';

/** The id that the scope doesn't use is an empty string. */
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
  /** For a day: its phase's id. */
  fromSessionId: Id;
  deleteType: ScheduleScope;
  fromDate: string;
  /** Added by `WeeklyService.delete`. */
  athleteId?: number;
}

/** The result for one item of a delete request. `errorCode` marks a refusal. */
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
  /** "hh:mmA" */
  sessionTime: string;
  /** Seconds. */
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

/** A session that an athlete or a coach wrote by hand. Unlike in answers, most of its flags are booleans. */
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
  /** In minutes, for a swim that a coach adds. */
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
  /** Only for bike and run. */
  assessmentSessionType?: string;
}

/** The part "uploadMetaData" of the multipart request, sent as JSON. */
export interface FileUploadMetadata {
  header: { accessToken?: string };
  body: {
    /** The back end expects the misspelt form in every upload but that of `uploadFileWithoutSession`. */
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

/** Numbers as strings, in the athlete's units. */
export interface WeatherOverrides {
  overrideTemp: string;
  overrideHumidity: string;
  overrideElevation: string;
}
