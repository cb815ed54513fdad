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

/** What athletes and coaches have in common. They share one range of ids. */
export interface Account {
  id: number;
  email: string;
  passwordHash: string;
  /** False while the member has to confirm the e-mail address before signing in. */
  maySignIn: boolean;
  euConsentAgreed: number;
  /** Every feature is on unless it is named here. */
  featuresOff: string[];
  /** Signs in as a coach, has no athletes and is never listed. */
  isAdministrator?: boolean;
  addressChanges?: { day: Day; count: number };
  /** The campaign and the source that the sign-up link named. */
  referralId?: number;
  referringSourceId?: number;
}

export interface Thresholds {
  swimSecondsPer100m: number;
  runSecondsPerKm: number;
  runWatts: number;
}

export type Untested = Thresholds & Pick<AthleteProfile, 'bikeFtp' | 'bikeLthr' | 'runLthr'>;

/** What was set in the weekly schedule, by the names of its slots. `place` is the one in the day's list. */
export type SlotWishes = Record<
  string,
  { weekday?: WeekdayId; place?: number; startMinute?: number; indoor?: boolean }
>;

export interface Athlete {
  id: number;
  coachId?: number;
  /** Without the fields that `athleteProfileOf` works out. Bike power and heart rates are in here. */
  profile: AthleteProfile;
  /** Absent until onboarding is finished; without them no season is planned. */
  thresholds?: Thresholds;
  /** What training goes by when no assessment says better. A cautious start, unless the seed knows more. */
  untested?: Untested;
  /** The day on which the registration was completed. The seed's members have none. */
  onboardedOn?: Day;
  /** The longest recent session of each discipline, as the athlete has given it. */
  longestSeconds?: { swim?: number; bike?: number; run?: number };
  /** The volume that follows from it. It holds until the athlete chooses one. */
  usualVolume?: Partial<WeeklyVolumeRecord>;
  /** The warm-up drill that suits the athlete's swim form. */
  swimDrill?: string;
  home?: Home;
  /** What the last change of units has made of lengths and weights. */
  formerMeasures?: Record<string, { was: number; became: number }>;
  preferences: Omit<MemberPreferences, 'measurementSystem' | 'prefDateFormat'>;
  /** These two are absent until they are first saved: read them through `training-choices.ts`. */
  volume?: WeeklyVolumeRecord;
  training?: MemberTrainingPreferences;
  slotWishes?: SlotWishes;
  /** Whoever knows it can read the calendar feed. */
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

/** A secondary coach looks after the athletes of the primary one. */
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

/** Anybody can become a coach's athlete by signing up, so the coach's telephone and street stay out. */
function asAthletesSee(coach: CoachProfile): Partial<CoachProfile> {
  const { coachId, firstName, lastName, email, profilePhotoSmall, profilePhotoLarge } = coach;
  return { coachId, firstName, lastName, email, profilePhotoSmall, profilePhotoLarge };
}

/** The profile as it is sent. */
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

/** Ends every subscription to the athlete's calendar: whoever had the address cannot read on. */
export function renewCalendarKey(store: Store, id: number): void {
  store.put(athletes, { ...athleteOf(store, id), calendarKey: randomUUID() });
}

export const CALENDAR_FEED = '/athletesvcs/calendar/:athleteId/:key/training.ics';

/** For the athlete's own screens: with the calendar feed, and the sport ages as of now. */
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
