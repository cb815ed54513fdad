import { randomUUID } from 'node:crypto';
import type { DeviceConnection } from '#core/profile/account.records';
import type { AthleteProfile, CoachProfile, MemberPreferences, WeekdayId } from '#core/profile/profile.records';
import type { Day } from '#core/time/days';
import type { MemberTrainingPreferences } from '#preferences/training-preferences.records';
import type { WeeklyVolumeRecord } from '#preferences/weekly-volume.records';
import { sportAgesOf } from '#profile/sport-age';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import type { Store, Table } from '../kit/store.ts';
import type { Home } from '../places/home.ts';
import { PROFILE_ASKED_FOR } from './events.ts';

/** The data that athletes and coaches have in common. No athlete has the same id as a coach. */
export interface Account {
  id: number;
  email: string;
  passwordHash: string;
  /** False while the member has to confirm the e-mail address before signing in. */
  maySignIn: boolean;
  euConsentAgreed: number;
  /** The names of features that are switched off for this member. */
  featuresOff: string[];
  /** Whether this is the administrator, who signs in as a coach, has no athletes and isn't in the directory. */
  isAdministrator?: boolean;
  addressChanges?: { day: Day; count: number };
  /** The ids of the campaign and of the source from the sign-up link. */
  referralId?: number;
  referringSourceId?: number;
}

export interface Thresholds {
  swimSecondsPer100m: number;
  runSecondsPerKm: number;
  runWatts: number;
}

export type Untested = Thresholds & Pick<AthleteProfile, 'bikeFtp' | 'bikeLthr' | 'runLthr'>;

/**
 * The athlete's changes to the weekly schedule. The keys are the names of its slots, such as "run easy". `place` is the
 * slot's position among the sessions of its day.
 */
export type SlotWishes = Record<
  string,
  { weekday?: WeekdayId; place?: number; startMinute?: number; indoor?: boolean }
>;

/** The weekdays around which an athlete's training is planned. */
export interface TrainingDays {
  dayOff: WeekdayId | 'none';
  bikeLongSessionDay: WeekdayId;
  runLongSessionDay: WeekdayId;
}

export interface Athlete {
  id: number;
  coachId?: number;
  /** Without the fields that `athleteProfileOf` calculates. Includes the thresholds for bike power and heart rates. */
  profile: AthleteProfile;
  /** Missing until onboarding is finished. Without thresholds, no season is planned. */
  thresholds?: Thresholds;
  /** The day and time of each discipline's current assessment, or empty strings. */
  assessedAt?: { swim: string; bike: string; run: string };
  /**
   * The thresholds that apply while the athlete has no assessment. Only the seed sets them: for other athletes, the
   * cautious ones in `BEGINNER` apply.
   */
  untested?: Untested;
  /** The day on which the registration was completed. The seed's members have none. */
  onboardedOn?: Day;
  /** The duration of the longest recent session in each discipline, as the athlete has stated it. */
  longestSeconds?: { swim?: number; bike?: number; run?: number };
  /** The weekly volume that follows from `longestSeconds`. It applies until the athlete chooses a volume. */
  usualVolume?: Partial<WeeklyVolumeRecord>;
  /** The warm-up drill that suits the athlete's swim form. */
  swimDrill?: string;
  home?: Home;
  /** The profile's lengths and weights before and after the last change of units. */
  formerMeasures?: Record<string, { was: number; became: number }>;
  preferences: Omit<MemberPreferences, 'measurementSystem' | 'prefDateFormat'>;
  /** `volume` and `training` are missing until they are first saved. Read them through `training-choices.ts`. */
  volume?: WeeklyVolumeRecord;
  training?: MemberTrainingPreferences;
  slotWishes?: SlotWishes;
  /** The training days for which the weekdays in `slotWishes` were chosen, if they have changed since. */
  wishedFor?: TrainingDays;
  /** A secret in the URL of the calendar feed. Anybody who knows it can read the feed. */
  calendarKey: string;
  connections: DeviceConnection[];
}

export const accounts: Table<Account> = { name: 'accounts', id: (account) => account.id };
export const athletes: Table<Athlete> = { name: 'athletes', id: (athlete) => athlete.id };
export const coaches: Table<CoachProfile> = { name: 'coaches', id: (coach) => coach.coachId };

export const accountOf = (store: Store, id: number): Account =>
  store.get(accounts, id) ?? refuse('This member does not exist.', 404);

export const isAdministrator = (store: Store, id: number): boolean => !!store.get(accounts, id)?.isAdministrator;

export const athleteOf = (store: Store, id: number): Athlete =>
  store.get(athletes, id) ?? refuse('This athlete does not exist.', 404);

export function updateProfile(store: Store, id: number, changes: Partial<AthleteProfile>): void {
  const athlete = athleteOf(store, id);
  store.put(athletes, { ...athlete, profile: { ...athlete.profile, ...changes } });
}

export const plainAddress = (typed: string): string => typed.trim().toLowerCase();

export function accountByEmail(store: Store, email: string): Account | undefined {
  return store.all(accounts).find((account) => account.email === plainAddress(email));
}

/**
 * Returns a function that tells whether this coach coaches an athlete. A secondary coach also coaches the athletes of
 * the primary coach.
 */
export function isCoachedBy(store: Store, coachId: number): (athlete?: Athlete) => boolean {
  const either = [coachId, store.get(coaches, coachId)?.primaryCoachId];
  return (athlete) => athlete?.coachId !== undefined && either.includes(athlete.coachId);
}

export const coachesAthlete = (store: Store, coachId: number, athleteId: number): boolean =>
  isCoachedBy(store, coachId)(store.get(athletes, athleteId));

export function weightInKg({ profile }: Athlete): number {
  return (profile.weight ?? 0) * (profile.measurementSystem === 'standard' ? 0.45359237 : 1);
}

export function heightInMeters({ profile }: Athlete): number {
  return Number(profile.height ?? 0) * (profile.measurementSystem === 'standard' ? 0.0254 : 0.01);
}

/**
 * Returns what athletes may see of their coach's profile. Telephone and street are left out, because anybody can become
 * a coach's athlete by signing up.
 */
function asAthletesSee(coach: CoachProfile): Partial<CoachProfile> {
  const { coachId, firstName, lastName, email, profilePhotoSmall, profilePhotoLarge } = coach;
  return { coachId, firstName, lastName, email, profilePhotoSmall, profilePhotoLarge };
}

/** Returns the profile as it is sent to the client. */
export function athleteProfileOf(store: Store, id: number): AthleteProfile {
  const athlete = athleteOf(store, id);
  const { profile, connections, coachId } = athlete;
  const coach = coachId === undefined ? undefined : store.get(coaches, coachId);
  const meters = heightInMeters(athlete);
  return {
    ...profile,
    email: accountOf(store, id).email,
    coach: coach ? asAthletesSee(coach) : null,
    bmi: meters ? Math.round((weightInKg(athlete) / meters ** 2) * 10) / 10 : undefined,
    devices: connections.map(({ vendor }) => ({ name: vendor.name })),
    deviceConnected: connections.length > 0,
    connectedDevice: connections.length,
  };
}

/** Ends all subscriptions to the athlete's calendar, by changing the URL of the feed. */
export function renewCalendarKey(store: Store, id: number): void {
  store.put(athletes, { ...athleteOf(store, id), calendarKey: randomUUID() });
}

export const CALENDAR_FEED = '/athletesvcs/calendar/:athleteId/:key/training.ics';

/** Returns the profile for the athlete's own screens, with the URL of the calendar feed and the current sport ages. */
export function profileWithFeedOf({ store, events, backendUrl, now }: Context, id: number): AthleteProfile {
  events.raise(PROFILE_ASKED_FOR, { athleteId: id });
  const path = CALENDAR_FEED.replace(':athleteId', String(id)).replace(':key', athleteOf(store, id).calendarKey);
  const profile = athleteProfileOf(store, id);
  return { ...profile, ...sportAgesOf(profile, now()), icalURL: new URL(backendUrl()).host + path };
}

export function fullNameOf(store: Store, memberId: number): string {
  const { firstName, lastName } = store.get(coaches, memberId) ?? athleteOf(store, memberId).profile;
  return `${firstName} ${lastName}`;
}
