import { type Day, writeDay } from '#core/time/days';
import { refuse } from './answers.ts';
import { type Fields, textIn } from './fields.ts';

const pad = (value: number) => String(Math.floor(value)).padStart(2, '0');

export const wireDay = (day: Day): string => writeDay(day, 'MM/DD/YYYY');

/** Formats a duration as "HH:MM:SS". */
export function durationText(seconds: number): string {
  const whole = Math.round(seconds);
  return `${pad(whole / 3600)}:${pad((whole % 3600) / 60)}:${pad(whole % 60)}`;
}

/** Formats a duration of less than an hour as "MM:SS". */
export const minutesAndSeconds = (seconds: number): string => durationText(seconds).slice(3);

/** Formats a duration as "HH:MM". */
export const hoursAndMinutes = (seconds: number): string => durationText(Math.round(seconds / 60) * 60).slice(0, -3);

/** Returns the seconds of a duration such as "1:05:00", "3:59" or "45". */
export const secondsOfClock = (time: string): number =>
  time.split(':').reduce((sum, part) => sum * 60 + Number(part), 0);

/**
 * Reads a duration like "1:05:00" as seconds. Both limits are included. An empty part counts as 0, as in the forms:
 * ":45" is 45 seconds.
 */
export function durationIn(fields: Fields, name: string, shortest: string, longest: string): number {
  const time = textIn(fields, name).trim();
  if (!/^\d*(:\d*){0,2}$/.test(time)) refuse(`"${name}" must be a time.`);
  const seconds = secondsOfClock(time);
  const fits = seconds >= secondsOfClock(shortest) && seconds <= secondsOfClock(longest);
  return fits ? seconds : refuse(`"${name}" must be between ${shortest} and ${longest}.`);
}

/** Formats minutes after midnight as a time of day, such as "06:30PM". */
export function timeOfDay(minute: number): string {
  const hour = Math.floor(minute / 60) % 24;
  return `${pad(hour % 12 || 12)}:${pad(minute % 60)}${hour < 12 ? 'AM' : 'PM'}`;
}

/** Reads a time of day, such as "06:30PM", as minutes after midnight. */
export function timeOfDayIn(fields: Fields, name: string): number {
  const [, hour, minute, half] =
    /^(0?\d|1[0-2]):([0-5]\d) ?([AP])M$/i.exec(String(fields[name])) ?? refuse(`"${name}" must be a time of day.`);
  return ((Number(hour) % 12) + (half!.toUpperCase() === 'P' ? 12 : 0)) * 60 + Number(minute);
}

/** Returns a date and time without a time zone, so that every device shows them unchanged. */
export const wallTime = (day: Day, minute: number): string => `${day}T${durationText(minute * 60)}`;
