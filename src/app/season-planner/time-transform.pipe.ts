import { Pipe, type PipeTransform } from '@angular/core';

/** Formats "05:07" as "5h 7m". */
@Pipe({ name: 'timeTransform' })
export class TimeTransformPipe implements PipeTransform {
  transform(text: string | null | undefined): string {
    const [hours = NaN, minutes = NaN] = (text ?? '').split(':').map(Number);
    if (Number.isNaN(hours + minutes)) return '0m';
    return [hours > 0 && `${hours}h`, minutes > 0 && `${minutes}m`].filter(Boolean).join(' ') || '0m';
  }
}
