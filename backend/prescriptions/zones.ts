import { type Athlete, weightInKg } from '../account/members.ts';
import { refuse } from '../kit/answers.ts';

export const SPORTS = ['swim', 'bike', 'run'] as const;
export type Sport = (typeof SPORTS)[number];

export const DISCIPLINES = [...SPORTS, 'strength', 'other'] as const;
export type Discipline = (typeof DISCIPLINES)[number];

export const isSport = (type: string): type is Sport => SPORTS.some((sport) => sport === type);

export const ZONES = [1, 2, 3, 4, 5, 6] as const;
export type Zone = (typeof ZONES)[number];

export const ZONE_NAMES: Record<Zone, string> = {
  1: 'Easy',
  2: 'Endurance',
  3: 'Tempo',
  4: 'Threshold',
  5: 'Interval',
  6: 'Sprint',
};

/** The seconds in each zone, from 1 to 6. */
export type ZoneSeconds = number[];

export const noZoneSeconds = (): ZoneSeconds => ZONES.map(() => 0);

/**
 * The zones as shares of the threshold. `bounds` are the start of each zone and the end of the last one, and `targets`
 * the effort to aim for in each zone.
 */
const SCALES = {
  swim: { bounds: [0.7, 0.86, 0.92, 0.97, 1.03, 1.08, 1.25], targets: [0.82, 0.89, 0.945, 1, 1.055, 1.12] },
  // Clients recognise a step's zone in a ZWO workout file by its target, so never change `targets` of `bike` and `run`.
  bike: { bounds: [0.45, 0.62, 0.76, 0.91, 1.05, 1.2, 1.6], targets: [0.55, 0.68, 0.83, 1, 1.13, 1.3] },
  run: { bounds: [0.62, 0.76, 0.87, 0.96, 1.04, 1.12, 1.35], targets: [0.73, 0.8, 0.93, 1, 1.09, 1.15] },
  heartRate: { bounds: [0.6, 0.78, 0.89, 0.95, 1.02, 1.06, 1.12], targets: [0.71, 0.84, 0.92, 0.985, 1.04, 1.08] },
};

export type Scale = keyof typeof SCALES;

/** The limits of a zone, and the target within them. `high` is where the next zone starts. */
export interface Range {
  low: number;
  target: number;
  high: number;
}

export function rangeOf(scale: Scale, zone: Zone, threshold = 1): Range {
  const { bounds, targets } = SCALES[scale];
  return {
    low: bounds[zone - 1]! * threshold,
    target: targets[zone - 1]! * threshold,
    high: bounds[zone]! * threshold,
  };
}

/** Returns the zone of an effort, which is given as a share of the threshold. */
export function zoneOf(scale: Scale, share: number): Zone {
  const { bounds } = SCALES[scale];
  let zone = 1;
  while (zone < ZONES.length && share >= bounds[zone]!) zone++;
  return zone as Zone;
}

/** An athlete's thresholds in one discipline. Unknown ones, and those that the discipline doesn't have, are missing. */
export interface Fitness {
  /** The threshold speed in metres per second. */
  speed?: number;
  watts?: number;
  heartRate?: number;
  /** Only for a completed session: whether its threshold heart rate was unknown at the time and added later. */
  isLaterHeartRate?: boolean;
  /**
   * Only for a completed session: the day and time of the assessment by which it was judged, even if that has been
   * deleted since. Empty if there was none. Missing in older records until `rememberEntries` finds it.
   */
  assessedAt?: string;
  /** Only in older records without `assessedAt`: whether the assessment that was valid at the time has been deleted. */
  isOrphaned?: true;
  kilograms: number;
}

/** Returns the sport whose assessments apply to a session. Races and strength training use the heart rate of a run. */
export const assessedSportOf = (type: string): Sport => (isSport(type) ? type : 'run');

const ASSUMED_KILOGRAMS = 70;
const ASSUMED_WATTS_PER_KILOGRAM = 2.5;
/** How much lower the threshold heart rate is for a swim than for a run: in cool water, the heart beats slower. */
const SWIM_HEART_RATE_DROP = 12;

export const kilogramsOf = (athlete: Athlete): number => weightInKg(athlete) || ASSUMED_KILOGRAMS;

export function fitnessOf(athlete: Athlete, discipline: string): Fitness {
  const { swimSecondsPer100m, runSecondsPerKm, runWatts } =
    athlete.thresholds ?? refuse('Please finish setting up your training first.');
  const kilograms = kilogramsOf(athlete);
  const runHeartRate = Number(athlete.profile.runLthr) || undefined;
  switch (discipline) {
    case 'swim':
      return {
        speed: 100 / swimSecondsPer100m,
        heartRate: runHeartRate && runHeartRate - SWIM_HEART_RATE_DROP,
        kilograms,
      };
    case 'bike':
      return {
        watts: Number(athlete.profile.bikeFtp) || kilograms * ASSUMED_WATTS_PER_KILOGRAM,
        heartRate: Number(athlete.profile.bikeLthr) || undefined,
        kilograms,
      };
    case 'run':
      return { speed: 1000 / runSecondsPerKm, watts: runWatts, heartRate: runHeartRate, kilograms };
    default:
      return { heartRate: runHeartRate, kilograms };
  }
}

export interface ZoneTargets {
  /** The speeds in metres per second. */
  speed?: Range;
  watts?: Range;
  heartRate?: Range;
}

export function targetsOf(discipline: string, { speed, watts, heartRate }: Fitness, zone: Zone): ZoneTargets {
  const range = (scale: string, threshold?: number) =>
    threshold && scale in SCALES ? rangeOf(scale as Scale, zone, threshold) : undefined;
  return { speed: range(discipline, speed), watts: range(discipline, watts), heartRate: range('heartRate', heartRate) };
}
