import type { Id } from '../ids.ts';

export type MeasurementSystem = 'standard' | 'metric';
export type DateFormatPreference = 'MM/DD/YYYY' | 'DD/MM/YYYY';
export type LanguageCode = 'en' | 'es' | 'de';
export type UserType = 'athlete' | 'coach';
export type WeekdayId = 'mon' | 'tue' | 'wed' | 'thu' | 'fri' | 'sat' | 'sun';
export type SegmentType = 'SWIM' | 'BIKE' | 'RUN';

/** Fields are named as the back end sends them. Fields that aren't listed here are sent back unchanged. */
export interface AthleteProfile {
  athleteId: number;
  athleteProfileId?: number;
  firstName: string;
  lastName: string;
  email: string;
  gender?: string;
  dob?: string;
  memberSource?: 'KORVID' | 'RUNQOR';
  defaultLanguageCode?: LanguageCode;
  /** The address of the athlete's calendar feed, without "https://". */
  icalURL?: string;
  encryptedId?: string;
  coach?: Partial<CoachProfile> | null;

  /** Lengths are in inches or centimetres and weights in pounds or kilograms, depending on `measurementSystem`. */
  height?: number | string;
  armSpan?: number | string;
  weight?: number;
  typicalRaceWeigth?: number;
  bmi?: number;
  sleepHours?: number;
  nutritionRating?: number;
  lifeStressRating?: number;

  measurementSystem: MeasurementSystem;
  prefDateFormat?: DateFormatPreference;

  /** "complete", "incomplete", or the last status that an onboarding step sent. */
  onboardingStatus?: string;
  onboardingStep?: string | null;
  gettingStartedAvailable?: boolean;
  educationalTourCompleted?: boolean;
  mobileFirstLogin?: boolean;
  downloadMessageDismissed?: boolean;
  isEmailConfirmed?: boolean;
  /** The address of the application's other version, to which the member can switch, without "https://". */
  nextVersionUrl?: string;
  currentVersionLabel?: string;
  assessmentChecked?: number;

  deviceConnected?: boolean;
  athleteDoNotHaveDevice?: boolean;
  connectedDevice?: number | boolean;
  devices?: { name: string }[];
  allowHealthData?: number;

  equalizedSwimQor?: number;
  equalizedBikeQor?: number;
  equalizedRunQor?: number;
  bikeFtp?: number;
  bikeLthr?: number;
  runLthr?: number;
  swimStartDate?: string;
  bikeStartDate?: string;
  runStartDate?: string;
  swimAge?: number;
  bikeAge?: number;
  runAge?: number;

  bikes?: Bike[];
  /** Despite its name: 2 if the athlete wants strength sessions, else 0. */
  trainingDaysPerWeek?: number;
  dayOff?: WeekdayId | 'none';
  bikeLongSessionDay?: WeekdayId;
  runLongSessionDay?: WeekdayId;
  phaseTrainingPreferences?: 'sbr' | 'br' | 'r';
  /** The hour at which the daily e-mail is sent, or -1 for no e-mail. */
  emailPrefId?: number;
  k2vFactor?: 'true' | 'false';
  raceDivision?: 'pc' | 'ag' | 'pro';
  /** The back end sends and expects this text and the next one URI-encoded. The cached copy has them as plain text. */
  triathlonGoals?: string;
  trainingBackground?: string;
}

/** The ids of the entries that the member has chosen in the lists of bike equipment. */
export type BikeEquipment = Record<
  | `bike${'Type' | 'Make' | 'Helmet' | 'Component' | 'TireType' | 'TubeType'}Id`
  | `bike${'Standard' | 'Climbing'}PositionId`
  | `bike${'Front' | 'Rear'}Wheel${'Type' | 'Width'}Id`,
  Id | null
>;

/** The drag areas by position and yaw angle, the rolling resistance, and the drivetrain's loss as a fraction. */
export type BikeCdaMatrix = Partial<
  Record<'baseCda' | 'crr' | 'mLoss' | `${'standard' | 'climbing'}CdaYaw${0 | 5 | 10 | 15 | 20}`, number | null>
>;

export interface Bike extends Partial<BikeEquipment> {
  /** Absent on a bike that is not stored yet. */
  id?: number;
  bikeId?: number;
  memberId?: number;
  bikeName: string;
  nickName?: string;
  bikeModel?: string;
  bikeYear?: number | null;
  /** In pounds or kilograms, depending on the member's measurement system. */
  bikeWeight?: number;
  defaultRacingBike?: boolean;
  defaultTrainingBike?: boolean;
  active?: boolean;
  /** Whether sessions that name no bike use this one. */
  bikeActive?: boolean;
  /** Whether the drag areas were typed in instead of calculated. */
  manuallyUpdated?: boolean;
  manualMatrix?: BikeCdaMatrix | null;
  /** Copies of the matrix's `baseCda` and `crr`. */
  cda?: number | string | null;
  crr?: number | string | null;
  /** Whether the bike can't be edited. */
  legacy?: boolean;
  remoteRacingBike?: boolean;
}

export interface CoachPreferences {
  landingPage: 'NOTIFICATIONS' | 'ATHLETES';
  numberOfWeeksToPresent: number;
}

export interface CoachProfile {
  coachId: number;
  /** Set for a secondary coach: the id of the coach whom this one works under. */
  primaryCoachId?: number | null;
  firstName: string;
  lastName: string;
  email: string;
  mobilePhone?: string;
  address1?: string;
  address2?: string;
  city?: string;
  state?: string;
  zipCode?: string;
  countryCode?: string;
  profilePhotoSmall?: string;
  profilePhotoLarge?: string;
  korvidOnboardUrl?: string;
  coachAgreement?: string;
  coachPreferencesRes?: CoachPreferences;
}

export interface LoginResponse {
  athleteProfile: AthleteProfile | null;
  coachProfile: CoachProfile | null;
  userType: UserType;
}

export interface MemberPreferences {
  measurementSystem: MeasurementSystem;
  prefDateFormat: DateFormatPreference;
  /**
   * Temperature, humidity and elevation are in degrees Fahrenheit, percent and feet, whatever the measurement system.
   */
  indoorTemperature: number;
  indoorHumidity: number;
  indoorElevation: number;
  runIntensityMetric: 'GAP' | 'Power';
  sessionView: 'SESSION' | 'EXPANDED';
}

/** The lowest weekly score that race projections assume for a discipline. */
export interface TavrinScorePreference {
  segmentTypeEnum: SegmentType;
  minimumTavrinScore: number;
}
