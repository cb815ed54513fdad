import { Encoder, type FileIdMesg, Profile, type WorkoutMesg, type WorkoutStepMesg } from '@garmin/fitsdk';
import { type Part, PARTS, type Step } from '../prescriptions/workout.ts';
import { targetsOf, type ZoneTargets } from '../prescriptions/zones.ts';
import { type DeviceWorkout, isFree, metersPerUnit } from './device-workout.ts';

const SPORTS = { swim: 'swimming', bike: 'cycling', run: 'running' } as const;
const INTENSITIES = { warmUp: 'warmup', mainSet: 'active', coolDown: 'cooldown' } as const;
const MEASURES = { POWER: 'watts', HR: 'heartRate', PACE: 'speed' } as const;
const HIGHEST_EASY_ZONE = 2;
/** The most characters in a workout's name. Each takes up to four bytes, and a string field holds 255. */
const LONGEST_NAME = 60;
/** The most bytes in a step's note. A zero byte follows them. */
const LONGEST_NOTE = 254;

/** How the FIT format encodes targets. An offset marks power and heart rate as absolute values; speeds are in mm/s. */
const TARGETS = {
  watts: { targetType: 'power', encode: (watts: number) => watts + 1000 },
  heartRate: { targetType: 'heartRate', encode: (beats: number) => beats + 100 },
  speed: { targetType: 'speed', encode: (speed: number) => speed * 1000 },
} as const;

/**
 * Returns the measures in which a step's target can be given, the best first. The first one for which the sport and the
 * athlete have values is used.
 */
function measuresFor({ sport, options }: DeviceWorkout, { zone }: Step): (keyof ZoneTargets)[] {
  const { prefIntensityMetric: metric = 'PACE', exportHrForLowIntensity } = options;
  if (sport === 'swim') return ['speed'];
  const byHeart = zone <= HIGHEST_EASY_ZONE && (exportHrForLowIntensity || metric === 'VARIABLE');
  const chosen = MEASURES[metric === 'VARIABLE' ? 'PACE' : metric];
  return [...(byHeart ? [MEASURES.HR] : []), chosen, 'speed', 'watts'];
}

function targetOf(source: DeviceWorkout, step: Step): WorkoutStepMesg {
  const targets = targetsOf(source.sport, source.fitness, step.zone);
  const measure = measuresFor(source, step).find((name) => targets[name]);
  if (step.isRest || isFree(step) || !measure) return { targetType: 'open', targetValue: 0 };
  const { targetType, encode } = TARGETS[measure];
  const { low, high } = targets[measure]!;
  return {
    targetType,
    targetValue: 0,
    customTargetValueLow: Math.round(encode(low)),
    customTargetValueHigh: Math.round(encode(high)),
  };
}

/** Returns a step's distance. That of a swim is rounded to whole lengths of the pool, so that it ends at a wall. */
function metersOf({ sport, inYards, pool }: DeviceWorkout, meters: number): number {
  if (sport !== 'swim') return meters;
  const lengths = Math.max(1, Math.round(meters / metersPerUnit(inYards) / pool.length));
  return lengths * pool.length * metersPerUnit(pool.inYards);
}

/** Shortens a note to the bytes that fit, without cutting a character in two. */
function shortened(note: string): string {
  const bytes = Buffer.from(note);
  if (bytes.length <= LONGEST_NOTE) return note;
  const beginning = bytes.subarray(0, LONGEST_NOTE - Buffer.byteLength('…'));
  return `${new TextDecoder().decode(beginning, { stream: true })}…`;
}

function stepMessage(source: DeviceWorkout, step: Step, part: Part): WorkoutStepMesg {
  const isRecovery = part === 'mainSet' && step.label === 'Recover';
  return {
    wktStepName: step.label,
    ...(step.note && { notes: shortened(step.note) }),
    intensity: step.isRest ? 'rest' : isRecovery ? 'recovery' : INTENSITIES[part],
    ...(step.meters
      ? { durationType: 'distance', durationValue: Math.round(metersOf(source, step.meters) * 100) }
      : { durationType: 'time', durationValue: Math.round(step.seconds * 1000) }),
    ...targetOf(source, step),
  };
}

function stepMessages(source: DeviceWorkout): WorkoutStepMesg[] {
  const messages: WorkoutStepMesg[] = [];
  for (const part of PARTS) {
    for (const { repeats, steps } of source.workout[part]) {
      const first = messages.length;
      messages.push(...steps.map((step) => stepMessage(source, step, part)));
      if (repeats > 1)
        messages.push({ durationType: 'repeatUntilStepsCmplt', durationValue: first, targetValue: repeats });
    }
  }
  return messages.map((message, messageIndex) => ({ ...message, messageIndex }));
}

/** Returns a FIT file. Devices distinguish workouts by serial number and time of creation. */
export function fitFile(source: DeviceWorkout, serialNumber: number, timeCreated: Date): Buffer {
  const { title, sport, pool } = source;
  const steps = stepMessages(source);
  const fileId: FileIdMesg = { type: 'workout', manufacturer: 'development', product: 1, serialNumber, timeCreated };
  const workout: WorkoutMesg = {
    wktName: [...title].slice(0, LONGEST_NAME).join(''),
    sport: SPORTS[sport],
    numValidSteps: steps.length,
    ...(sport === 'swim' && {
      subSport: 'lapSwimming',
      poolLength: pool.length * metersPerUnit(pool.inYards),
      poolLengthUnit: pool.inYards ? 'statute' : 'metric',
    }),
  };

  const encoder = new Encoder()
    .onMesg(Profile.MesgNum['FILE_ID']!, fileId)
    .onMesg(Profile.MesgNum['WORKOUT']!, workout);
  for (const step of steps) encoder.onMesg(Profile.MesgNum['WORKOUT_STEP']!, step);
  return Buffer.from(encoder.close());
}
