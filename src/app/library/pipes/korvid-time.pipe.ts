import { Pipe, type PipeTransform } from '@angular/core';
import { formatDuration } from '#core/time/format-duration';

type Value = number | string | null | undefined;

const fill = (format: string, hours: number, minutes: number | string, seconds: string): string =>
  format.replace('hh', String(hours)).replace('mm', String(minutes)).replace('ss', seconds);

function isValidTime(parts: string[]): boolean {
  const limits = [24, 60, 60].slice(-parts.length);
  return (
    parts.length === limits.length &&
    parts.length > 1 &&
    limits.every((limit, index) => parseInt(parts[index]!) >= 0 && parseInt(parts[index]!) < limit)
  );
}

function fromTime(parts: string[], format?: string): string {
  const [first, second, third] = parts as [string, string, string?];
  const lead = parseInt(first);
  if (!format) return [lead, ...parts.slice(1)].join(':');
  if (third === undefined) return fill(format, 0, lead, second);

  const minutes = 60 * lead + parseInt(second);
  if (format === 'mm:ss') return `${minutes}:${third}`;
  if (format === 'ss') return String(60 * minutes + parseInt(third));
  return fill(format, lead, second, third);
}

/** Formats a number of seconds. The minutes get a leading zero only from one hour on. */
const fromSeconds = (seconds: number, format: string): string =>
  formatDuration(seconds, format.replace('hh', 'h').replace('mm', Math.abs(seconds) < 3600 ? 'm' : 'mm'));

/** Formats seconds, or a time such as "1:05:30", in a pattern of "hh", "mm" and "ss". Other strings stay unchanged. */
@Pipe({ name: 'korvidTime' })
export class KorvidTimePipe implements PipeTransform {
  transform(value: Value, format: string): string;
  transform(value: Value): Value;
  transform(value: Value, format?: string): Value {
    const text = String((typeof value === 'number' ? Math.round(value) : value) || 0);
    const parts = text.split(':');
    if (isValidTime(parts)) return fromTime(parts, format);
    if (!format) return value;
    return Number.isFinite(Number(text)) ? fromSeconds(Number(text), format) : text;
  }
}
