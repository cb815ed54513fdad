import type { ServiceEnvelope } from '#core/http/envelope.records';
import type { AthleteProfile, LanguageCode, MeasurementSystem } from '#core/profile/profile.records';

/** What is known about a new member so far. The sign-up page and the onboarding steps add to it. */
export interface OnboardingUser {
  email?: string;
  userName?: string;
  /** Sent with the sign-up, but never stored: the stored record has an empty string instead. */
  password?: string;
  signInMethod?: 'Korvid';
  isAlreadyInKeap?: boolean;
  referralId?: number | null;
  referringSourceId?: number | null;
  coachId?: number | null;
  coachOnBoardRelativeUrl?: string;
  athleteId?: number;
  firstName?: string;
  lastName?: string;
  fullName?: string;
  weight?: string;
  height?: string;
  gender?: string;
  location?: string;
  units?: string;
  dob?: string;
  euConsentAgreed?: number;
}

export type OnboardingStatus = 'REGISTRATION' | 'BASIC_PROFILE' | 'SKIP_OR_CONNECT_DEVICE' | 'COMPLETED';

export interface Credentials {
  userName: string;
  password: string;
}

export type TokenResponse<Payload> = ServiceEnvelope<Payload> & { header: { accessToken: string } };
export type RegisterResponse = TokenResponse<{ newlyGeneratedId: number }>;
export type ProxyLoginResponse = TokenResponse<AthleteProfile>;

export interface Confirmation {
  confirmationMessage?: string;
}

export interface LandingPageStatus {
  onboardingStatus: Exclude<OnboardingStatus, 'SKIP_OR_CONNECT_DEVICE'>;
  email: string;
  country?: string;
  measurementSystem?: MeasurementSystem;
  basicInformationCompleted: boolean;
  physicalInformationCompleted: boolean;
  emailVerificationCompleted: boolean;
  deviceConnected: boolean;
  coachAdded: boolean;
  raceAdded: boolean;
  canBeReferredByCoach: boolean;
  swimQorScore: number | null;
  bikeQorScore: number | null;
  runQorScore: number | null;
}

export interface BasicProfile {
  athleteId: number;
  firstName: string;
  lastName: string;
  height: number | string;
  weight: number | string;
  /** "MM/DD/YYYY" for the standard system, "DD/MM/YYYY" for the metric system. */
  birthDate: string;
  gender: 'M' | 'F';
  preferredMeasurementSystem: string;
  paymentDetails: { country: string; city: string; state: string; zip: string };
  euConsentAgreed: number;
  defaultLanguageCode: LanguageCode;
}

/** The answers about one discipline. Times are strings; the threshold is a pace, or watts for the bike. */
export type PerformanceRecord<Discipline extends 'swim' | 'bike' | 'run'> = {
  email: string;
  thresholdValue?: string | number;
  weight?: string | number;
} & Record<`${Discipline}${'Distance' | 'DurationLongestSession'}`, string> &
  Partial<Record<`${Discipline}${'DistanceTime' | 'HoursPerWeek'}`, string>>;

/** The team or athlete from whose page a visitor comes. */
export interface SpecialCoachSettings {
  team?: string;
  isTeam?: boolean;
  header?: string;
}
