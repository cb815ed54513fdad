import type { LineSeriesOption } from 'echarts/charts';
import { TranslateHolder } from '#core/language/translate-holder';
import { opaque } from '#library/chart/chart-look';
import type { ChartOption, ChartRange, LegendEntry } from '#library/chart/chart-types';
import { hoverBox } from '#library/chart/hover-box';
import { withDecimalMark } from '../../reading.component';
import { ActivityChartUtils, CHANNEL_COLORS, type ChartAxisMode, type ChartMetric, isRoadPace } from './channels';
import type { Curves } from './curves';
import { placeLabels } from './label-places';

/** What a chart shows of a file. */
export interface ChartView {
  curves: Curves;
  channels: ChartMetric[];
  mode: ChartAxisMode;
  range: ChartRange | null;
  language: string;
}

export const PLOT_HEIGHT = 230;
export const AXIS_HEIGHT = 26;

const TICKS = 6;
const TICK_STEPS: Record<ChartAxisMode, number[]> = {
  'Over Time': [1, 2, 5, 10, 15, 30, 60, 120, 240].map((minutes) => minutes * 60),
  'Over Distance': [0.01, 0.02, 0.05, 0.1, 0.2, 0.5, 1, 2, 5, 10, 20, 50, 100],
};
const SHORT_NAMES: Partial<Record<ChartMetric, string>> = { 'Heart Rate': 'HR', Elevation: 'Elev' };
/** A canvas strokes a line of one pixel many times faster than a wider one. */
const THIN_LINE = { width: 1 };
/** With more points on show nobody sees the rounding, and it is slow to draw. */
const MOST_ROUNDED_POINTS = 500;

export const legendEntryOf = (channel: ChartMetric): LegendEntry => ({
  key: channel,
  label: TranslateHolder.instant(channel),
  color: CHANNEL_COLORS[channel],
});

/** All channels in one plot, each on a scale of its own. Zoomed in, each has its average, named within `labelRoom` pixels. */
export function singleChartOption(view: ChartView, labelRoom: number): ChartOption {
  const { channels } = view;
  const averageLines = averageLinesOf(view, labelRoom);
  return {
    ...sharedOption(view),
    grid: gridAt(0),
    xAxis: xAxisOf(view),
    yAxis: channels.map((channel, index) => ({ ...yAxisOf(view, channel), show: !index })),
    series: channels.map((channel, index) => ({
      ...seriesOf(view, channel, !index),
      yAxisIndex: index,
      markLine: averageLines.get(channel),
    })),
  };
}

/** A plot for each channel, at the given distances from the top. */
export function stackedChartOption(view: ChartView, tops: number[]): ChartOption {
  const { channels } = view;
  const xAxis = xAxisOf(view);
  return {
    ...sharedOption(view),
    axisPointer: { link: [{ xAxisIndex: 'all' }] },
    grid: tops.map(gridAt),
    xAxis: channels.map((_, gridIndex) => ({ ...xAxis, gridIndex })),
    yAxis: channels.map((channel, gridIndex) => ({ ...yAxisOf(view, channel), gridIndex })),
    series: channels.map((channel, index) => ({
      ...seriesOf(view, channel, true),
      xAxisIndex: index,
      yAxisIndex: index,
    })),
  };
}

const gridAt = (top: number) => ({ top: top + 8, height: PLOT_HEIGHT - 8, outerBoundsMode: 'none' as const });

function sharedOption({ curves, channels, mode, language }: ChartView): ChartOption {
  const positions = curves.positions(mode);
  const boxAt = (index: number) =>
    hoverBox(
      withDecimalMark(ActivityChartUtils.formatTooltipLabel(positions[index]!, mode, curves.units), language),
      channels.flatMap((channel) => {
        const value = curves.values(channel)[index]!;
        const text = withDecimalMark(ActivityChartUtils.formatTooltipValue(channel, value, curves.units), language);
        return Number.isNaN(value) ? [] : { ...legendEntryOf(channel), value: text };
      }),
    );
  return {
    dataset: { source: { x: positions, ...Object.fromEntries(channels.map((name) => [name, curves.values(name)])) } },
    tooltip: { trigger: 'axis', formatter: (points) => boxAt([points].flat()[0]!.dataIndex) },
  };
}

/** Round places over the whole recording, so that they are there wherever a drag leads. */
function ticksOf({ curves, mode, range }: ChartView): number[] {
  const whole = curves.extentOf(mode) ?? { min: 0, max: 0 };
  const { min, max } = range ?? whole;
  const step = TICK_STEPS[mode].find((each) => (max - min) / each <= TICKS) ?? (max - min) / TICKS;
  const isCutByEdge = (tick: number) => Math.min(Math.abs(tick - min), Math.abs(tick - max)) < (max - min) * 0.05;
  const ticks = Array.from({ length: Math.floor(whole.max / step) }, (_, index) => (index + 1) * step);
  return ticks.filter((tick) => !isCutByEdge(tick));
}

function xAxisOf(view: ChartView) {
  const { curves, mode, language } = view;
  return {
    type: 'value' as const,
    splitLine: { show: false },
    axisLine: { onZero: false },
    axisLabel: {
      customValues: ticksOf(view),
      formatter: (position: number) =>
        withDecimalMark(ActivityChartUtils.formatTooltipLabel(position, mode, curves.units), language),
    },
  };
}

function yAxisOf({ curves }: ChartView, channel: ChartMetric) {
  return {
    type: 'value' as const,
    scale: true,
    axisLine: { show: false },
    axisLabel: { show: false },
    ...(isRoadPace(channel, curves.units) && { inverse: true, ...curves.paceLimits() }),
  };
}

function isSparse({ curves, mode, range }: ChartView): boolean {
  const positions = curves.positions(mode);
  const shown = range ? positions.filter((position) => position >= range.min && position <= range.max) : positions;
  return shown.length <= MOST_ROUNDED_POINTS;
}

/** Fills on top of each other turn to mud, so a plot has only one. */
function seriesOf(view: ChartView, channel: ChartMetric, isFilled: boolean): LineSeriesOption {
  const { units } = view.curves;
  const color = CHANNEL_COLORS[channel];
  return {
    id: channel,
    type: 'line',
    encode: { x: 'x', y: channel },
    showSymbol: false,
    color: opaque(color),
    lineStyle: THIN_LINE,
    emphasis: { lineStyle: THIN_LINE },
    ...(units.isSwim ? { step: 'start' } : { smooth: isSparse(view) && 0.3, smoothMonotone: 'x' }),
    areaStyle: isFilled ? { color, opacity: 0.3, origin: isRoadPace(channel, units) ? 'end' : 'start' } : undefined,
  };
}

/** Such as "HR:142 bpm". */
export function averageLabelOf(channel: ChartMetric, average: number, { units }: Pick<Curves, 'units'>): string {
  const unit = ActivityChartUtils.getUnit(channel, units);
  const isWhole = ['Power', 'Cadence', 'Heart Rate'].includes(channel);
  const figure = isWhole ? String(Math.floor(average)) : average.toFixed(2);
  const isPace = ['Pace', 'GAP', 'Splits'].includes(channel);
  const text = isPace ? ActivityChartUtils.getTooltip(channel, average, units) : figure;
  return `${TranslateHolder.instant(SHORT_NAMES[channel] ?? channel)}:${text} ${unit}`.trim();
}

/**
 * Labels that fit side by side sit on their lines. More could cover each other where two lines lie close, so they
 * stand in rows at the top, each on an unseen line.
 */
function averageLinesOf({ curves, channels, mode, range, language }: ChartView, room: number) {
  const averages = channels.flatMap((channel) => {
    const average = range ? curves.calculateAverage(channel, mode, range) : NaN;
    if (Number.isNaN(average)) return [];
    return { channel, average, text: withDecimalMark(averageLabelOf(channel, average, curves), language) };
  });
  const labels = placeLabels(averages, room);
  const isOneRow = labels.every(({ y }) => y === labels[0]!.y);
  return new Map(
    labels.map(({ channel, average, text, right, y }): [ChartMetric, LineSeriesOption['markLine']] => [
      channel,
      {
        precision: 4,
        data: isOneRow
          ? [{ yAxis: average }]
          : [
              { yAxis: average, label: { show: false } },
              [
                { x: 0, y, lineStyle: { width: 0 } },
                { x: '100%', y },
              ],
            ],
        label: {
          formatter: () => text,
          position: 'insideEnd',
          distance: [right, 0],
          padding: [3, 4],
          color: 'var(--on-color)',
          backgroundColor: 'var(--chart-average-ground)',
          borderColor: CHANNEL_COLORS[channel],
          borderWidth: 1,
          borderRadius: 4,
        },
      },
    ]),
  );
}
