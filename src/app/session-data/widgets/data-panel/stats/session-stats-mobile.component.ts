import { Component, computed, input } from '@angular/core';
import type { MeasurementSystem } from '#core/constants/units';
import type { ScheduledSession } from '#schedule/schedule.records';
import type { ActivityStats } from '../../../session-data.records';
import { ReadingComponent } from '../../reading.component';
import { statSectionsOf } from './stat-sections';

/** The totals of a completed session. */
@Component({
  selector: 'app-session-stats-mobile',
  imports: [ReadingComponent],
  template: `
    <div class="facts-grid">
      @for (section of sections(); track $index) {
        <section>
          <h3 [attr.lang]="section.isFixed ? 'en' : null">{{ section.title }}</h3>
          <dl class="facts">
            @for (row of section.rows; track $index) {
              <div>
                <dt [attr.lang]="row.isFixed ? 'en' : null">{{ row.label }}</dt>
                <dd><app-reading [value]="row" /></dd>
              </div>
            }
          </dl>
        </section>
      }
    </div>
  `,
})
export class SessionStatsMobileComponent {
  readonly session = input.required<ScheduledSession>();
  readonly activityStats = input.required<ActivityStats | undefined>();
  readonly measurementSystem = input<MeasurementSystem>();

  protected readonly sections = computed(() =>
    statSectionsOf(this.session(), this.activityStats(), this.measurementSystem()),
  );
}
