import { type Day, readDay } from '#core/time/days';
import { refuse } from './answers.ts';

/** A body, a query or a path as it came in: nothing in it is trusted until it was read below. */
export type Fields = Record<string, unknown>;

export function fieldsOf(value: unknown): Fields {
  return typeof value === 'object' && value !== null ? (value as Fields) : {};
}

/** Clients say "nothing" in several ways. */
export const isAbsent = (value: unknown): boolean =>
  value === undefined || value === null || value === '' || value === 'null';

export function textIn(fields: Fields, name: string): string {
  const value = fields[name];
  return typeof value === 'string' && value !== '' ? value : refuse(`"${name}" is missing.`);
}

/** Takes a number or its text. */
export function numberIn(fields: Fields, name: string): number {
  const value = fields[name];
  const readable = typeof value === 'number' || (typeof value === 'string' && value.trim() !== '');
  return readable && Number.isFinite(Number(value)) ? Number(value) : refuse(`"${name}" must be a number.`);
}

/** A number between two bounds, both included. */
export function rangeIn(fields: Fields, name: string, lowest: number, highest: number): number {
  const value = numberIn(fields, name);
  return value >= lowest && value <= highest ? value : refuse(`"${name}" must be between ${lowest} and ${highest}.`);
}

export function dayIn(fields: Fields, name: string): Day {
  return readDay(fields[name]) ?? refuse(`"${name}" must be a date.`);
}

export function choiceIn<const Choice>(fields: Fields, name: string, choices: readonly Choice[]): Choice {
  return choices.find((choice) => choice === fields[name]) ?? refuse(`"${name}" must be one of ${choices.join(', ')}.`);
}

/** `optional(numberIn, body, 'bikeId')`: nothing when absent, refused when malformed. */
export function optional<Value>(read: (fields: Fields, name: string) => Value, fields: Fields, name: string) {
  return isAbsent(fields[name]) ? undefined : read(fields, name);
}
