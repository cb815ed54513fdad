import { sum } from '../kit/sum.ts';
import { noZoneSeconds, type Zone, type ZoneSeconds } from './zones.ts';

export interface Step {
  label: string;
  zone: Zone;
  /** An estimate if the step ends at a distance. */
  seconds: number;
  /** Only for a step that ends at a distance, such as 400 m. */
  meters?: number;
  /** Whether the athlete stands still, for example at the wall of the pool. */
  isRest?: boolean;
  /** Whether a test measures this step. Its zone is then only an estimate. */
  isTest?: boolean;
  /** Only for a device: the coach's text that replaces the steps of a part. The zone is then only an estimate, too. */
  note?: string;
}

/** Steps that are done `repeats` times over. */
export interface Block {
  repeats: number;
  steps: Step[];
}

export const PARTS = ['warmUp', 'mainSet', 'coolDown'] as const;
export type Part = (typeof PARTS)[number];

export type Workout = Record<Part, Block[]>;
export type WorkoutTexts = Record<Part, string>;

/** One line of a prescription, with the steps that it describes. */
export interface Line {
  text: string;
  blocks: Block[];
}

export type Lines = Record<Part, Line[]>;

export const once = (...steps: Step[]): Block => ({ repeats: 1, steps });

export function unrolled(blocks: Block[]): Step[] {
  return blocks.flatMap(({ repeats, steps }) => Array.from({ length: repeats }, () => steps).flat());
}

/** Returns all steps in order, including each repeat. */
export const stepsOf = (workout: Workout): Step[] => PARTS.flatMap((part) => unrolled(workout[part]));

export const secondsOf = (steps: Step[]): number => sum(steps.map((step) => step.seconds));

export const secondsOfLines = (lines: Line[]): number => secondsOf(unrolled(lines.flatMap((line) => line.blocks)));

export function zoneSecondsOf(steps: Step[]): ZoneSeconds {
  const zones = noZoneSeconds();
  for (const { zone, seconds } of steps) zones[zone - 1]! += seconds;
  return zones;
}

/** Formats a duration as "8 min", "30 s", "2:30 min" or "2 h 10 min". */
export function spoken(seconds: number): string {
  if (seconds < 60) return `${seconds} s`;
  const beyondHours = seconds % 3600;
  if (seconds >= 7200) return `${Math.floor(seconds / 3600)} h${beyondHours ? ` ${spoken(beyondHours)}` : ''}`;
  const rest = seconds % 60;
  return `${Math.floor(seconds / 60)}${rest ? `:${String(rest).padStart(2, '0')}` : ''} min`;
}
