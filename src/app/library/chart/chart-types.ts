import type { BarSeriesOption, LineSeriesOption } from 'echarts/charts';
import type { GridComponentOption, TooltipComponentOption } from 'echarts/components';
import type { ComposeOption } from 'echarts/core';

/** An option of ECharts. A colour may be a token of the kit: `var(--chart-power)`. */
export type ChartOption = ComposeOption<
  BarSeriesOption | GridComponentOption | LineSeriesOption | TooltipComponentOption
>;

/** A stretch of the x axis, in its own values. */
export interface ChartRange {
  min: number;
  max: number;
}

/** A series as the legend and the hover box name it. */
export interface ChartKey {
  /** Already translated. */
  label: string;
  color: string;
  /** Without one, the square of an area or a bar. */
  shape?: 'line' | 'point';
}

export interface LegendEntry extends ChartKey {
  key: string;
  isHidden?: boolean;
}

export interface ChartPoint {
  /** The series' `id`. */
  key: string;
  index: number;
  value: unknown;
}
