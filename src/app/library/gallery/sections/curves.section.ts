/*
 * Draws two generated curves over 90 minutes, with zooming, dragging and averages for the chosen
 * stretch. The `range` signal is bound both ways to the chart, Reset sets it to null, and the text
 * and the average levels are computed from it. Times and values are parallel arrays, so one index
 * addresses the same moment in each.
 */
import { Component, computed, signal } from '@angular/core';
import { ChartLegendComponent } from '../../chart/chart-legend.component';
import type { ChartRange } from '../../chart/chart-types';
import { shapesOf } from '../../chart/curve-shapes';
import { CurvesComponent } from '../../chart/curves.component';
import { hoverBox } from '../../chart/hover-box';

/**
 * Ten points a minute, both ends included: index 0 is minute 0, index 605 is minute 60.5 and index
 * 900 is minute 90.
 */
const MINUTES = Float64Array.from({ length: 901 }, (_, index) => index / 10);
/** The indices between which the recording pauses for ten minutes. */
const PAUSE = { from: 600, to: 700 };

function wave(middle: number, swing: number, period: number) {
  const values = MINUTES.map((minute) => Math.round(middle + swing * Math.sin(minute / period)));
  // `fill` leaves out its end index, so the gap covers indices 600 to 699, minutes 60.0 to 69.9.
  // The bounds leave a tenth of the swing free on either side: a middle of 210 and a swing of 70
  // give 133 and 287.
  return { values: values.fill(NaN, PAUSE.from, PAUSE.to), bottom: middle - 1.1 * swing, top: middle + 1.1 * swing };
}

const CHANNELS = [
  { key: 'power', label: 'Power', color: 'var(--chart-power)', ...wave(210, 70, 2) },
  { key: 'heartRate', label: 'Heart Rate', color: 'var(--chart-heart-rate)', isStrong: true, ...wave(145, 20, 5) },
];

function averageOf(values: Float64Array, { min, max }: ChartRange): number {
  // The test on `value` drops NaN, and with it zero. A single NaN from the pause would otherwise
  // turn the whole sum into NaN. Both ends of the range count.
  const inside = values.filter((value, index) => value && MINUTES[index]! >= min && MINUTES[index]! <= max);
  return Math.floor(inside.reduce((sum, value) => sum + value, 0) / inside.length);
}

@Component({
  selector: 'lib-curves-section',
  imports: [ChartLegendComponent, CurvesComponent],
  template: `
    <div class="samples">
      <button type="button" class="btn btn-default" (click)="chart.zoomBy(2)">Zoom in</button>
      <button type="button" class="btn btn-default" (click)="chart.zoomBy(0.5)">Zoom out</button>
      <button type="button" class="btn btn-default" (click)="range.set(null)">Reset</button>
      <button type="button" class="btn btn-default" [attr.aria-pressed]="moves()" (click)="moves.set(!moves())">
        Drag to move
      </button>
      <output>{{ rangeText() }}</output>
    </div>
    <lib-curves
      #chart
      summary="Power and heart rate over 90 minutes"
      [axis]="axis"
      [curves]="channels"
      [ticks]="ticks"
      [levels]="levels()"
      [boxAt]="boxAt"
      [dragMoves]="moves()"
      [(range)]="range"
    />
    <lib-chart-legend [entries]="legend" />
  `,
})
export class CurvesSection {
  protected readonly channels = CHANNELS;
  /**
   * Relies on `shapesOf` returning its shapes in the order of the channels.
   */
  protected readonly legend = shapesOf(CHANNELS).map((shape, index) => ({ ...CHANNELS[index]!, shape }));
  protected readonly axis = { positions: MINUTES };
  protected readonly ticks = [15, 30, 45, 60, 75].map((position) => ({ position, label: `${position}m` }));
  protected readonly moves = signal(false);
  protected readonly range = signal<ChartRange | null>(null);
  protected readonly rangeText = computed(() => {
    const range = this.range();
    return range ? `${range.min.toFixed(1)} to ${range.max.toFixed(1)}` : 'All';
  });
  protected readonly levels = computed(() => {
    const range = this.range();
    // Null means the whole recording is shown, and then no averages are drawn.
    if (!range) return [];
    return CHANNELS.map(({ key, values }, index) => {
      const value = averageOf(values, range);
      // Gives each text its own offset, 5 for power and 45 for heart rate, so they don't share one
      // place.
      return { key, value, text: String(value), right: 5 + 40 * index };
    });
  });

  protected readonly boxAt = (index: number) => {
    const rows = CHANNELS.map((channel) => ({ ...channel, value: String(channel.values[index]) }));
    return hoverBox(`${MINUTES[index]}m`, rows);
  };
}
