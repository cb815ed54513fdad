import { Component, input } from '@angular/core';
import { LocalizedDatePipe } from '#core/language/localized-date.pipe';
import { injectDatePattern } from '#core/time/member-date';
import type { SeasonPlanWeek } from '#schedule/season.records';

/** What a week's tooltip says. */
@Component({
  selector: 'app-week-hours',
  imports: [LocalizedDatePipe],
  template: `
    @let pattern = datePattern() ?? membersPattern();
    {{ week().weekdayStartDate | localizedDate: pattern }} - {{ week().weekEndDate | localizedDate: pattern }}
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
  readonly datePattern = input<string>();

  protected readonly membersPattern = injectDatePattern('medium');
}
