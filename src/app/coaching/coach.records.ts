import type { Id } from '#core/ids';
import type { MeasurementSystem } from '#core/profile/profile.records';

export interface UpcomingRace {
  raceName: string;
  city: string;
  raceDate: string;
}

/** A row in a coach's list of athletes. */
export interface CoachAthlete {
  athleteId: number;
  firstName: string;
  lastName: string;
  /** A path below the back end's base URL. */
  photoThumbnail?: string;
  gender?: string;

  subscriptionName: string;
  subscriptionType: 'Korvid' | 'RunQor';
  subscriptionCurrentStatus: string;
  supplementalSubscriptionLevelId?: number;

  currentScoreSummary?: { equalizedSwimQor?: number; equalizedBikeQor?: number; equalizedRunQor?: number };
  /** Average execution scores of the last week, the last four weeks and the last eight weeks. */
  tavrin7d?: number;
  tavrin4w?: number;
  tavrin8w?: number;
  upcomingRaces?: UpcomingRace[];

  dob?: string;
  age?: number;
  /** In inches or centimetres, depending on `measurementSystem`. */
  height?: number;
  /** In pounds, whatever the measurement system. */
  weight?: number;
  bmi?: number;
  measurementSystem: MeasurementSystem;

  phone?: string;
  email: string;
  city?: string;
  state?: string;
  country?: string;

  swimVolume?: string;
  bikeVolume?: string;
  runVolume?: string;
  longBikeDay?: string;
  longRunDay?: string;
  dayOff?: string;

  /** Whether the coach is notified of this athlete's messages and session notes. */
  activityEmails: boolean;
  /** Whether the coach is notified of this athlete's sessions, races, preferences and subscription. */
  athleteActivityNotificationsToggledOn: boolean;
}

/** The filters of a coach's list of athletes. Null or an empty list matches every athlete. */
export interface CoachAthleteQuery {
  subscriptionStatusList: string[];
  subscriptionLevel: string | null;
  athleteName?: string;
  racePlanId: Id | null;
  /** Starts at 1. A page holds ten athletes; null returns all of them. */
  pageNumber: number | null;
  subscriptionType: CoachAthlete['subscriptionType'] | null;
  supplementalSubscriptionLevelId: Id[];
}

export interface SupplementalSubscriptionLevel {
  id: Id;
  subLevelName: string;
}

export interface CoachRacePlan {
  /** The value for `CoachAthleteQuery.racePlanId`. */
  raceInstanceId: number;
  racePlanName: string;
  raceDate: string;
}
