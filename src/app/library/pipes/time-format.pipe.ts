import { Pipe, type PipeTransform } from '@angular/core';

/**
 * Drops the leading zeros of a duration or a time of day: "00:05:30" becomes "5:30", and "05:30 PM" becomes "5:30 pm".
 */
@Pipe({ name: 'timeFormat' })
export class TimeFormatPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    return (text ?? '')
      .replace(/^(00:)?0(?=\d:\d\d)/, '')
      .replace(/^0:(?=\d\d:)/, '')
      .toLowerCase();
  }
}
