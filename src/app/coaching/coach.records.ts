import type { Id } from '#core/ids';
import type { MeasurementSystem } from '#core/profile/profile.records';

export interface UpcomingRace {
  raceName: string;
  city: string;
  raceDate: string;
}

/** One row of a coach's list of athletes. */
export interface CoachAthlete {
  athleteId: number;
  firstName: string;
  lastName: string;
  /** A path below the back end's base address. */
  photoThumbnail?: string;
  gender?: string;

  subscriptionName: string;
  subscriptionType: 'Korvid' | 'RunQor';
  subscriptionCurrentStatus: string;
  supplementalSubscriptionLevelId?: number;

  currentScoreSummary?: { equalizedSwimQor?: number; equalizedBikeQor?: number; equalizedRunQor?: number };
  /** Average execution scores of the last week, the last four and the last eight. */
  tavrin7d?: number;
  tavrin4w?: number;
  tavrin8w?: number;
  upcomingRaces?: UpcomingRace[];

  dob?: string;
  age?: number;
  /** Inches or centimetres by `measurementSystem`. */
  height?: number;
  /** Pounds, whatever the measurement system. */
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

  /** The coach is told of this athlete's session notes and messages. */
  activityEmails: boolean;
  /** The coach is told of this athlete's sessions, races and account. */
  athleteActivityNotificationsToggledOn: boolean;
}

/** Null, or an empty list, stands for all. */
export interface CoachAthleteQuery {
  subscriptionStatusList: string[];
  subscriptionLevel: string | null;
  athleteName?: string;
  racePlanId: Id | null;
  /** Pages hold ten athletes and count from 1. */
  pageNumber: number | null;
  subscriptionType: CoachAthlete['subscriptionType'] | null;
  supplementalSubscriptionLevelId: Id[];
}

export interface SupplementalSubscriptionLevel {
  id: Id;
  subLevelName: string;
}

export interface CoachRacePlan {
  /** What the request for athletes takes as `racePlanId`. */
  raceInstanceId: number;
  racePlanName: string;
  raceDate: string;
}
