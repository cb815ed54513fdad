import { inject, Pipe, type PipeTransform } from '@angular/core';
import { type DateValue, formatDate } from '../time/format-date';
import { TranslationService } from './translation.service';

/** Formats a date in the page's language. Impure, so that it follows a change of language. */
@Pipe({ name: 'localizedDate', pure: false })
export class LocalizedDatePipe implements PipeTransform {
  private readonly language = inject(TranslationService).language;

  transform(value: DateValue, format: string): string {
    return formatDate(value, format, this.language());
  }
}
