import { Component, computed, input, model, viewChild } from '@angular/core';
import { ChartLegendComponent } from '#library/chart/chart-legend.component';
import type { ChartRange } from '#library/chart/chart-types';
import { ChartComponent } from '#library/chart/chart.component';
import type { ActivityStats } from '../../../session-data.records';
import { AXIS_HEIGHT, type ChartView, legendEntryOf, PLOT_HEIGHT, stackedChartOption } from './chart-options';
import { ChartStatsComponent, rowCountOf } from './chart-stats.component';

const TITLE_HEIGHT = 36;
const LEGEND_HEIGHT = 28;
const ROW_HEIGHT = 44;

/** A chart for each channel, above its statistics. All are one drawing, which leaves room for the texts laid over it. */
@Component({
  selector: 'app-charts-stacked-view',
  imports: [ChartComponent, ChartLegendComponent, ChartStatsComponent],
  template: `
    <lib-chart [summary]="summary()" [option]="option()" [extent]="extent()" [(range)]="range" />
    @for (block of blocks(); track block.entry.key) {
      <section [style.height.px]="block.height" [style.grid-template-rows]="rowHeights">
        <h3>{{ block.entry.label }}</h3>
        <span></span>
        <lib-chart-legend [entries]="[block.entry]" />
        <app-chart-stats [selMetric]="block.channels" [activityStats]="activityStats()" [units]="view().curves.units" />
      </section>
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
    lib-chart {
      --height: auto;
      position: absolute;
      inset: 0;
    }
    section {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
    }
    h3 {
      align-self: end;
    }
    app-chart-stats {
      position: relative;
    }
  `,
})
export class ChartsStackedViewComponent {
  readonly view = input.required<ChartView>();
  readonly extent = input.required<ChartRange>();
  readonly summary = input.required<string>();
  readonly activityStats = input<ActivityStats>();
  readonly range = model.required<ChartRange | null>();

  readonly chart = viewChild.required(ChartComponent);

  private readonly channels = computed(() => this.view().channels);
  protected readonly rowHeights = `${TITLE_HEIGHT}px ${PLOT_HEIGHT + AXIS_HEIGHT}px ${LEGEND_HEIGHT}px`;
  protected readonly blocks = computed(() =>
    this.channels().map((channel) => ({
      entry: legendEntryOf(channel),
      channels: [channel],
      height: TITLE_HEIGHT + PLOT_HEIGHT + AXIS_HEIGHT + LEGEND_HEIGHT + rowCountOf(channel) * ROW_HEIGHT,
    })),
  );
  protected readonly option = computed(() => {
    const heights = this.blocks().map(({ height }) => height);
    const tops = heights.map((_, index) => heights.slice(0, index).reduce((sum, each) => sum + each, TITLE_HEIGHT));
    return stackedChartOption(this.view(), tops);
  });
}
