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
  /** What `zoneSeconds`, `stress` and `score` were worked out from. */
  measure: Measure;
  zoneSeconds: ZoneSeconds;
  stress: number;
  /** The thresholds of the time, so that a later assessment leaves this session's targets alone. */
  fitness: Fitness;
  /** 0 to 100. Only prescribed sessions have one. */
  score?: number;
  /** Present when it was completed by hand: the codes of the dialog's two lists. */
  byHand?: { warmUp: number; mainSet: number };
  /** Present when it was completed by files. */
  recorded?: {
    fileIds: number[];
    summary: Summary;
    zoneSeconds: Partial<Record<Measure, ZoneSeconds>>;
    /** Of a race. */
    sportSeconds?: SportSeconds;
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
  /** Empty without a recipe. */
  plannedZoneSeconds: ZoneSeconds;
  /** Missing on a blank session and on a race. */
  recipe?: Recipe;
  /** Texts that somebody wrote, each in place of the recipe's. */
  texts?: Partial<WorkoutTexts>;
  /** For which length of the recipe each of these was written, in seconds. */
  writtenFor?: Partial<Record<Part, number>>;
  /** Of a blank swim. Any other has it in its recipe. */
  warmUpMinutes?: number;
  indoor: boolean;
  /** "HOME", "CURRENT" or the name of a place. */
  location: string;
  position?: Position;
  /** Kept once it is completed or was corrected; until then it is a forecast. */
  weather?: Weather;
  bikeId?: number;
  interference?: number[];
  /** Percent-encoded, as it travels. */
  athleteNote?: string;
  /** Markup. */
  coachNote?: string;
  isCoachAdjusted?: boolean;
  completion?: Completion;
  /** What its files have changed, for the day on which they are unlinked. */
  beforeFiles?: Pick<Session, 'day' | 'startMinute' | 'indoor' | 'weather' | 'completion'>;
  /** The place in the week that the planner filled with it. */
  slot?: { week: Day; name: string };
  raceId?: number;
  /** Of a race: how its time is expected to be shared out. */
  sportSeconds?: SportSeconds;
  /** Of a session that was made from a file: false once a member has asked for it, or looked at it. */
  awaitsReview?: boolean;
  /** On an assessment: the session whose place it took. */
  replaced?: Session;
  /** The assessment that had taken its place. */
  revertedFromId?: number;
}

export const sessions: Table<Session> = {
  name: 'sessions',
  id: (session) => session.id,
  owner: (session) => session.athleteId,
  order: (session) => session.day,
};

/** Another athlete's session is as unknown as one that never existed. */
export function sessionOf(store: Store, athleteId: number, sessionId: number): Session {
  const session = store.get(sessions, sessionId);
  return session?.athleteId === athleteId ? session : refuse('This session does not exist.', 404);
}

/** By day and time. */
export const inOrder = (some: Session[]): Session[] =>
  some.toSorted((a, b) => a.day.localeCompare(b.day) || a.startMinute - b.startMinute);

/** Both days are included. */
export const sessionsBetween = (store: Store, athleteId: number, from: Day, to: Day): Session[] =>
  inOrder(store.between(sessions, athleteId, from, to));

/** Without the walks and the like that came by themselves, where the athlete does not want to see them. */
export function shownSessionsBetween(store: Store, athlete: Athlete, from: Day, to: Day): Session[] {
  const showsAll = trainingPreferencesOf(athlete).displayOtherActivities === 'ALL';
  return sessionsBetween(store, athlete.id, from, to).filter(
    ({ type, origin, awaitsReview }) => showsAll || type !== 'other' || origin !== 'file' || awaitsReview === false,
  );
}

type Essentials = Pick<Session, 'athleteId' | 'day' | 'startMinute' | 'type' | 'title' | 'origin'>;

/** A session with an id of its own, not stored yet. */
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

/** The fields of a session that follow from its recipe. */
export function fromRecipe(recipe: Recipe) {
  const { title, workout } = prescribe(recipe);
  const steps = stepsOf(workout);
  return { recipe, title, plannedSeconds: secondsOf(steps), plannedZoneSeconds: zoneSecondsOf(steps) };
}

/** The same within a time that somebody has chosen, if any: a workout needs its warm-up and one repeat at least. */
export function fromRecipeWithin(recipe: Recipe, seconds = 0) {
  const prescribed = fromRecipe(recipe);
  if (!seconds || prescribed.plannedSeconds <= seconds) return prescribed;
  return refuse(`This workout takes at least ${Math.ceil(prescribed.plannedSeconds / 60)} minutes.`);
}

/** What a session without its files is: what they had changed, a completion by hand included, is as before. */
export function beforeFilesOf({ beforeFiles, ...session }: Session): Session {
  return session.completion?.recorded
    ? { ...session, completion: undefined, weather: undefined, ...beforeFiles }
    : session;
}

export const workoutOf = ({ recipe }: Session): Workout | undefined => recipe && prescribe(recipe).workout;

export function textsOf({ texts, recipe }: Session): WorkoutTexts {
  return { ...(recipe ? prescribe(recipe).texts : { warmUp: '', mainSet: '', coolDown: '' }), ...texts };
}

/** The written texts whose generated counterpart has changed with the session's length, each with its own length. */
export function outgrownTextsOf({ recipe, writtenFor = {} }: Session): Partial<Record<Part, number>> {
  const textAt = (part: Part, seconds: number) => prescribe({ ...recipe!, seconds }).texts[part];
  const isOutgrown = (part: Part) =>
    recipe && writtenFor[part] && textAt(part, writtenFor[part]) !== textAt(part, recipe.seconds);
  return Object.fromEntries(PARTS.filter(isOutgrown).map((part) => [part, writtenFor[part]]));
}

/** Any session without a prescription, unless it is a race, is taken for an easy one. */
export function plannedZonesOf({ type, plannedSeconds, plannedZoneSeconds }: Session): ZoneSeconds {
  if (plannedZoneSeconds.length > 0) return plannedZoneSeconds;
  return type === 'race' ? raceEffort(plannedSeconds) : [0, plannedSeconds, 0, 0, 0, 0];
}

export const plannedStressOf = (session: Session): number =>
  stressOf(session.type, plannedZonesOf(session), session.sportSeconds);

/** Whether it counts towards the execution score. */
export const isScored = ({ recipe, origin }: Session): boolean => !!recipe && origin !== 'file';

export function weatherOf(athlete: Athlete, { weather, indoor, day, startMinute, position }: Session): Weather {
  return weather ?? (indoor ? indoorWeather(athlete) : outdoorWeather(athlete, day, startMinute, position));
}

export const thresholdsFor = (athlete: Athlete, { type, completion }: Session): Fitness =>
  completion?.fitness ?? fitnessOf(athlete, type);

/** The thresholds that hold in the session's weather. The water is the same all year. */
export function fitnessIn(athlete: Athlete, session: Session): Fitness {
  const fitness = thresholdsFor(athlete, session);
  const share = session.type === 'swim' ? 1 : yieldIn(weatherOf(athlete, session));
  return { ...fitness, speed: fitness.speed && fitness.speed * share, watts: fitness.watts && fitness.watts * share };
}
