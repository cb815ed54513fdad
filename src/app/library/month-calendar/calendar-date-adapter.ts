import { Service } from '@angular/core';
import { NativeDateAdapter } from '@angular/material/core';

/**
 * Sets how Material's calendar shows dates: weeks start on Monday, columns are named "Mon", not "M", and days are bare
 * numbers, where German would write "1.".
 */
@Service({ autoProvided: false })
export class CalendarDateAdapter extends NativeDateAdapter {
  override getFirstDayOfWeek(): number {
    return 1;
  }

  override getDayOfWeekNames(style: 'long' | 'short' | 'narrow'): string[] {
    return super.getDayOfWeekNames(style === 'narrow' ? 'short' : style);
  }

  override getDateNames(): string[] {
    return Array.from({ length: 31 }, (_, index) => String(index + 1));
  }
}
