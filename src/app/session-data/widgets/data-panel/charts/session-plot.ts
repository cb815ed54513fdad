import { withDecimalMark } from '#core/language/decimal-mark.pipe';
import { TranslateHolder } from '#core/language/translate-holder';
import type { ChartRange, LegendEntry } from '#library/chart/chart-types';
import type { CurveLevel, CurveTick } from '#library/chart/curves.component';
import { hoverBox } from '#library/chart/hover-box';
import { ActivityChartUtils, CHANNEL_COLORS, type ChartAxisMode, type ChartMetric } from './channels';
import type { Curves } from './curves';
import { placeLabels } from './label-places';

/** What a chart shows of a file: which channels, and whether over time or over distance. */
export interface ChartView {
  curves: Curves;
  channels: ChartMetric[];
  mode: ChartAxisMode;
  language: string;
}

const TICKS = 6;
const TICK_STEPS: Record<ChartAxisMode, number[]> = {
  'Over Time': [1, 2, 5, 10, 15, 30, 60, 120, 240].map((minutes) => minutes * 60),
  'Over Distance': [0.01, 0.02, 0.05, 0.1, 0.2, 0.5, 1, 2, 5, 10, 20, 50, 100],
};
const SHORT_NAMES: Partial<Record<ChartMetric, string>> = { 'Heart Rate': 'HR', Elevation: 'Elev' };

export const legendEntryOf = (channel: ChartMetric): LegendEntry => ({
  key: channel,
  label: TranslateHolder.instant(channel),
  color: CHANNEL_COLORS[channel],
});

export const positionLabelOf = ({ curves, mode, language }: ChartView, position: number): string =>
  withDecimalMark(ActivityChartUtils.formatTooltipLabel(position, mode, curves.units), language);

export function hoverBoxOf(view: ChartView, index: number): HTMLElement {
  const { curves, channels, mode, language } = view;
  const rows = channels.flatMap((channel) => {
    const value = curves.values(channel)[index]!;
    const text = withDecimalMark(ActivityChartUtils.formatTooltipValue(channel, value, curves.units), language);
    return Number.isNaN(value) ? [] : { ...legendEntryOf(channel), value: text };
  });
  return hoverBox(positionLabelOf(view, curves.positions(mode)[index]!), rows);
}

/** Returns the x axis' ticks at round positions, but none so close to the edge that its label would be cut off. */
export function ticksOf(view: ChartView, { min, max }: ChartRange): CurveTick[] {
  const step = TICK_STEPS[view.mode].find((each) => (max - min) / each <= TICKS) ?? (max - min) / TICKS;
  const margin = (max - min) * 0.05;
  const first = Math.ceil((min + margin) / step);
  const count = Math.max(0, Math.floor((max - margin) / step) - first + 1);
  return Array.from({ length: count }, (_, index) => {
    const position = (first + index) * step;
    return { position, label: positionLabelOf(view, position) };
  });
}

/** Returns a label such as "HR:142 bpm". */
export function averageLabelOf(channel: ChartMetric, average: number, { units }: Pick<Curves, 'units'>): string {
  const unit = ActivityChartUtils.getUnit(channel, units);
  const isWhole = ['Power', 'Cadence', 'Heart Rate'].includes(channel);
  const figure = isWhole ? String(Math.floor(average)) : average.toFixed(2);
  const isPace = ['Pace', 'GAP', 'Splits'].includes(channel);
  const text = isPace ? ActivityChartUtils.getTooltip(channel, average, units) : figure;
  return `${TranslateHolder.instant(SHORT_NAMES[channel] ?? channel)}:${text} ${unit}`.trim();
}

/**
 * Returns each curve's average in a range, with a label. If all labels fit side by side within `room` pixels, each is
 * drawn on the line of its average. Otherwise, they are in rows at the top, as they could cover each other where lines
 * are close.
 */
export function averagesOf({ curves, channels, mode, language }: ChartView, range: ChartRange, room: number) {
  const averages = channels.flatMap((channel) => {
    const value = curves.calculateAverage(channel, mode, range);
    const text = withDecimalMark(averageLabelOf(channel, value, curves), language);
    // The average of a pace is infinite if no distance was covered.
    return Number.isFinite(value) ? { key: channel, value, text } : [];
  });
  const labels = placeLabels(averages, room);
  const isOneRow = labels.every(({ top }) => top === labels[0]!.top);
  return labels.map((label): CurveLevel => ({ ...label, top: isOneRow ? undefined : label.top }));
}
