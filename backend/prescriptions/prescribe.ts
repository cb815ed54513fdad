import type { Athlete } from '../account/members.ts';
import { trainingPreferencesOf } from '../account/training-choices.ts';
import { refuse } from '../kit/answers.ts';
import { type Assessment, assessmentById } from './assessments.ts';
import { line, type Setting, timed, writerFor } from './lines.ts';
import { atLevel, type Stack, stackById } from './stacks.ts';
import { type Lines, type Part, secondsOfLines, type Workout, type WorkoutTexts } from './workout.ts';
import { fitnessOf, isSport, type Sport } from './zones.ts';

/** The data from which a prescription is generated. A session stores this instead of the generated steps and texts. */
export interface Recipe extends Setting {
  /** The id of a kind of workout (a "stack") or of an assessment. */
  stackId: string;
  level: number;
  /** The duration that the steps should fill. */
  seconds: number;
  /** Whether a coach has set level and time. The rests then get shorter if there isn't enough time for all repeats. */
  isByCoach?: true;
}

export interface Prescription {
  title: string;
  workout: Workout;
  texts: WorkoutTexts;
  guidance: Stack['guidance'];
}

export type Wishes = Partial<Pick<Recipe, 'seconds' | 'warmUpMinutes' | 'warmUpImpact' | 'isByCoach'>>;

export const sourceOf = (stackId: string): Stack | Assessment =>
  stackById(stackId) ?? assessmentById(stackId) ?? refuse('This kind of session does not exist.');

/** Whether the session's main zone is 1 or 2. False for a test, which has no main zone. */
export function isEasy({ stackId }: Recipe): boolean {
  const source = sourceOf(stackId);
  return 'zone' in source && source.zone <= 2;
}

/**
 * Returns the usual duration in seconds of a kind of workout at a level, rounded to 5 minutes. Returns 0 for an
 * assessment.
 */
export function usualSeconds(stackId: string, level: number, volume = 1): number {
  const minutes = stackById(stackId)?.minutes;
  return minutes ? Math.max(20, Math.round((atLevel(minutes, level) * volume) / 5) * 5) * 60 : 0;
}

export function recipeFor(athlete: Athlete, stackId: string, level: number, wishes: Wishes = {}): Recipe {
  const { discipline } = sourceOf(stackId);
  const { speed } = fitnessOf(athlete, discipline);
  return {
    stackId,
    level,
    seconds: wishes.seconds || usualSeconds(stackId, level),
    ...(wishes.isByCoach && { isByCoach: true }),
    speed: speed && Number(speed.toFixed(3)),
    ...(discipline === 'run' && { warmUpImpact: wishes.warmUpImpact ?? 2 }),
    ...(discipline === 'swim' && {
      warmUpMinutes: wishes.warmUpMinutes ?? 10,
      drill: athlete.swimDrill,
      inYards: athlete.profile.measurementSystem === 'standard',
      ...(trainingPreferencesOf(athlete).scheduleKpsDrills === 'ACTIVE' && { poolSchool: true }),
    }),
  };
}

/**
 * Generates a session's steps and texts. The steps take exactly the recipe's duration, unless that is too short for the
 * warm-up and one repeat. An assessment always takes its full time.
 */
export function prescribe(recipe: Recipe): Prescription {
  const source = sourceOf(recipe.stackId);
  const lines = 'mainSet' in source ? assessmentLines(source, recipe) : stackLines(source, recipe);
  const byPart = <Value>(read: (part: Part) => Value) => ({
    warmUp: read('warmUp'),
    mainSet: read('mainSet'),
    coolDown: read('coolDown'),
  });
  return {
    title: source.name,
    workout: byPart((part) => lines[part].flatMap(({ blocks }) => blocks)),
    texts: byPart((part) => lines[part].map(({ text }) => text).join('\n')),
    guidance: source.guidance,
  };
}

function assessmentLines(assessment: Assessment, recipe: Recipe): Lines {
  // Omit the duration: a short one would reduce the warm-up, which a test needs in full.
  const writer = writerFor(assessment.discipline, { ...recipe, seconds: 0 });
  return { warmUp: writer.warmUp(true), mainSet: assessment.mainSet(recipe), coolDown: [writer.coolDown(0)] };
}

function stackLines(stack: Stack, recipe: Recipe): Lines {
  return isSport(stack.discipline) ? enduranceLines(stack.discipline, stack, recipe) : strengthLines(stack, recipe);
}

/**
 * If a session's repeats are harder than its main zone, they take at most this share of the main set. A short session
 * then has no repeats.
 */
const MOST_EXTRA_WORK = 1 / 3;

function enduranceLines(sport: Sport, { zone, repeats, steadyCue }: Stack, recipe: Recipe): Lines {
  const writer = writerFor(sport, recipe);
  const warmUp = writer.warmUp(zone > 2);
  const room = recipe.seconds - secondsOfLines([...warmUp, writer.coolDown(0)]);

  const mainSet = [];
  if (repeats) {
    const isExtra = repeats.zone > zone;
    const repeatsRoom = isExtra ? room * MOST_EXTRA_WORK : room;
    const fitting = Math.floor(repeatsRoom / secondsOfLines([writer.repeats(repeats, 1)]));
    const wanted = atLevel(repeats.count, recipe.level);
    const count = Math.min(Math.max(fitting, isExtra ? 0 : 1), wanted);
    // If a coach has set too little time for all repeats, shorter rests make up for the repeats that are left out.
    const restShare = recipe.isByCoach ? Math.max(0.5, count / wanted) : 1;
    const restSeconds = Math.round((repeats.restSeconds * restShare) / 5) * 5;
    if (count) mainSet.push(writer.repeats({ ...repeats, restSeconds }, count));
  }
  const steadySeconds = mainSet.length ? room - secondsOfLines(mainSet) : Math.max(room, 300);
  // Easy rides and runs end with their repeats. In all other sessions, the repeats come first.
  const steadyFirst = zone <= 2 && sport !== 'swim';
  const steady = writer.steady(steadySeconds, zone === 1 ? 1 : 2, steadyCue, steadyFirst || !repeats ? '' : 'Then ');
  if (steadyFirst) mainSet.unshift(...steady);
  else mainSet.push(...steady);

  return { warmUp, mainSet, coolDown: [writer.coolDown(Math.max(0, room - secondsOfLines(mainSet)))] };
}

const ROUND_SECONDS = 360;

function strengthLines({ steadyCue }: Stack, { seconds }: Recipe): Lines {
  const work = Math.max(ROUND_SECONDS, seconds - 480);
  const rounds = Math.max(2, Math.round(work / ROUND_SECONDS));
  return {
    warmUp: [line('5 min of easy movement, with [LEG_SWINGS] and [WALKING_LUNGES].', timed('Warm up', 1, 300))],
    mainSet: [line(`${rounds} rounds with 1 min rest between:\n ${steadyCue}.`, timed('Circuit', 2, work))],
    coolDown: [line('3 min of gentle stretching for hips and calves.', timed('Stretch', 1, 180))],
  };
}
