import { Pipe, type PipeTransform } from '@angular/core';
import { formatDate } from '../time/format-date';

const PATTERNS: Record<string, string> = { 'HH:mm': 'HH:mm', 'hh:mmA': 'hh:mm A' };

/** Formats a time of day, given as a date or a 24-hour string. The result is the same in every language. */
@Pipe({ name: 'hourConversion' })
export class HourConversionPipe implements PipeTransform {
  transform(value: Date | string, format: string): string {
    const pattern = PATTERNS[format];
    if (!pattern) return String(value);
    const [hours = NaN, minutes = NaN] = String(value).split(':').map(Number);
    return formatDate(value instanceof Date ? value : new Date(2000, 0, 1, hours, minutes), pattern);
  }
}
