import { YARD_TO_METER } from '#core/constants/units';
import type { WorkoutExportOptions } from '#schedule/workout-export.records';
import { athleteOf } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';
import type { Store } from '../kit/store.ts';
import { sum } from '../kit/sum.ts';
import { timed } from '../prescriptions/lines.ts';
import { type Block, once, type Part, secondsOf, type Step, unrolled, type Workout } from '../prescriptions/workout.ts';
import { type Fitness, isSport, type Sport, type Zone } from '../prescriptions/zones.ts';
import { plainLinesOf } from '../schedule/plain-lines.ts';
import { fitnessIn, type Session, textsOf, workoutOf } from '../schedule/sessions.ts';
import { isWritten } from '../schedule/written-texts.ts';
import { preferencesFor } from './export-preferences.ts';

export interface Pool {
  /** In yards or metres, according to `inYards`. */
  length: number;
  inYards: boolean;
}

/** The data from which a workout file is written. */
export interface DeviceWorkout {
  title: string;
  sport: Sport;
  /** Includes the easy steps that `options` add. */
  workout: Workout;
  /** The athlete's thresholds, adjusted to the session's weather, as the screens show them. */
  fitness: Fitness;
  options: WorkoutExportOptions;
  /** For swims: whether the workout is in yards. The pool to which the watch is set can have another unit. */
  inYards: boolean;
  pool: Pool;
}

export const NO_WORKOUT = 'This session has no structured workout to download or send.';

/** The label of the easy steps that the export options add. */
export const FREE_CHOICE = 'Choice';

const USUAL_POOL_LENGTH = 25;

export const metersPerUnit = (inYards: boolean): number => (inYards ? YARD_TO_METER : 1);

export const hasDeviceWorkout = ({ type, recipe }: Session): boolean => isSport(type) && !!recipe;

/** Whether the athlete decides how hard a step is. It then has no target, unless the file's format requires one. */
export const isFree = ({ isTest, note }: Step): boolean => !!isTest || note !== undefined;

/** Returns the text that a trainer shows during a step. It has only one line. */
export const messageOf = ({ note, label }: Step): string =>
  (note || label)
    .split('\n')
    .map((line) => line.replace(/\s+/g, ' ').trim())
    .filter(Boolean)
    .join(' / ');

const PART_LABELS = { warmUp: 'Warm up', mainSet: 'Main set', coolDown: 'Cool down' };

/**
 * Returns a part's steps. If a coach has written the part's text, the generated steps no longer apply: a single step of
 * their duration then has that text as its note.
 */
function stepsFor(session: Session, part: Part, generated: Block[]): Block[] {
  const steps = unrolled(generated);
  if (steps.length === 0 || !isWritten(session, part)) return generated;
  const seconds = secondsOf(steps);
  const meanZone = Math.round(sum(steps.map((step) => step.zone * step.seconds)) / seconds) as Zone;
  const isTest = steps.some((step) => step.isTest);
  const note = plainLinesOf(textsOf(session)[part]);
  return [once({ ...timed(PART_LABELS[part], meanZone, seconds), isTest, note })];
}

export function deviceWorkoutOf(store: Store, session: Session, options: WorkoutExportOptions): DeviceWorkout {
  const generated = workoutOf(session) ?? refuse(NO_WORKOUT);
  const part = (name: Part) => stepsFor(session, name, generated[name]);
  const easy = (minutes: number): Block[] => (minutes ? [once(timed(FREE_CHOICE, 1, minutes * 60))] : []);
  const inYards = !!session.recipe?.inYards;
  const { poolLength, poolUnits } = preferencesFor(store, session);
  return {
    title: session.title,
    sport: isSport(session.type) ? session.type : refuse(NO_WORKOUT),
    workout: {
      warmUp: [...easy(options.defaultPrependWUTime), ...part('warmUp'), ...easy(options.defaultWUMSInsertTime)],
      mainSet: part('mainSet'),
      coolDown: [...easy(options.defaultAppendMSTime), ...part('coolDown')],
    },
    fitness: fitnessIn(athleteOf(store, session.athleteId), session),
    options,
    inYards,
    pool: poolLength
      ? { length: poolLength, inYards: poolUnits === 'STANDARD' }
      : { length: USUAL_POOL_LENGTH, inYards },
  };
}
