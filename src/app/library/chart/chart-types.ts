import type { BarSeriesOption, LineSeriesOption } from 'echarts/charts';
import type { GridComponentOption, TooltipComponentOption } from 'echarts/components';
import type { ComposeOption } from 'echarts/core';

/** The `option` object of an ECharts chart. A colour may be a token of the design kit, such as `var(--chart-power)`. */
export type ChartOption = ComposeOption<
  BarSeriesOption | GridComponentOption | LineSeriesOption | TooltipComponentOption
>;

/** A range of the x axis, in the axis's own values. */
export interface ChartRange {
  min: number;
  max: number;
}

/** A series as it appears in the legend and the hover box. */
export interface ChartKey {
  /** The name of the series, already translated. */
  label: string;
  color: string;
  /** The symbol beside the label. By default a square, as for an area or a bar. */
  shape?: 'line' | 'strong-line' | 'point';
}

export interface LegendEntry extends ChartKey {
  key: string;
  isHidden?: boolean;
}

export interface ChartPoint {
  /** The `id` of the series to which the point belongs. */
  key: string;
  index: number;
  value: unknown;
}
