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
  /** The path of the athlete's picture, relative to the back end's base URL. */
  photoThumbnail?: string;
  gender?: string;

  subscriptionName: string;
  subscriptionType: 'Korvid' | 'RunQor';
  subscriptionCurrentStatus: string;
  supplementalSubscriptionLevelId?: number;

  currentScoreSummary?: { equalizedSwimQor?: number; equalizedBikeQor?: number; equalizedRunQor?: number };
  /** The average Tavrin of the last week, of the last four weeks and of the last eight weeks. */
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

/** The filters of a coach's list of athletes. A filter that is null or an empty list matches every athlete. */
export interface CoachAthleteQuery {
  subscriptionStatusList: string[];
  subscriptionLevel: string | null;
  athleteName?: string;
  racePlanId: Id | null;
  /** The page to return, from 1. A page has ten athletes; the answer may include earlier pages. Null returns all. */
  pageNumber: number | null;
  subscriptionType: CoachAthlete['subscriptionType'] | null;
  supplementalSubscriptionLevelId: Id[];
}

export interface SupplementalSubscriptionLevel {
  id: Id;
  subLevelName: string;
}

export interface CoachRacePlan {
  /** The id to use as `CoachAthleteQuery.racePlanId`. */
  raceInstanceId: number;
  racePlanName: string;
  raceDate: string;
}
