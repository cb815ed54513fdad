import { computed, inject, Pipe, type PipeTransform, type Signal } from '@angular/core';
import { TranslationService } from '../language/translation.service';
import { LocalstorageService } from '../session/localstorage.service';
import { type DateForm, datePatternOf } from './date-order';
import { type DateValue, formatDate } from './format-date';

export function injectDatePattern(form?: DateForm): Signal<string> {
  const { athlete } = inject(LocalstorageService);
  return computed(() => datePatternOf(athlete(), form));
}

/**
 * Returns a function that formats a date like the `memberDate` pipe. A `computed` that calls the function follows
 * changes to the member's preference and to the language.
 */
export function injectMemberDate(): (value: DateValue, form?: DateForm) => string {
  const { athlete } = inject(LocalstorageService);
  const { language } = inject(TranslationService);
  return (value, form) => formatDate(value, datePatternOf(athlete(), form), language());
}

/**
 * Formats a date in the member's order of day and month. Impure, so that it follows a change of preference or language.
 */
@Pipe({ name: 'memberDate', pure: false })
export class MemberDatePipe implements PipeTransform {
  private readonly write = injectMemberDate();

  transform(value: DateValue, form?: DateForm): string {
    return this.write(value, form);
  }
}
