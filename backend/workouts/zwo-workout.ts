import { type Step, stepsOf } from '../prescriptions/workout.ts';
import { rangeOf } from '../prescriptions/zones.ts';
import { type DeviceWorkout, metersPerUnit } from './device-workout.ts';

/** Clients match the text, and know the threshold as "1.0". */
const shareText = (share: number) => (Number.isInteger(share) ? share.toFixed(1) : String(share));

/** XML has no way to write a control character or a non-character. */
const escaped = (text: string) =>
  text
    .replace(/[\p{Cc}\p{Noncharacter_Code_Point}]/gu, ' ')
    .replace(/[&<>"]/g, (character) => `&#${character.charCodeAt(0)};`);

/** Swims are drawn by distance, so a step that ends by time gets the distance that the time stands for. */
function swimAttributes({ fitness, inYards }: DeviceWorkout, { zone, seconds, meters, isRest }: Step): string {
  const distance = (meters ?? seconds * rangeOf('swim', zone, fitness.speed).target) / metersPerUnit(inYards);
  const power = isRest ? 0 : rangeOf('swim', zone).target;
  return `Power="${power}" Zone="${zone}" Distance="${Math.round(distance)}"`;
}

/** A trainer holds no power in a free step, so a test can show what the rider has. Clients draw its bar all the same. */
const elementFor = ({ isTest }: Step) => (isTest ? 'FreeRide' : 'SteadyState');

/** Every repeat is written out, because clients draw one bar per element. */
export function zwoFile(source: DeviceWorkout): string {
  const { title, sport, workout } = source;
  const steps = stepsOf(workout).flatMap((step) => [
    `    <${elementFor(step)} Duration="${Math.round(step.seconds)}" ${
      sport === 'swim' ? swimAttributes(source, step) : `Power="${shareText(rangeOf(sport, step.zone).target)}"`
    }>`,
    `      <textevent timeoffset="0" message="${escaped(step.label)}"/>`,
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
