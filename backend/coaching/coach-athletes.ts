import type { CoachAthlete } from '#coaching/coach.records';
import { addDays, ageOn, readDay } from '#core/time/days';
import {
  type Athlete,
  athleteProfileOf,
  athletes,
  coachesAthlete,
  weightInKg,
  fullNameOf,
} from '../account/members.ts';
import { subscriptionOf } from '../account/subscriptions.ts';
import type { Context } from '../kit/context.ts';
import { wireDay } from '../kit/clock.ts';
import type { Store } from '../kit/store.ts';
import { isScored, sessionsBetween } from '../schedule/sessions.ts';
import { weekScoreOf } from '../schedule/workload.ts';
import { type Race, races } from '../schedule/season/races.ts';
import { interestsIn } from './coaches.ts';

const POUNDS_PER_KG = 2.20462;
const DAY_NAMES = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'];

/** By name. */
export function athletesOf(store: Store, coachId: number): Athlete[] {
  return store
    .all(athletes)
    .filter(({ id }) => coachesAthlete(store, coachId, id))
    .sort((one, other) => fullNameOf(store, one.id).localeCompare(fullNameOf(store, other.id)));
}

export const upcomingRacesOf = ({ store, today }: Context, athleteId: number): Race[] =>
  store.ownedBy(races, athleteId).filter(({ day }) => day >= today());

/** Over the days before today, by the rule of the athlete's own weekly score. */
function averageScore({ store, today }: Context, athleteId: number, days: number): number | undefined {
  const due = sessionsBetween(store, athleteId, addDays(today(), -days), addDays(today(), -1)).filter(isScored);
  return due.length ? weekScoreOf(due, today()) : undefined;
}

const dayName = (id?: string) => id && DAY_NAMES.find((name) => name.startsWith(id.toUpperCase()));

export function coachAthleteOf(context: Context, athlete: Athlete): CoachAthlete {
  const { id, home } = athlete;
  const profile = athleteProfileOf(context.store, id);
  const { firstName, lastName, email, gender, dob, bmi, measurementSystem } = profile;
  const { equalizedSwimQor, equalizedBikeQor, equalizedRunQor } = profile;
  const { communication, activity } = interestsIn(context.store, id);
  const subscription = subscriptionOf(context.store, id);
  const birth = readDay(dob);
  return {
    athleteId: id,
    firstName,
    lastName,
    email,
    gender,
    dob,
    bmi,
    measurementSystem,
    subscriptionName: subscription.level,
    subscriptionCurrentStatus: subscription.status,
    subscriptionType: subscription.product,
    supplementalSubscriptionLevelId: subscription.supplementalLevelId,
    currentScoreSummary: { equalizedSwimQor, equalizedBikeQor, equalizedRunQor },
    tavrin7d: averageScore(context, id, 7),
    tavrin4w: averageScore(context, id, 28),
    tavrin8w: averageScore(context, id, 56),
    upcomingRaces: upcomingRacesOf(context, id).map(({ name, location, day }) => ({
      raceName: name,
      city: location,
      raceDate: wireDay(day),
    })),
    age: birth ? ageOn(context.today(), birth) : undefined,
    height: Number(profile.height) || undefined,
    weight: Math.round(weightInKg(athlete) * POUNDS_PER_KG) || undefined,
    city: home?.city,
    state: home?.region,
    country: home?.countryCode,
    longBikeDay: dayName(profile.bikeLongSessionDay),
    longRunDay: dayName(profile.runLongSessionDay),
    dayOff: dayName(profile.dayOff),
    activityEmails: communication,
    athleteActivityNotificationsToggledOn: activity,
  };
}
