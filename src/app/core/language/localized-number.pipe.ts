import { inject, Pipe, type PipeTransform } from '@angular/core';
import { TranslationService } from './translation.service';

type NumberValue = number | string | null | undefined;

const formatters = new Map<string, Intl.NumberFormat>();

/** Formats a number with the language's separators. Returns an empty string for anything that isn't a number. */
export function formatNumber(value: NumberValue, language: string, decimals = 0, leastDecimals = decimals): string {
  const number = typeof value === 'string' && value.trim() ? Number(value) : value;
  if (typeof number !== 'number' || !Number.isFinite(number)) return '';

  const key = [language, decimals, leastDecimals].join();
  const formatter =
    formatters.get(key) ??
    new Intl.NumberFormat(language, {
      maximumFractionDigits: decimals,
      minimumFractionDigits: leastDecimals,
      signDisplay: 'negative',
    });
  formatters.set(key, formatter);
  return formatter.format(number);
}

/**
 * Formats a number in the page's language. Without parameters, it is rounded to a whole number; `: 1` gives one
 * decimal, and `: 2 : 0` up to two. Impure, so that it follows a change of language.
 */
@Pipe({ name: 'localizedNumber', pure: false })
export class LocalizedNumberPipe implements PipeTransform {
  private readonly language = inject(TranslationService).language;

  transform(value: NumberValue, decimals?: number, leastDecimals?: number): string {
    return formatNumber(value, this.language(), decimals, leastDecimals);
  }
}
