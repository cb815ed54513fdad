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
  /** The week's Monday, "MM/DD/YYYY". */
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
  /** A `Discipline`, but in upper or lower case: read it with `disciplineOf`. */
  sessionType: string;
  sessionName: string;
  /** The title on the session's card. */
  sessionZoneLabel: string;
  image?: string;

  /** "hh:mmA", such as "06:30AM". */
  sessionTime: string;
  plannedTotal: string;
  sessionDetail?: SessionDetail;
  /**
   * Marks the parts that a coach wrote for another duration, and that may no longer fit. The values are these
   * durations, in seconds.
   */
  writtenFor?: Partial<Record<PrescriptionPart, Numeric>> | null;
  zones: SessionZone[];
  /** The workout's level, from 1 to 10. A blank session, which has no generated prescription, has 0. */
  sessionLevel?: number;
  /** The id of the session's stack, which is its kind of workout. */
  sessionStackId?: string;
  sessionStackName?: string;
  /** The duration of a swim's warm-up, in minutes. */
  warmUpDuration?: number | null;
  /** The impact of the drills in a run's warm-up, from 1 to 6. */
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

  /** The duration of the completed session. An empty string, "0" and 0 mean that the session isn't completed. */
  actualTotal: Numeric;
  /** How the warm-up was done: 1 is as written, 2 modified, 3 skipped. */
  wuCompletion?: number | null;
  /** The intensity of the main set: 1 is 120% or more, 2 is 110%, and so on to 13 for 0%; 14 is a different session. */
  msCompletion?: number | null;
  /** The codes for what interfered with the session; `[0]` means that nothing did. */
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
  /** Whether the session was created from a data file, not planned. */
  autoCreated?: boolean;
  isSessionAutoCreated?: boolean;
  autoCreationReviewed?: boolean;
  raceCompleted?: boolean;
  /** The race's id, with which the race can be deleted, and its plan opened in Vantrix. */
  otherRaceId?: Id;
  racePriority?: RacePriority;
  /** Only set if the session is one leg of a multi-sport race. */
  multiSportWorkoutId?: Id;

  /** The second element is the athlete's note, percent-encoded. */
  myNotes?: string[];
  /** The coach's note, if there is one, followed by the advice that comes with the prescription. */
  sessionNotes?: SessionNote[];
  conversationId?: Id;
  hasUnreadConversationMessages?: boolean;
  sessionHasNotification?: boolean;
}

/** How well the session was done, from 0 to 100. "na" or empty for a session without a score. */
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

/** The targets of one training zone, and the planned and actual time in it. A range is written as "140 - 151". */
export interface SessionZone {
  zoneType: ZoneType;
  zoneLabel: string;
  planned: string;
  actual: string;
  percentage: string;
  rpe: string;
  power: string;
  /** The range of the heart rate. Empty if the zone has none. */
  hr: string;
  /** On a completed session, the seconds spent at this zone's pace. Null or 0 if the data file has no pace. */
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
  /** The state of the sky in English, such as "Cloudy". */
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

/** The planned time and the score of a week. Times are "HH:MM"; an empty string and "00:00" mean no planned time. */
export interface WeekWorkload {
  /** The week's score, from 0 to 100. Missing until a session that counts has been completed or missed. */
  achievements?: number;
  weekStart: string;
  weekEnd: string;
  totalPlannedTime: string;
  swim: { planned: string };
  bike: { planned: string };
  run: { planned: string };
  /** Strength training and other sports. */
  other: { planned: string };
}

export interface WorkoutResource {
  title: string;
  searchPhrases: string[];
  /** "video"; anything else is an article. */
  resultType: string;
  /** The content as HTML. */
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
  /** The hour of the day: "000" is midnight, "700" is 7 a.m., and "1300" is 1 p.m. */
  hourOfDay: string;
  humidity: number;
  tempC: number;
  tempF: number;
  windSpeedMps: number;
  pressure?: number;
}

/** The member's profile for points and leaderboards. */
export interface FitProfile {
  userName: string;
  xpLevelCategory: string;
  /** A path below the back end's address, or empty. */
  profilePhotoSmall?: string;
  subscriptionName: string;
  /** This field and the next three are missing for a member who isn't in the ranking. */
  xpSeason?: number;
  xpSeasonPercentile?: number;
  xpTotal?: number;
  xpAllTimePercentile?: number;
}
