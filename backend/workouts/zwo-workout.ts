import { type Step, stepsOf } from '../prescriptions/workout.ts';
import { rangeOf } from '../prescriptions/zones.ts';
import { type DeviceWorkout, isFree, messageOf, metersPerUnit } from './device-workout.ts';

/** Formats a share of the threshold. The threshold itself is "1.0", not "1", as clients may compare the strings. */
const shareText = (share: number) => (Number.isInteger(share) ? share.toFixed(1) : String(share));

/** Escapes a string for XML, in which control characters and non-characters can't be written. */
const escaped = (text: string) =>
  text
    .replace(/[\p{Cc}\p{Noncharacter_Code_Point}]/gu, ' ')
    .replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`);

/**
 * Returns a swim step's attributes. Clients draw swims by distance, so a step that ends after a given time gets an
 * estimated distance.
 */
function swimAttributes({ fitness, inYards }: DeviceWorkout, { zone, seconds, meters, isRest }: Step): string {
  const distance = (meters ?? seconds * rangeOf('swim', zone, fitness.speed).target) / metersPerUnit(inYards);
  const power = isRest ? 0 : rangeOf('swim', zone).target;
  return `Power="${power}" Zone="${zone}" Distance="${Math.round(distance)}"`;
}

/**
 * Returns the name of a step's element. In a `FreeRide`, trainers don't hold the power, so a test shows what the rider
 * can do. Clients draw a bar for a `FreeRide`, too.
 */
const elementFor = (step: Step) => (isFree(step) ? 'FreeRide' : 'SteadyState');

/** Returns a ZWO file. Repeats are written out, because clients draw one bar per element. */
export function zwoFile(source: DeviceWorkout): string {
  const { title, sport, workout } = source;
  const steps = stepsOf(workout).flatMap((step) => [
    `    <${elementFor(step)} Duration="${Math.round(step.seconds)}" ${
      sport === 'swim' ? swimAttributes(source, step) : `Power="${shareText(rangeOf(sport, step.zone).target)}"`
    }>`,
    `      <textevent timeoffset="0" message="${escaped(messageOf(step))}"/>`,
    `    </${elementFor(step)}>`,
  ]);
  return [
    '<?xml version="1.0" encoding="UTF-8"?>',
    '<workout_file>',
    '  <author>Korvid</author>',
    `  <name>${escaped(title)}</name>`,
    `  <sportType>${sport}</sportType>`,
    '  <durationType>time</durationType>',
    '  <workout>',
    ...steps,
    '  </workout>',
    '</workout_file>',
    '',
  ].join('\n');
}
