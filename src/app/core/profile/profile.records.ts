import type { Id } from '../ids.ts';

export type MeasurementSystem = 'standard' | 'metric';
export type DateFormatPreference = 'MM/DD/YYYY' | 'DD/MM/YYYY';
export type LanguageCode = 'en' | 'es' | 'de';
export type UserType = 'athlete' | 'coach';
export type WeekdayId = 'mon' | 'tue' | 'wed' | 'thu' | 'fri' | 'sat' | 'sun';
export type SegmentType = 'SWIM' | 'BIKE' | 'RUN';

/** Fields are named as the back end sends them; fields not listed here travel back unchanged. */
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
  /** Without a scheme. */
  icalURL?: string;
  encryptedId?: string;
  coach?: Partial<CoachProfile> | null;

  /** Inches or centimetres, and pounds or kilograms, by `measurementSystem`. */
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
  /** Host and path, without a scheme. */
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
  /** 2 when strength sessions are wanted, else 0. */
  trainingDaysPerWeek?: number;
  dayOff?: WeekdayId | 'none';
  bikeLongSessionDay?: WeekdayId;
  runLongSessionDay?: WeekdayId;
  phaseTrainingPreferences?: 'sbr' | 'br' | 'r';
  /** The hour of the daily e-mail, or -1 for none. */
  emailPrefId?: number;
  k2vFactor?: 'true' | 'false';
  raceDivision?: 'pc' | 'ag' | 'pro';
  /** Both are URI-encoded on the wire and plain in the cached copy. */
  triathlonGoals?: string;
  trainingBackground?: string;
}

/** The chosen entry of each equipment list. */
export type BikeEquipment = Record<
  | `bike${'Type' | 'Make' | 'Helmet' | 'Component' | 'TireType' | 'TubeType'}Id`
  | `bike${'Standard' | 'Climbing'}PositionId`
  | `bike${'Front' | 'Rear'}Wheel${'Type' | 'Width'}Id`,
  Id | null
>;

/** Drag areas by position and yaw angle, the rolling resistance, and the drivetrain's loss as a fraction. */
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
  /** In the member's units. */
  bikeWeight?: number;
  defaultRacingBike?: boolean;
  defaultTrainingBike?: boolean;
  active?: boolean;
  /** The bike of a session that names none. */
  bikeActive?: boolean;
  /** The drag areas were typed, not calculated. */
  manuallyUpdated?: boolean;
  manualMatrix?: BikeCdaMatrix | null;
  /** Copies of the matrix's `baseCda` and `crr`. */
  cda?: number | string | null;
  crr?: number | string | null;
  /** Cannot be edited. */
  legacy?: boolean;
  remoteRacingBike?: boolean;
}

export interface CoachPreferences {
  landingPage: 'NOTIFICATIONS' | 'ATHLETES';
  numberOfWeeksToPresent: number;
}

export interface CoachProfile {
  coachId: number;
  /** Set for a secondary coach, who works under this one. */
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
  /** Degrees Fahrenheit, percent and feet, whatever the measurement system. */
  indoorTemperature: number;
  indoorHumidity: number;
  indoorElevation: number;
  runIntensityMetric: 'GAP' | 'Power';
  sessionView: 'SESSION' | 'EXPANDED';
}

/** The lowest weekly execution score that the race projections reckon with. */
export interface TavrinScorePreference {
  segmentTypeEnum: SegmentType;
  minimumTavrinScore: number;
}
