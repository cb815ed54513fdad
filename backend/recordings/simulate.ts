import { YARD_TO_METER } from '#core/constants/units';
import { randomFor } from '../kit/random.ts';
import { isEasy, prescribe, type Recipe, sourceOf } from '../prescriptions/prescribe.ts';
import { secondsOf, type Step, stepsOf } from '../prescriptions/workout.ts';
import { type Fitness, rangeOf, type Sport } from '../prescriptions/zones.ts';
import type { Position } from '../places/weather.ts';
import type { Lap, Recording } from './recording.ts';
import { costOfGrade, hillsOf, loopFrom } from './terrain.ts';

/** Describes how an athlete of the seed did a session. The same description always gives the same recording. */
export interface Simulation {
  seed: string;
  start: number;
  utcOffset: number;
  recipe: Recipe;
  fitness: Fitness;
  /** How hard the athlete trained, as a share of the planned intensity. */
  effort: number;
  /** The share of the planned duration that was done, up to 1. */
  share: number;
  /** The place and the temperature of a session outdoors. Missing indoors. */
  outdoors?: Position & { elevationMeters: number; celsius: number };
  heartRateOnly?: boolean;
}

/** How the athlete moves during one second. */
interface Motion {
  speed: number;
  watts: number;
  cadence: number;
}

type Mover = (motion: Motion, intensity: number, grade: number, fitness: Fitness) => void;

const BIKE_KILOGRAMS = 9;

const MOVERS: Record<Sport, Mover> = {
  swim(motion, intensity, _grade, { speed = 1 }) {
    motion.speed = speed * intensity;
    motion.cadence = 33 * intensity;
  },
  bike(motion, intensity, grade, { watts = 0, kilograms }) {
    const mass = kilograms + BIKE_KILOGRAMS;
    const { speed } = motion;
    motion.watts = watts * intensity;
    const force = motion.watts / Math.max(2, speed) - mass * 9.81 * (grade + 0.005) - 0.19 * speed * speed;
    motion.speed = Math.max(1, speed + force / mass);
    motion.cadence = intensity && 76 + 16 * intensity - 180 * grade;
  },
  run(motion, intensity, grade, { speed = 1, watts = 0 }) {
    motion.speed = (speed * intensity) / costOfGrade(grade);
    motion.watts = watts * intensity;
    motion.cadence = 140 + 40 * intensity;
  },
};

/**
 * For each sport: how uneven the intensity is, how strongly a harder or easier effort changes it, and the metres after
 * which the watch starts a new lap by itself.
 */
const HABITS: Record<Sport, { wobble: number; leeway: number; lapMeters: number }> = {
  swim: { wobble: 0.004, leeway: 0.6, lapMeters: Infinity },
  bike: { wobble: 0.045, leeway: 2, lapMeters: 10_000 },
  run: { wobble: 0.014, leeway: 1, lapMeters: 1000 },
};

// How many times more uneven the intensity is in an easy outdoor session, done on ordinary roads, than in a hard one,
// for which athletes choose a quiet road.
const EASY_WOBBLE = 2.5;
/** How much a rider's effort grows with the gradient: by 7% of the target for each per cent. */
const UPHILL_PUSH = 7;
/** The average seconds between corners or traffic lights, and the longest time without pedalling before one. */
const [CORNERS_APART, LONGEST_COASTING] = [130, 20];
/** A rider's effort between corners, as a share of the target. It makes up for the time without pedalling. */
const BETWEEN_CORNERS = 1.05;

const USUAL_BIKE_SPEED = 8.3;
const STEP_SPREAD = 0.05;
const POOL_LENGTH = 25;
const STOP_SECONDS = 45;
const HEART_RATE_LAG_SECONDS = 22;

/** Simulates a recording, but without positions, since its totals don't depend on them. */
export function simulateSensors(simulation: Simulation): Recording {
  const { seed, start, utcOffset, recipe, fitness, effort, share, outdoors } = simulation;
  const sport = sourceOf(recipe.stackId).discipline as Sport;
  const steps = stepsOf(prescribe(recipe).workout);
  const seconds = Math.round(secondsOf(steps) * share);
  const random = randomFor(seed);
  const { wobble, leeway, lapMeters } = HABITS[sport];
  const takesRoadAsItComes = outdoors && isEasy(recipe);
  const move = MOVERS[sport];
  const hills = outdoors && hillsOf(seed, seconds * (fitness.speed ? fitness.speed * 0.83 : USUAL_BIKE_SPEED));
  const stopAt = outdoors ? Math.floor(seconds * random()) : Infinity;

  const channel = () => new Float64Array(Math.ceil(seconds * 1.3) + 1);
  const [time, meters, speed, heartRate] = [channel(), channel(), channel(), channel()];
  const [watts, cadence, altitude] = [channel(), channel(), channel()];
  const motion: Motion = { speed: 0, watts: 0, cadence: 0 };
  const laps: Lap[] = [];
  const totals = sport === 'swim' ? { stroke: 'freestyle' } : undefined;
  let [count, distance, height, grade, intensity, drift, pulse] = [1, 0, hills?.(0) ?? 0, 0, 0.6, 0, 0.55];
  let coastingEnd = 0;

  function easyPush(): number {
    if (count >= coastingEnd && random() < 1 / CORNERS_APART) coastingEnd = count + LONGEST_COASTING * random();
    return count < coastingEnd ? 0 : Math.max(0, BETWEEN_CORNERS + UPHILL_PUSH * grade);
  }

  function perform({ zone, isRest, seconds: stepSeconds, meters: stepMeters }: Step): void {
    const stepEffort = effort + (random() - 0.5) * STEP_SPREAD;
    const target = rangeOf(sport, zone).target * (1 + (stepEffort - 1) * leeway);
    const targetPulse = isRest ? 0.68 : rangeOf('heartRate', zone).target * stepEffort;
    const [lastSample, lastMeter] = stepMeters ? [Infinity, distance + stepMeters] : [count + stepSeconds, Infinity];
    let lapEnd = isRest ? Infinity : 0;
    const isLoose = takesRoadAsItComes && zone <= 2;
    for (; count < Math.min(lastSample, time.length) && distance < lastMeter; count++) {
      if (distance >= lapEnd) {
        laps.push({ from: laps.length ? count : 0, totals });
        lapEnd = distance + lapMeters;
      }
      drift = 0.9 * drift + (random() - 0.5) * 2 * wobble * (isLoose ? EASY_WOBBLE : 1);
      intensity += (target - intensity) / 2.5;
      move(motion, intensity * (1 + drift) * (isLoose && sport === 'bike' ? easyPush() : 1), grade, fitness);
      if (isRest) motion.speed = motion.cadence = 0;
      distance = Math.min(lastMeter, distance + motion.speed);
      if (hills && count % 4 === 0) {
        height = hills(distance);
        grade = (hills(distance + 10) - height) / 10;
      }
      // The heart rate follows the effort with a delay, and rises slowly as the hours pass.
      pulse += (targetPulse + drift * 0.3 + grade * 0.4 + count * 2.5e-6 - pulse) / HEART_RATE_LAG_SECONDS;

      time[count] = count + (count > stopAt ? STOP_SECONDS : 0);
      meters[count] = distance;
      speed[count] = motion.speed;
      heartRate[count] = Math.round(pulse * (fitness.heartRate ?? 0));
      watts[count] = Math.round(motion.watts);
      cadence[count] = Math.round(motion.cadence);
      altitude[count] = height + (outdoors?.elevationMeters ?? 0);
    }
  }

  for (const step of steps) if (share === 1 || count < seconds) perform(step);
  for (const each of [heartRate, altitude]) each[0] = each[1]!;

  const used = (values: Float64Array) => values.subarray(0, count);
  const recording: Recording = {
    discipline: sport,
    start,
    utcOffset,
    seconds: used(time),
    durations: used(time).map((second, at) => Number(time[at - 1] === second - 1)),
    laps,
  };
  if (fitness.heartRate) recording.heartRate = used(heartRate);
  if (simulation.heartRateOnly) return { ...recording, laps: [{ from: 0 }] };
  return {
    ...recording,
    meters: used(meters),
    speed: used(speed),
    cadence: used(cadence),
    ...(outdoors && { altitude: used(altitude), celsius: new Float64Array(count).fill(outdoors.celsius) }),
    ...(sport === 'swim'
      ? { pool: { meters: POOL_LENGTH * (recipe.inYards ? YARD_TO_METER : 1), inYards: !!recipe.inYards } }
      : { watts: used(watts) }),
  };
}

export function simulate(simulation: Simulation): Recording {
  const recording = simulateSensors(simulation);
  const { outdoors, seed } = simulation;
  return outdoors && recording.meters ? { ...recording, ...loopFrom(outdoors, seed, recording.meters) } : recording;
}
