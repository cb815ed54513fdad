import type { Id } from '#core/ids';
import type { ActivityStats, Numeric } from '#session-data/session-data.records';

export type { Id };

export type Flag = 'true' | 'false';

export type Discipline = 'swim' | 'bike' | 'run' | 'strength' | 'other' | 'race';

export type RacePriority = 'A' | 'B' | 'C';

export type IntensityMetric = 'HR' | 'PACE' | 'POWER';

export interface TrainingDay {
  /** "MM/DD/YYYY". If the back end has no schedule for the day, it omits the date, and `completeDay` adds it. */
  date: string;
  phaseId?: Id;
  dayName?: string;
  /** The day as a string that `Date` can parse. */
  internalDate?: string;
  /** In the order in which they are shown. */
  sessions: ScheduledSession[];
  unlinkedFiles: UnlinkedFile[];
  /** Set by `completeDay` if the back end has no schedule for the day. */
  noData?: boolean;
}

export interface TrainingWeek {
  /** The week's Monday. */
  weekStart: string;
  phaseId?: Id;
  /** Monday to Sunday. */
  days: TrainingDay[];
}

export interface MultiWeekSchedule {
  weeks: TrainingWeek[];
}

/** One planned or completed session. Durations are whole seconds, unless stated otherwise. */
export interface ScheduledSession {
  sessionId: string;
  athleteId: Id;
  /** "MM/DD/YYYY" */
  date: string;
  dayName?: string;
  phaseId?: Id;
  /** A `Discipline` in any case: read it with `disciplineOf`. */
  sessionType: string;
  sessionName: string;
  /** The title on the session's card. */
  sessionZoneLabel: string;
  image?: string;

  /** "hh:mmA" */
  sessionTime: string;
  plannedTotal: string;
  sessionDetail?: SessionDetail;
  /** For each text that a coach wrote for another duration of the session: that duration, in seconds. */
  writtenFor?: Partial<Record<PrescriptionPart, Numeric>> | null;
  zones: SessionZone[];
  /** 1 to 10; 0 marks a blank session, one without a generated prescription. */
  sessionLevel?: number;
  /** The family of generated sessions that this one was built from. */
  sessionStackId?: string;
  sessionStackName?: string;
  /** In minutes, for a swim. */
  warmUpDuration?: number | null;
  /** 1 to 6, for a run. */
  warmUpImpact?: Numeric | null;
  plannedULV?: UlvMeasure;
  workExplainerVideoUrl?: string;
  /** "HOME", "CURRENT" (wherever the device is) or the name of a place. */
  location?: string;
  latitude?: number | null;
  longitude?: number | null;
  indoor?: Flag;

  isSystemGenerated?: Flag;
  isCoachCreated?: Flag;
  isCoachAdjusted?: Flag;
  isAthleteCreated?: Flag;
  isMovedToDifferentWeek?: Flag;
  isFromDifferentWeek?: Flag;
  isLinkedFile?: Flag;

  /** An empty string, "0" and 0 mean that the session isn't completed. */
  actualTotal: Numeric;
  /** How the warm-up was done: 1 is as written, 2 modified, 3 skipped. */
  wuCompletion?: number | null;
  /** The intensity of the main set: 1 is 120% or more, 2 is 110%, and so on to 13 for 0%; 14 is a different session. */
  msCompletion?: number | null;
  /** The codes of what interfered with the session; `[0]` means nothing. */
  interference?: number[];
  bikeId?: Id | null;
  weatherData?: SessionWeather | null;
  achievement?: ExecutionScore;
  /** The score by heart rate, shown if `achievement` is empty or 0. */
  achievementHr?: ExecutionScore;
  actualULV?: UlvMeasure;
  activityStats?: ActivityStats;
  power?: Numeric | null;
  avgSpeed?: Numeric | null;
  linkedFiles?: LinkedDataFile[];
  /** Whether the session was created from a synced file that matched no planned session. */
  autoCreated?: boolean;
  isSessionAutoCreated?: boolean;
  autoCreationReviewed?: boolean;
  raceCompleted?: boolean;
  /** The id of the race's plan in Vantrix. */
  otherRaceId?: Id;
  racePriority?: RacePriority;
  /** Set on the legs of a multi-sport race. */
  multiSportWorkoutId?: Id;

  /** The second element is the athlete's own note, percent-encoded. */
  myNotes?: string[];
  /** The first element is the coach's note, if there is one. */
  sessionNotes?: SessionNote[];
  conversationId?: Id;
  hasUnreadConversationMessages?: boolean;
  sessionHasNotification?: boolean;
}

/** 0 to 100; "na" or empty where it does not apply. */
export type ExecutionScore = number | 'na' | '' | null;

/** The parts of a session's prescription. Their texts may contain simple markup and line breaks. */
export type PrescriptionPart = 'warmUp' | 'mainSet' | 'coolDown';

export interface SessionDetail extends Partial<Record<PrescriptionPart, string>> {
  title?: string;
}

export interface SessionNote {
  title?: string;
  content: string;
}

export type ZoneType = 'z1' | 'z2' | 'z3' | 'z4' | 'z5' | 'z6';

/** A range is written as its two ends, joined by "-". */
export interface SessionZone {
  zoneType: ZoneType;
  zoneLabel: string;
  planned: string;
  actual: string;
  percentage: string;
  rpe: string;
  power: string;
  /** A range; empty when the zone has none. */
  hr: string;
  /** A number on a completed session; null or 0 if its file has no pace. */
  pace: Numeric | null;
  paceThen?: string;
  paceRange?: string;
  thenPower?: string;
  thenPowerRange?: string;
  metersThenPace?: string;
  meterPaceRange?: string;
  yardsThenPace?: string;
  yardsPaceRange?: string;
  actualHr?: number;
  actualPower?: number;
  actualGAPace?: number;
}

/** Training stress, and the measure it was computed from. */
export interface UlvMeasure {
  intensityType: IntensityMetric | 'PERCEIVED_EXERTION';
  /** The measure's name, in English. */
  intensityTypeName?: string;
  ulv: number;
}

export interface SessionWeather {
  tempF: number;
  tempC: number;
  humidity: number;
  elevationFt: number;
  elevationMeters: number;
  /** The state of the sky, in English. */
  desc?: string;
}

export interface LinkedDataFile {
  /** The file's id in the file service. */
  internalId: Id;
  fileExtention: string;
  /** The file's id in the schedule. */
  trainingsessionFileMetaId: Id;
  isLinkedSession: boolean;
  sessionType: string;
  dateTime: string;
}

export interface UnlinkedFile {
  trainingsessionFileMetaId: Id;
  sessionType: string;
  dateTime: string;
  /** "H:MM" */
  duration: string;
}

/** Times are "HH:MM"; an empty string and "00:00" mean none. */
export interface WeekWorkload {
  /** The week's execution score, 0 to 100. Missing until a session that counts towards it was due. */
  achievements?: number;
  weekStart: string;
  weekEnd: string;
  totalPlannedTime: string;
  swim: { planned: string };
  bike: { planned: string };
  run: { planned: string };
  /** Strength and everything else. */
  other: { planned: string };
}

export interface WorkoutResource {
  title: string;
  searchPhrases: string[];
  /** "video"; anything else is an article. */
  resultType: string;
  /** Markup. */
  body: string;
  url: string;
}

export interface SessionZoneOption {
  zoneId: Id;
  zoneLabel?: string;
}

export interface SessionStackOption {
  lookupName: string;
  name: string;
}

export interface ClosestWeather extends SessionWeather {
  hourlyList: ClosestWeatherHour[];
}

export interface ClosestWeatherHour {
  /** The full hour, such as "000", "700" or "1300". */
  hourOfDay: string;
  humidity: number;
  tempC: number;
  tempF: number;
  windSpeedMps: number;
  pressure?: number;
}

/** The member's game profile. */
export interface FitProfile {
  userName: string;
  xpLevelCategory: string;
  /** A path below the back end's address, or empty. */
  profilePhotoSmall?: string;
  subscriptionName: string;
  /** These four are missing for a member who isn't in the ranking. */
  xpSeason?: number;
  xpSeasonPercentile?: number;
  xpTotal?: number;
  xpAllTimePercentile?: number;
}
