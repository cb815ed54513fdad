import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { figureOf, shortClockOf, type Units, unitsOf } from '../../../measures';
import type { ActivityStats } from '../../../session-data.records';
import { ReadingComponent } from '../../reading.component';
import { ActivityChartUtils, type ChartMetric } from './channels';

/** Each row's message key below "chartsStats", and its field. */
const ROWS: Record<ChartMetric, Record<string, keyof ActivityStats>> = {
  Elevation: { totalElevationGain: 'totalElevationGain', totalElevationLoss: 'totalElevationLoss' },
  'Heart Rate': { avgHeartRate: 'avgHeartRate', maxHeartRate: 'maxhr' },
  Pace: { avgPace: 'avgPace', avgMovingPace: 'avgMovingPace', bestPace: 'bestPace' },
  Power: { avgPower: 'avgPower', avgMovingPower: 'avgMovingPower', maxPower: 'maxpower' },
  Speed: { avgSpeed: 'avgSpeed', avgMovingSpeed: 'avgMovingSpeed', maxSpeed: 'maxSpeed' },
  Cadence: { avgCadence: 'avgcadence', maxCadence: 'maxcadence' },
  GAP: { avgGap: 'avgGAPace', avgMovingGap: 'avgMovingGAPace', bestGap: 'bestGAPace' },
  'Stroke Rate': { avgStrokeRate: 'avgStrokeRate', maxStrokeRate: 'maxStrokeRate' },
  Splits: {},
};

export const rowCountOf = (channel: ChartMetric): number => Object.keys(ROWS[channel]).length;

/** The session's totals for some channels. They are in the member's units, whatever the pool's are. */
@Component({
  selector: 'app-chart-stats',
  imports: [ReadingComponent, TranslatePipe],
  host: { class: 'facts-grid' },
  template: `
    @for (rows of lists(); track $index) {
      <dl class="facts">
        @for (row of rows; track row.name) {
          <div>
            <dt>{{ 'chartsStats.' + row.name | translate }}</dt>
            <dd>
              @if (row.text) {
                <app-reading [value]="row" />
              }
            </dd>
          </div>
        }
      </dl>
    }
  `,
  styles: `
    :host {
      row-gap: 0;
    }
  `,
})
export class ChartStatsComponent {
  readonly selMetric = input.required<ChartMetric[]>();
  readonly activityStats = input<ActivityStats>();
  readonly units = input.required<Units>();

  protected readonly lists = computed(() => {
    const { isStandard, isSwim } = this.units();
    const units = { ...unitsOf(isStandard ? 'standard' : 'metric', ''), isSwim };
    return this.selMetric()
      .filter(rowCountOf)
      .map((channel) =>
        Object.entries(ROWS[channel]).map(([name, field]) => ({
          name,
          text: (field.endsWith('Pace') ? shortClockOf : figureOf)(this.activityStats()?.[field]),
          unit: ActivityChartUtils.getUnit(channel, units),
        })),
      );
  });
}
