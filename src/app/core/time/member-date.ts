import { computed, inject, Pipe, type PipeTransform, type Signal } from '@angular/core';
import { TranslationService } from '../language/translation.service';
import type { AthleteProfile } from '../profile/profile.records';
import { LocalstorageService } from '../session/localstorage.service';
import { type DateValue, formatDate } from './format-date';

/** Each form with the month first, and with the day first. */
const PATTERNS = {
  digits: ['MM/DD/YYYY', 'DD/MM/YYYY'],
  shortDigits: ['MM/DD/YY', 'DD/MM/YY'],
  long: ['MMMM D, YYYY', 'D MMMM, YYYY'],
  medium: ['MMM D, YYYY', 'D MMM, YYYY'],
  dayAndMonth: ['MMM DD', 'DD MMM'],
} as const;

export type DateForm = keyof typeof PATTERNS;
type DateHabits = Partial<Pick<AthleteProfile, 'prefDateFormat' | 'measurementSystem'>>;

/**
 * The pattern of `formatDate` in the member's order of day and month. For a member without a preference, digits follow
 * the measurement system; a month's name cannot be misread, and stays in front.
 */
export function datePatternOf({ prefDateFormat, measurementSystem }: DateHabits, form: DateForm = 'digits'): string {
  const isInDigits = form === 'digits' || form === 'shortDigits';
  const isDayFirst = prefDateFormat ? prefDateFormat === 'DD/MM/YYYY' : isInDigits && measurementSystem === 'metric';
  return PATTERNS[form][isDayFirst ? 1 : 0];
}

export function injectDatePattern(form?: DateForm): Signal<string> {
  const { athlete } = inject(LocalstorageService);
  return computed(() => datePatternOf(athlete(), form));
}

/** The pipe's function, for code. What is computed with it follows the member and the language. */
export function injectMemberDate(): (value: DateValue, form?: DateForm) => string {
  const { athlete } = inject(LocalstorageService);
  const { language } = inject(TranslationService);
  return (value, form) => formatDate(value, datePatternOf(athlete(), form), language());
}

/** Impure, so that it follows a change of preference or language. */
@Pipe({ name: 'memberDate', pure: false })
export class MemberDatePipe implements PipeTransform {
  private readonly write = injectMemberDate();

  transform(value: DateValue, form?: DateForm): string {
    return this.write(value, form);
  }
}
