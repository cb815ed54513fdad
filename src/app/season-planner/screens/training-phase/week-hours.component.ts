import { Component, input } from '@angular/core';
import { MemberDatePipe } from '#core/time/member-date';
import type { SeasonPlanWeek } from '#schedule/season.records';

/** The content of a week's tooltip in the season calendar: the planned hours by discipline. */
@Component({
  selector: 'app-week-hours',
  imports: [MemberDatePipe],
  template: `
    {{ week().weekdayStartDate | memberDate: 'medium' }} - {{ week().weekEndDate | memberDate: 'medium' }}
    <b>Weekly Hours</b>
    <ul>
      <li>
        Swim: <b>{{ week().totalSwimHrs }}</b>
      </li>
      <li>
        Bike: <b>{{ week().totalBikeHrs }}</b>
      </li>
      <li>
        Run: <b>{{ week().totalRunHrs }}</b>
      </li>
      <li>
        Total Hours: <b>{{ week().totalHrs }}</b>
      </li>
    </ul>
  `,
  styles: `
    :host {
      display: grid;
      font: var(--type-label);
    }
    ul {
      margin-top: var(--s2);
      padding-top: var(--s2);
      border-top: 1px solid var(--text-muted);
    }
    li {
      display: flex;
      justify-content: space-between;
      gap: var(--s4);
    }
  `,
  host: { lang: 'en' },
})
export class WeekHoursComponent {
  readonly week = input.required<SeasonPlanWeek>();
}
