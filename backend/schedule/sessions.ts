import type { Day } from '#core/time/days';
import type { Athlete } from '../account/members.ts';
import { trainingPreferencesOf } from '../account/training-choices.ts';
import { refuse } from '../kit/answers.ts';
import type { Store, Table } from '../kit/store.ts';
import { prescribe, type Recipe } from '../prescriptions/prescribe.ts';
import {
  type Part,
  PARTS,
  secondsOf,
  stepsOf,
  type Workout,
  type WorkoutTexts,
  zoneSecondsOf,
} from '../prescriptions/workout.ts';
import { type Discipline, type Fitness, fitnessOf, type ZoneSeconds } from '../prescriptions/zones.ts';
import type { Summary } from '../recordings/recording.ts';
import { raceEffort, type SportSeconds, stressOf } from './scores.ts';
import { indoorWeather, outdoorWeather, type Position, type Weather, yieldIn } from '../places/weather.ts';

export type Measure = 'POWER' | 'PACE' | 'HR' | 'PERCEIVED_EXERTION';

export interface Completion {
  seconds: number;
  /** The measure from which `zoneSeconds`, `stress` and `score` were calculated. */
  measure: Measure;
  zoneSeconds: ZoneSeconds;
  stress: number;
  /** The athlete's thresholds at that time, so that a later assessment doesn't change this session's targets. */
  fitness: Fitness;
  /** How well the session was done, from 0 to 100. Only prescribed sessions have a score. */
  score?: number;
  /** The score for which the athlete got points, if a corrected threshold has changed `score` since then. */
  creditedScore?: number;
  /** Set if the session was completed by hand: the codes chosen from the dialog's two lists. */
  byHand?: { warmUp: number; mainSet: number };
  /** The values that the session had before it was completed by hand. Removing the completion restores them. */
  beforeHand?: Pick<Session, 'startMinute' | 'indoor' | 'bikeId' | 'weather'>;
  /** Set if the session was completed by files. */
  recorded?: {
    fileIds: number[];
    summary: Summary;
    zoneSeconds: Partial<Record<Measure, ZoneSeconds>>;
    /** Only for a race: the time of each sport. */
    sportSeconds?: SportSeconds;
    /** Only for a run: whether the athlete preferred power to pace at that time. Missing in older records. */
    prefersPower?: boolean;
  };
}

export interface Session {
  id: number;
  athleteId: number;
  day: Day;
  /** Minutes after midnight. */
  startMinute: number;
  type: Discipline | 'race';
  title: string;
  origin: 'plan' | 'coach' | 'athlete' | 'file';
  plannedSeconds: number;
  /** The planned time in each zone. Empty without a recipe. */
  plannedZoneSeconds: ZoneSeconds;
  /** Missing for a race and for a blank session, which has no prescription. */
  recipe?: Recipe;
  /** Texts that replace the recipe's own, usually written by a member. */
  texts?: Partial<WorkoutTexts>;
  /** The recipe's duration in seconds when each of these texts was written. */
  writtenFor?: Partial<Record<Part, number>>;
  /** Only for a blank swim, which has no recipe. For other swims, the recipe has the minutes. */
  warmUpMinutes?: number;
  indoor: boolean;
  /** "HOME", "CURRENT" or the name of a place. */
  location: string;
  position?: Position;
  /** Stored once the session is completed or its weather corrected. Until then, the forecast is used. */
  weather?: Weather;
  bikeId?: number;
  interference?: number[];
  /** Percent-encoded, as clients send it. */
  athleteNote?: string;
  /** Contains markup. */
  coachNote?: string;
  isCoachAdjusted?: boolean;
  completion?: Completion;
  /** The values that the session had before files were linked to it. Unlinking the files restores them. */
  beforeFiles?: Pick<Session, 'day' | 'startMinute' | 'indoor' | 'weather' | 'completion'>;
  /** The slot of the weekly pattern for which the planner made the session. */
  slot?: { week: Day; name: string };
  raceId?: number;
  /** Only for a race: the expected time of each sport. */
  sportSeconds?: SportSeconds;
  /** Only for a session from a file: whether it was created automatically and no member has reviewed it yet. */
  awaitsReview?: boolean;
  /** Only for an assessment: the session that it replaced. */
  replaced?: Session;
  /** The id of the assessment that had replaced this session until it was reverted. */
  revertedFromId?: number;
}

export const sessions: Table<Session> = {
  name: 'sessions',
  id: (session) => session.id,
  owner: (session) => session.athleteId,
  order: (session) => session.day,
};

/** Returns one of the athlete's sessions. Refuses another athlete's session as if it didn't exist. */
export function sessionOf(store: Store, athleteId: number, sessionId: number): Session {
  const session = store.get(sessions, sessionId);
  return session?.athleteId === athleteId ? session : refuse('This session does not exist.', 404);
}

/** Sorts sessions by day and time. */
export const inOrder = (some: Session[]): Session[] =>
  some.toSorted((a, b) => a.day.localeCompare(b.day) || a.startMinute - b.startMinute);

/** Returns the athlete's sessions from one day to another, both included, by day and time. */
export const sessionsBetween = (store: Store, athleteId: number, from: Day, to: Day): Session[] =>
  inOrder(store.between(sessions, athleteId, from, to));

/** Like `sessionsBetween`, but without automatically created walks and the like, if the athlete hides them. */
export function shownSessionsBetween(store: Store, athlete: Athlete, from: Day, to: Day): Session[] {
  const showsAll = trainingPreferencesOf(athlete).displayOtherActivities === 'ALL';
  return sessionsBetween(store, athlete.id, from, to).filter(
    ({ type, origin, awaitsReview }) => showsAll || type !== 'other' || origin !== 'file' || awaitsReview === false,
  );
}

type Essentials = Pick<Session, 'athleteId' | 'day' | 'startMinute' | 'type' | 'title' | 'origin'>;

/** Creates a session without storing it, with a new id unless `fields` has one. */
export function newSession(store: Store, fields: Essentials & Partial<Session>): Session {
  return {
    plannedSeconds: 0,
    plannedZoneSeconds: [],
    indoor: fields.type === 'swim' || fields.type === 'strength',
    location: 'HOME',
    ...fields,
    id: fields.id ?? store.nextId('sessions'),
  };
}

/** Returns the fields of a session that follow from its recipe. */
export function fromRecipe(recipe: Recipe) {
  const { title, workout } = prescribe(recipe);
  const steps = stepsOf(workout);
  return { recipe, title, plannedSeconds: secondsOf(steps), plannedZoneSeconds: zoneSecondsOf(steps) };
}

/** Like `fromRecipe`, but refuses if the warm-up and one repeat, which every workout needs, exceed `seconds`. */
export function fromRecipeWithin(recipe: Recipe, seconds = 0) {
  const prescribed = fromRecipe(recipe);
  if (!seconds || prescribed.plannedSeconds <= seconds) return prescribed;
  return refuse(`This workout takes at least ${Math.ceil(prescribed.plannedSeconds / 60)} minutes.`);
}

/**
 * Returns the session as it was before files were linked to it. A former completion by hand comes back with the present
 * thresholds, as they may have been corrected since.
 */
export function beforeFilesOf({ beforeFiles, ...session }: Session): Session {
  if (!session.completion?.recorded) return session;
  const { fitness } = session.completion;
  const completion = beforeFiles?.completion && { ...beforeFiles.completion, fitness };
  return { ...session, weather: undefined, ...beforeFiles, completion };
}

/** Returns the values to restore if a completion by hand is removed again. */
export function asBeforeHand({ startMinute, indoor, bikeId, weather, completion }: Session): Completion['beforeHand'] {
  return completion ? completion.beforeHand : { startMinute, indoor, bikeId, weather };
}

/** Returns the session as it was before it was completed by hand. */
export function beforeHandOf(session: Session): Session {
  if (!session.completion?.byHand) return session;
  const { beforeHand } = session.completion;
  const bikeId = beforeHand ? beforeHand.bikeId : session.bikeId;
  return { ...session, completion: undefined, weather: undefined, ...beforeHand, bikeId };
}

export const workoutOf = ({ recipe }: Session): Workout | undefined => recipe && prescribe(recipe).workout;

export function textsOf({ texts, recipe }: Session): WorkoutTexts {
  return { ...(recipe ? prescribe(recipe).texts : { warmUp: '', mainSet: '', coolDown: '' }), ...texts };
}

/**
 * Returns the parts whose written text may no longer fit, because the generated text has changed with the session's
 * duration. Each has the duration in seconds for which it was written.
 */
export function outgrownTextsOf({ recipe, writtenFor = {} }: Session): Partial<Record<Part, number>> {
  const textAt = (part: Part, seconds: number) => prescribe({ ...recipe!, seconds }).texts[part];
  const isOutgrown = (part: Part) =>
    recipe && writtenFor[part] && textAt(part, writtenFor[part]) !== textAt(part, recipe.seconds);
  return Object.fromEntries(PARTS.filter(isOutgrown).map((part) => [part, writtenFor[part]]));
}

/** Returns the planned time in zones. A session without a prescription counts as easy, unless it is a race. */
export function plannedZonesOf({ type, plannedSeconds, plannedZoneSeconds }: Session): ZoneSeconds {
  if (plannedZoneSeconds.length > 0) return plannedZoneSeconds;
  return type === 'race' ? raceEffort(plannedSeconds) : [0, plannedSeconds, 0, 0, 0, 0];
}

export const plannedStressOf = (session: Session): number =>
  stressOf(session.type, plannedZonesOf(session), session.sportSeconds);

/** Whether the session gets an execution score. */
export const isScored = ({ recipe, origin }: Session): boolean => !!recipe && origin !== 'file';

export function weatherOf(athlete: Athlete, { weather, indoor, day, startMinute, position }: Session): Weather {
  return weather ?? (indoor ? indoorWeather(athlete) : outdoorWeather(athlete, day, startMinute, position));
}

const thresholdsFor = (athlete: Athlete, { type, completion }: Session): Fitness =>
  completion?.fitness ?? fitnessOf(athlete, type);

/**
 * Returns the athlete's thresholds, adjusted to the session's weather. Swims need no adjustment, as the water is the
 * same all year.
 */
export function fitnessIn(athlete: Athlete, session: Session): Fitness {
  const fitness = thresholdsFor(athlete, session);
  const share = session.type === 'swim' ? 1 : yieldIn(weatherOf(athlete, session));
  return { ...fitness, speed: fitness.speed && fitness.speed * share, watts: fitness.watts && fitness.watts * share };
}
