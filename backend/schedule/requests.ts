import { isTrue } from '#core/flag';
import type { Day } from '#core/time/days';
import { athleteOf } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Context } from '../kit/context.ts';
import { dayIn, type Fields, fieldsOf, numberIn, optional, rangeIn, textIn, writingIn } from '../kit/fields.ts';
import type { Call } from '../kit/router.ts';
import type { Store } from '../kit/store.ts';
import type { Wishes } from '../prescriptions/prescribe.ts';
import { stackById } from '../prescriptions/stacks.ts';
import type { WorkoutTexts } from '../prescriptions/workout.ts';
import { phaseOn } from './season/phases.ts';
import { keepPlanned } from './season/planner.ts';
import type { Caller } from '../kit/caller.ts';
import { type Session, sessionOf, sessionsBetween } from './sessions.ts';
import type { Position, Weather } from '../places/weather.ts';

export const ATHLETE = '/athletesvcs/athlete';
export const SCHEDULE = `${ATHLETE}/schedule`;

/**
 * Returns a function that reads a number and refuses one outside the range. It can be passed to `optional`, as in
 * `optional(within(1, 10), body, 'sessionLevel')`.
 */
export const within = (min: number, max: number) => (fields: Fields, name: string) => rangeIn(fields, name, min, max);

export const TOO_EARLY = 'A session cannot be completed before its day.';

/** Reads a position, if there is one. Clients that can't locate the device send 0 and 0, which counts as none. */
export function positionIn(fields: Fields): Position | undefined {
  const latitude = optional(within(-90, 90), fields, 'latitude');
  const longitude = optional(within(-180, 180), fields, 'longitude');
  if (latitude === undefined || longitude === undefined) return undefined;
  return latitude || longitude ? { latitude, longitude } : undefined;
}

export function requirePlausibleWeather(weather: Weather): Weather {
  within(-50, 60)({ temperature: weather.celsius }, 'temperature');
  within(0, 100)({ humidity: weather.humidity }, 'humidity');
  within(-450, 6000)({ elevation: weather.elevationMeters }, 'elevation');
  return weather;
}

/** The most characters in each text of a session. Limited because the texts of a whole season are sent at once. */
export const LONGEST_TEXT = 5000;

export function textsIn(fields: Fields, name: string): WorkoutTexts {
  const texts = fieldsOf(fields[name]);
  return {
    warmUp: writingIn(texts, 'warmUp', LONGEST_TEXT),
    mainSet: writingIn(texts, 'mainSet', LONGEST_TEXT),
    coolDown: writingIn(texts, 'coolDown', LONGEST_TEXT),
  };
}

export const flagIn = (fields: Fields, name: string): boolean => isTrue(fields[name]);

export const secondsIn = (fields: Fields, name: string): number => Math.round(within(0, 86_400)(fields, name));

export const levelIn = (fields: Fields, name: string): number => Math.round(within(0, 10)(fields, name));

export function warmUpIn(fields: Fields, type: string): Pick<Wishes, 'warmUpMinutes' | 'warmUpImpact'> {
  const warmUpMinutes = type === 'swim' ? optional(within(0, 15), fields, 'warmUpDuration') : undefined;
  const warmUpImpact = type === 'run' ? optional(within(0, 6), fields, 'warmUpImpact') : undefined;
  return { ...(warmUpMinutes !== undefined && { warmUpMinutes }), ...(warmUpImpact && { warmUpImpact }) };
}

/** Reads "HOME", "CURRENT" or the name of a place. Clients send the first two in upper or lower case. */
export function locationIn(fields: Fields, name: string): string {
  const location = textIn(fields, name);
  return /^(home|current)$/i.test(location) ? location.toUpperCase() : location;
}

export function requireCoach({ actingCoachId }: Caller): void {
  if (!actingCoachId) refuse('Only your coach can do this.', 403);
}

/** Returns the session whose id is in the request's path or body. */
export function namedSession(store: Store, { caller, params, body }: Call): Session {
  return sessionOf(store, caller.id, numberIn({ ...body, ...params }, 'sessionId'));
}

/** Reads a day, which must lie inside the athlete's season. */
export function seasonDayIn(context: Context, { caller, body }: Call, name: string): Day {
  const day = dayIn(body, name);
  const phases = keepPlanned(context, athleteOf(context.store, caller.id));
  return phaseOn(phases, day) ? day : refuse('This day lies outside your season.');
}

const MOST_SESSIONS_A_DAY = 12;

/** Refuses if a day has too many sessions. Call this after adding sessions to the day: a refusal undoes all changes. */
export function refuseCrowdedDay(store: Store, athleteId: number, day: Day): void {
  if (sessionsBetween(store, athleteId, day, day).length > MOST_SESSIONS_A_DAY) {
    refuse(`A day cannot hold more than ${MOST_SESSIONS_A_DAY} sessions.`);
  }
}

/** Reads the id of a kind of workout, which must be of the given discipline. */
export function stackIn(fields: Fields, name: string, type: string): string {
  const stack = stackById(textIn(fields, name));
  return stack?.discipline === type ? stack.id : refuse('There is no such session for this discipline.');
}
