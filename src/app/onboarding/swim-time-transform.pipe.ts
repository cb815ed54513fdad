import { Pipe, type PipeTransform } from '@angular/core';
import { YARD_TO_METER } from '#core/constants/units';
import { formatDuration } from '#core/time/format-duration';

/**
 * Formats a time as "mm:ss", without the hours. If `unit` is "yards", first converts the time for a distance in metres
 * to that for the same number of yards. Returns "0" if the time isn't valid.
 */
@Pipe({ name: 'swimTimeTransform' })
export class SwimTimeTransformPipe implements PipeTransform {
  transform(time: string, unit: string): string {
    const parts = time.split(':').map(Number);
    const seconds = parts.reduce((sum, part) => sum * 60 + part) * (unit === 'yards' ? YARD_TO_METER : 1);
    return parts.length <= 3 && seconds && Number.isFinite(seconds) ? formatDuration(seconds % 3600, 'mm:ss') : '0';
  }
}
