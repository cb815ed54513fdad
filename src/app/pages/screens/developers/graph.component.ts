import { Component, type OnInit } from '@angular/core';
import { ChartLegendComponent } from '#library/chart/chart-legend.component';
import type { ChartOption, LegendEntry } from '#library/chart/chart-types';
import { ChartComponent } from '#library/chart/chart.component';
import { hoverBox } from '#library/chart/hover-box';
import { SampleFitMessageDump } from './sample-fit-message-dump';
import { SampleSwimWorkout, type WorkoutRecord } from './sample-swim-workout';

const COLOR_SCHEME = ['#9e93ef', '#a5b4f5', '#eea5f4', '#88c1ba', '#b6f7c1'];

/**
 * Returns the chart data of the first workout's laps: in `single` the average speed of each lap, in `multi` all speeds
 * of each lap that has track points.
 */
export function createGraph([workout]: WorkoutRecord[]) {
  const laps = (workout?.laps ?? []).map((lap, index) => ({ ...lap, name: `Lap ${index + 1}` }));
  const single = laps.map(({ name, avgSpeed }) => ({ name, value: avgSpeed }));
  const multi = laps
    .map(({ name, tracks: [track] }) => ({
      name,
      series: (track?.trackPoints ?? []).map((point) => ({
        name: new Date(point.dateTime),
        value: Number(point.speed),
      })),
    }))
    .filter(({ series }) => series.length);
  return { single, multi };
}

/** A chart of the sample swim, for developers. It logs its data and every click to the console. */
@Component({
  selector: 'app-graph',
  imports: [ChartComponent, ChartLegendComponent],
  host: { lang: 'en' },
  template: `
    <div class="card" tabindex="0" role="group" aria-label="Sample swim">
      <div class="view-box">
        <lib-chart summary="Speed over time, for each lap" [option]="option" (pointClick)="onSelect($event)" />
        <div>
          <b class="small">Legend</b>
          <lib-chart-legend clickable [entries]="legend" (entryClick)="onSelect($event)" />
        </div>
      </div>
    </div>
  `,
  styles: `
    .card {
      margin-top: var(--s4);
      overflow-x: auto;
    }
    .view-box {
      --height: 200px;
      display: grid;
      grid-template-columns: 1fr 90px;
      gap: var(--s3);
      width: 700px;
      text-align: center;
    }
  `,
})
export class GraphComponent implements OnInit {
  private readonly graph = createGraph(SampleSwimWorkout);

  protected readonly legend = this.graph.multi.map(({ name }, index): LegendEntry => ({
    key: name,
    label: name,
    color: COLOR_SCHEME[index % COLOR_SCHEME.length]!,
  }));
  protected readonly option: ChartOption = {
    color: COLOR_SCHEME,
    grid: { top: 12, right: 8, bottom: 44, left: 60 },
    xAxis: { type: 'time', name: 'Time', nameLocation: 'middle', nameGap: 28, splitLine: { show: false } },
    yAxis: { type: 'value', name: 'Speed (m/s)', nameLocation: 'middle', nameGap: 44, min: 'dataMin', max: 'dataMax' },
    tooltip: {
      trigger: 'axis',
      formatter: (hovered) => {
        const points = [hovered].flat().map(({ seriesIndex = 0, dataIndex }) => ({
          ...this.legend[seriesIndex]!,
          ...this.graph.multi[seriesIndex]!.series[dataIndex]!,
        }));
        const rows = points.map((point) => ({ ...point, value: String(point.value) }));
        return hoverBox(points[0]!.name.toLocaleTimeString('en'), rows);
      },
    },
    series: this.graph.multi.map(({ name, series }) => ({
      id: name,
      type: 'line',
      symbolSize: 4,
      areaStyle: { origin: 'start' },
      data: series.map((point) => [point.name.getTime(), point.value]),
    })),
  };

  constructor() {
    console.log(this.graph.single, this.graph.multi);
  }

  ngOnInit(): void {
    console.log(SampleFitMessageDump);
    console.log(SampleSwimWorkout);
  }

  protected onSelect(event: unknown): void {
    console.log(event);
  }
}
