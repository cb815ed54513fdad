import type { CoachAthlete } from '#coaching/coach.records';
import { ageOn, mondayOf, readDay, sundayOf } from '#core/time/days';
import { contactRecordOf, countryNameOf } from '../account/contact.ts';
import { type Athlete, athleteProfileOf, athletes, weightInKg, fullNameOf, isCoachedBy } from '../account/members.ts';
import { photoPathOf } from '../account/photos.ts';
import { subscriptionOf } from '../account/subscriptions.ts';
import { trainingDaysOf, volumeOf } from '../account/training-choices.ts';
import type { Context } from '../kit/context.ts';
import { wireDay } from '../kit/clock.ts';
import type { Store } from '../kit/store.ts';
import { sum } from '../kit/sum.ts';
import { sessionsBetween } from '../schedule/sessions.ts';
import { weekScoreOf } from '../schedule/workload.ts';
import { addWeeks } from '../schedule/season/phases.ts';
import { type Race, races } from '../schedule/season/races.ts';
import { interestsIn } from './coaches.ts';

const POUNDS_PER_KG = 2.20462;
const DAY_NAMES = ['MONDAY', 'TUESDAY', 'WEDNESDAY', 'THURSDAY', 'FRIDAY', 'SATURDAY', 'SUNDAY'];

/** Returns a coach's athletes, sorted by name. */
export function athletesOf(store: Store, coachId: number): Athlete[] {
  return store
    .all(athletes)
    .filter(isCoachedBy(store, coachId))
    .map((athlete) => ({ athlete, name: fullNameOf(store, athlete.id) }))
    .sort((one, other) => one.name.localeCompare(other.name))
    .map(({ athlete }) => athlete);
}

export const upcomingRacesOf = ({ store, today }: Context, athleteId: number): Race[] =>
  store.ownedBy(races, athleteId).filter(({ day }) => day >= today(athleteId));

/**
 * Returns the athlete's average Tavrin over the last 1, 4 and 8 complete weeks. Each week with a score counts equally,
 * as on the card that the athlete sees.
 */
function averageScores({ store, today }: Context, { id }: Athlete) {
  const thisMonday = mondayOf(today(id));
  const scores = Array.from({ length: 8 }, (_, index) => {
    const monday = addWeeks(thisMonday, -1 - index);
    return weekScoreOf(sessionsBetween(store, id, monday, sundayOf(monday)), thisMonday);
  });
  const over = (count: number) => {
    const scored = scores.slice(0, count).filter((score) => score !== undefined);
    return scored.length > 0 ? sum(scored) / scored.length : undefined;
  };
  return { tavrin7d: over(1), tavrin4w: over(4), tavrin8w: over(8) };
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
  const volume = volumeOf(athlete);
  const days = trainingDaysOf(profile);
  return {
    athleteId: id,
    firstName,
    lastName,
    email,
    phone: contactRecordOf(context.store, id).mobilePhone,
    photoThumbnail: photoPathOf(context.store, id),
    gender,
    dob,
    bmi,
    measurementSystem,
    subscriptionName: subscription.level,
    subscriptionCurrentStatus: subscription.status,
    subscriptionType: subscription.product,
    supplementalSubscriptionLevelId: subscription.supplementalLevelId,
    currentScoreSummary: { equalizedSwimQor, equalizedBikeQor, equalizedRunQor },
    ...averageScores(context, athlete),
    upcomingRaces: upcomingRacesOf(context, id).map(({ name, location, day }) => ({
      raceName: name,
      city: location.split(',')[0]!,
      raceDate: wireDay(day),
    })),
    age: birth ? ageOn(context.today(id), birth) : undefined,
    height: Number(profile.height) || undefined,
    weight: Math.round(weightInKg(athlete) * POUNDS_PER_KG) || undefined,
    city: home?.city,
    state: home?.region,
    country: home && countryNameOf(home.countryCode),
    swimVolume: volume.swim.preference,
    bikeVolume: volume.bike.preference,
    runVolume: volume.run.preference,
    longBikeDay: dayName(days.bikeLongSessionDay),
    longRunDay: dayName(days.runLongSessionDay),
    dayOff: dayName(days.dayOff) ?? 'NONE',
    activityEmails: communication,
    athleteActivityNotificationsToggledOn: activity,
  };
}
