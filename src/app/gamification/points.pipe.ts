import { Pipe, type PipeTransform } from '@angular/core';
import { formatNumber } from '#core/language/localized-number.pipe';

/** Formats experience points with commas between the thousands, in every language. */
export const formatPoints = (points: number | string | null | undefined): string => formatNumber(points, 'en-US', 3, 0);

@Pipe({ name: 'points' })
export class PointsPipe implements PipeTransform {
  transform(points: number | string | null | undefined): string {
    return formatPoints(points);
  }
}
