/*
 * Draws stacked bars with a legend that hides and shows each series. The `entries` signal drives
 * both: the legend lists it, `toggle` replaces it, and the chart's option is computed again from
 * what is left visible.
 */
import { Component, computed, signal } from '@angular/core';
import { ChartLegendComponent } from '../../chart/chart-legend.component';
import type { ChartOption, ChartPoint } from '../../chart/chart-types';
import { ChartComponent } from '../../chart/chart.component';
import { hoverBox } from '../../chart/hover-box';

/**
 * Each `data` array lines up by index with the four dates on the x axis.
 */
const SERIES = [
  { key: 'bike', label: 'Bike', color: 'var(--stack-bike)', data: [240, 280, 310, 180] },
  { key: 'run', label: 'Run', color: 'var(--stack-run)', data: [120, 150, 140, 90] },
];

@Component({
  selector: 'lib-bars-section',
  imports: [ChartComponent, ChartLegendComponent],
  template: `
    <lib-chart
      summary="Stress of four weeks, highest in the third"
      [option]="option()"
      (pointClick)="clicked.set($event)"
    />
    <lib-chart-legend clickable [entries]="entries()" (entryClick)="toggle($event)" />
    <output>{{ clicked()?.key }} {{ clicked()?.value }}</output>
  `,
})
export class BarsSection {
  protected readonly clicked = signal<ChartPoint | undefined>(undefined);
  protected readonly entries = signal(SERIES.map((series) => ({ ...series, isHidden: false })));

  protected readonly option = computed((): ChartOption => {
    const shown = this.entries().filter(({ isHidden }) => !isHidden);
    return {
      xAxis: { type: 'category', data: ['Apr 20', 'Apr 27', 'May 4', 'May 11'] },
      yAxis: { type: 'value' },
      tooltip: {
        formatter: (points) => {
          // `points` may be one point or an array, so both are flattened and the first is taken.
          // `seriesIndex` counts visible series only, hence the lookup in `shown`: with Bike
          // hidden, Run has index 0, and its third bar reads 140.
          const { name, seriesIndex = 0, dataIndex } = [points].flat()[0]!;
          const series = shown[seriesIndex]!;
          return hoverBox(name, [{ ...series, value: String(series.data[dataIndex]) }]);
        },
      },
      series: shown.map(({ key, color, data }) => ({
        id: key,
        type: 'bar',
        stack: 'actual',
        barWidth: '25%',
        color,
        data,
      })),
    };
  });

  protected toggle(key: string): void {
    // Copies the array and the changed entry, because a signal reports a change only when it gets
    // a new reference.
    this.entries.update((all) => all.map((one) => (one.key === key ? { ...one, isHidden: !one.isHidden } : one)));
  }
}
