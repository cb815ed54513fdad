/*
 * Shows date pickers and month calendars with limits set relative to the current day. Both
 * calendars are bound to one signal, so picking a day in one also selects it in the other.
 */
import { Component, signal } from '@angular/core';
import { addDays, today } from '#core/time/days';
import { HvDatePickerComponent } from '../../date-picker/hv-date-picker.component';
import { type DayMark, MonthCalendarComponent } from '../../month-calendar/month-calendar.component';

@Component({
  selector: 'lib-dates-section',
  imports: [HvDatePickerComponent, MonthCalendarComponent],
  template: `
    <hv-date-picker ariaLabel="From today" />
    <hv-date-picker
      ariaLabel="Until today, invalid"
      [minDate]="null"
      [maxDate]="today"
      [value]="today"
      [isValid]="false"
    />
    <lib-month-calendar [min]="earliest" [(value)]="day" />
    <lib-month-calendar class="vantrix" [showHeader]="false" [marks]="marks" [(value)]="day" />
  `,
  host: { class: 'halves' },
})
export class DatesSection {
  /**
   * Read once, when the section is created. The fields below derive from it, and since fields are
   * initialised in order, it has to stay above them.
   */
  protected readonly today = today();
  protected readonly earliest = addDays(this.today, -7);
  protected readonly day = signal(addDays(this.today, 1));
  protected readonly marks: DayMark[] = [
    { day: addDays(this.today, -2), kind: 'devel', label: 'Development phase' },
    { day: addDays(this.today, 4), kind: 'race', label: 'Race' },
  ];
}
