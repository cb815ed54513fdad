import { inject, Pipe, type PipeTransform } from '@angular/core';
import { formatNumber } from './localized-number.pipe';
import { TranslationService } from './translation.service';

/** Replaces the decimal points in a string with the language's decimal mark. Adds no separators for thousands. */
export const withDecimalMark = (text: string, language: string): string =>
  text.replace(/\.(?=\d)/g, formatNumber(0, language, 1).charAt(1));

/** Writes a number with the language's decimal mark. Impure, so that it follows a change of language. */
@Pipe({ name: 'decimalMark', pure: false })
export class DecimalMarkPipe implements PipeTransform {
  private readonly language = inject(TranslationService).language;

  transform(value: number | string | null | undefined): string {
    return withDecimalMark(String(value ?? ''), this.language());
  }
}
