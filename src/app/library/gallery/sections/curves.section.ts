import { Component, computed, signal } from '@angular/core';
import { ChartLegendComponent } from '../../chart/chart-legend.component';
import { opaque } from '../../chart/chart-look';
import type { ChartOption, ChartRange } from '../../chart/chart-types';
import { ChartComponent } from '../../chart/chart.component';
import { hoverBox } from '../../chart/hover-box';

const MINUTES = Float64Array.from({ length: 901 }, (_, index) => index / 10);
const wave = (middle: number, swing: number, period: number) =>
  MINUTES.map((minute) => Math.round(middle + swing * Math.sin(minute / period)));

const CHANNELS = [
  { key: 'power', label: 'Power', color: 'var(--chart-power)', values: wave(210, 70, 2) },
  { key: 'heartRate', label: 'Heart Rate', color: 'var(--chart-heart-rate)', values: wave(145, 20, 5) },
];

function averageOf(values: Float64Array, { min, max }: ChartRange): number {
  const inside = values.filter((_, index) => MINUTES[index]! >= min && MINUTES[index]! <= max);
  return Math.floor(inside.reduce((sum, value) => sum + value, 0) / inside.length);
}

@Component({
  selector: 'lib-curves-section',
  imports: [ChartComponent, ChartLegendComponent],
  template: `
    <div class="samples">
      <button type="button" class="btn btn-default" (click)="chart.zoomBy(2)">Zoom in</button>
      <button type="button" class="btn btn-default" (click)="chart.zoomBy(0.5)">Zoom out</button>
      <button type="button" class="btn btn-default" (click)="range.set(null)">Reset</button>
      <output>{{ rangeText() }}</output>
    </div>
    <lib-chart
      #chart
      summary="Power and heart rate over 90 minutes"
      [option]="option()"
      [extent]="extent"
      [(range)]="range"
    />
    <lib-chart-legend [entries]="channels" />
  `,
})
export class CurvesSection {
  protected readonly channels = CHANNELS;
  protected readonly extent = { min: 0, max: 90 };
  protected readonly range = signal<ChartRange | null>(null);
  protected readonly rangeText = computed(() => {
    const range = this.range();
    return range ? `${range.min.toFixed(1)} to ${range.max.toFixed(1)}` : 'All';
  });

  protected readonly option = computed((): ChartOption => {
    const range = this.range();
    return {
      dataset: { source: { minute: MINUTES, ...Object.fromEntries(CHANNELS.map(({ key, values }) => [key, values])) } },
      xAxis: {
        type: 'value',
        splitLine: { show: false },
        axisLabel: { formatter: (minute) => `${Math.round(minute)}m` },
      },
      yAxis: CHANNELS.map((_, index) => ({
        type: 'value',
        scale: true,
        show: !index,
        axisLine: { show: false },
        axisLabel: { show: false },
      })),
      tooltip: {
        trigger: 'axis',
        formatter: (points) => {
          const index = [points].flat()[0]!.dataIndex;
          const rows = CHANNELS.map((channel) => ({ ...channel, value: String(channel.values[index]) }));
          return hoverBox(`${MINUTES[index]}m`, rows);
        },
      },
      series: CHANNELS.map(({ key, color, values }, index) => ({
        id: key,
        type: 'line',
        encode: { x: 'minute', y: key },
        yAxisIndex: index,
        showSymbol: false,
        color: opaque(color),
        areaStyle: index ? undefined : { color, opacity: 0.3 },
        markLine: { label: { position: 'insideEndTop' }, data: range ? [{ yAxis: averageOf(values, range) }] : [] },
      })),
    };
  });
}
