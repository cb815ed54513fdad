import { type Day, type DayForm, readDay } from '#core/time/days';
import { refuse } from './answers.ts';

/** An unchecked body, query or path. Read its fields with the functions below, which check them. */
export type Fields = Record<string, unknown>;

export function fieldsOf(value: unknown): Fields {
  return typeof value === 'object' && value !== null ? (value as Fields) : {};
}

/** Whether no value was sent. Clients express this in several ways. */
export const isAbsent = (value: unknown): boolean =>
  value === undefined || value === null || value === '' || value === 'null';

const LONGEST_LINE = 255;
const LONGEST_WRITING = 20_000;
const LARGEST_NUMBER = 1e9;
const DEEPEST_NESTING = 20;

/** Refuses JSON if any value in it would make `String`, `Number` or `JSON.stringify` throw. */
export function requirePlainData(value: unknown, depth = 0): void {
  if (typeof value !== 'object' || value === null) return;
  if (depth > DEEPEST_NESTING || Object.hasOwn(value, 'toString')) refuse('This request cannot be read.');
  for (const inner of Object.values(value)) requirePlainData(inner, depth + 1);
}

/** Reads a short string that must not be empty, such as a name. */
export function textIn(fields: Fields, name: string, longest = LONGEST_LINE): string {
  return writingIn(fields, name, longest) || refuse(`"${name}" is missing.`);
}

/** Reads a long text that a member wrote. Unlike `textIn`, it accepts an empty string, which clears a note. */
export function writingIn(fields: Fields, name: string, longest = LONGEST_WRITING): string {
  const value = fields[name] ?? '';
  if (typeof value !== 'string') refuse(`"${name}" must be a text.`);
  return value.length <= longest ? value : refuse(`"${name}" must be a shorter text.`);
}

/** Reads a short string that may be empty. */
export const lineIn = (fields: Fields, name: string): string => writingIn(fields, name, LONGEST_LINE).trim();

/** Reads an id or a count. For measured values, use `rangeIn` with limits of their own. */
export const numberIn = (fields: Fields, name: string): number =>
  rangeIn(fields, name, -LARGEST_NUMBER, LARGEST_NUMBER);

/** Reads a number, which may be sent as a string. Both limits are included. */
export function rangeIn(fields: Fields, name: string, lowest: number, highest: number): number {
  const sent = fields[name];
  const value = typeof sent === 'number' || (typeof sent === 'string' && sent.trim() !== '') ? Number(sent) : NaN;
  if (!Number.isFinite(value)) refuse(`"${name}" must be a number.`);
  return value >= lowest && value <= highest ? value : refuse(`"${name}" must be between ${lowest} and ${highest}.`);
}

export function dayIn(fields: Fields, name: string, form?: DayForm): Day {
  const day = readDay(fields[name], form);
  return day && day >= '1900' && day < '2200' ? day : refuse(`"${name}" must be a date.`);
}

export function choiceIn<const Choice>(fields: Fields, name: string, choices: readonly Choice[]): Choice {
  return choices.find((choice) => choice === fields[name]) ?? refuse(`"${name}" must be one of ${choices.join(', ')}.`);
}

/** Reads a field that may be absent, as in `optional(numberIn, body, 'bikeId')`. Still refuses a malformed value. */
export function optional<Value>(read: (fields: Fields, name: string) => Value, fields: Fields, name: string) {
  return isAbsent(fields[name]) ? undefined : read(fields, name);
}
