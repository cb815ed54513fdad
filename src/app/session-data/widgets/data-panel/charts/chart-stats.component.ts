import { Component, computed, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { YARD_TO_METER } from '#core/constants/units';
import { clockOf, figureOf, secondsIn, type Units } from '../../../measures';
import type { ActivityStats } from '../../../session-data.records';
import { ReadingComponent } from '../../reading.component';
import { ActivityChartUtils, type ChartMetric } from './channels';

/** The rows of each channel: their names, as message keys without "chartsStats.", and the fields with their values. */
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

/**
 * Returns the rows of a channel. The back end sends a swim's paces per 100 yards or metres, depending on the member's
 * units. They are converted to the unit of the curves, which depends on the pool.
 */
export function statRowsOf(channel: ChartMetric, stats: ActivityStats | undefined, units: Units) {
  const metersOf = (isInYards: boolean) => (isInYards && units.isSwim ? YARD_TO_METER : 1);
  const paceFactor = metersOf(units.poolUnits === 'yds') / metersOf(units.isStandard);
  return Object.entries(ROWS[channel]).map(([name, field]) => ({
    name,
    text: field.endsWith('Pace') ? clockOf(secondsIn(stats?.[field]) * paceFactor) : figureOf(stats?.[field]),
    unit: ActivityChartUtils.getUnit(channel, units),
  }));
}

/** The session's totals that belong to the given channels, such as the average and the maximum power. */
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
      overflow-y: clip;
    }
    /* A line above each list, to part it from the one above. Those of the topmost lists are cut off. */
    .facts {
      margin-top: -1px;
      border-top: 1px solid var(--line);
    }
  `,
})
export class ChartStatsComponent {
  readonly selMetric = input.required<ChartMetric[]>();
  readonly activityStats = input<ActivityStats>();
  readonly units = input.required<Units>();

  protected readonly lists = computed(() =>
    this.selMetric()
      .filter((channel) => Object.keys(ROWS[channel]).length)
      .map((channel) => statRowsOf(channel, this.activityStats(), this.units())),
  );
}
