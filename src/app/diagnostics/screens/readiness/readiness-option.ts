import type { LineSeriesOption } from 'echarts/charts';
import { formatNumber } from '#core/language/localized-number.pipe';
import type { Day } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import type { ChartOption } from '#library/chart/chart-types';
import { hoverBox } from '#library/chart/hover-box';
import { type DailySeries, seriesWithValueAt } from '../../stress/readiness-series';
import { CHART_GRID, SCORE_LINE, scaleInSteps } from '../chart-page/chart-parts';

const MOST_DAY_LABELS = 15;
const AXES = { stress: 0, readiness: 1, tavrin: 2 };

export const axisOf = ({ shape }: DailySeries): keyof typeof AXES =>
  shape === 'readiness' ? 'readiness' : shape === 'score' ? 'tavrin' : 'stress';

export const valueText = (value: number, { shape }: DailySeries, language: string): string =>
  formatNumber(value, language, shape === 'readiness' ? 1 : 0);

function lookOf({ shape, isContinuation }: DailySeries): LineSeriesOption {
  const type = isContinuation ? [5, 4] : 'solid';
  const area = (opacity: number) => ({ z: 1, areaStyle: { opacity }, lineStyle: { width: 0 } });
  switch (shape) {
    case 'line':
      return { z: 5, lineStyle: { width: 2, type } };
    case 'mean':
      // Some colour-blind people see this line in the same colour as the daily values, which are drawn on top of it.
      return { z: 3, lineStyle: { width: 4, type } };
    case 'load':
      return area(isContinuation ? 0.2 : 0.3);
    case 'area':
      return { ...area(0.5), symbol: 'none' };
    case 'stacked':
      return { ...area(0.85), symbol: 'none', stack: isContinuation ? 'planned' : 'actual' };
    case 'readiness':
      return {
        z: 4,
        showSymbol: true,
        showAllSymbol: true,
        symbol: isContinuation ? 'emptyCircle' : 'circle',
        symbolSize: isContinuation ? 6 : 8,
        lineStyle: { type },
      };
    case 'score':
      // Draw the score on top, so that no curve crosses its numbers.
      return { ...SCORE_LINE, z: 6, showSymbol: true, connectNulls: true };
  }
}

/** Returns the chart's options. `series` must not contain any hidden series. */
export function readinessOption(
  days: Day[],
  series: DailySeries[],
  labelOf: (series: DailySeries) => string,
  language: string,
): ChartOption {
  const isUsed = (axis: keyof typeof AXES) => series.some((one) => axisOf(one) === axis);
  return {
    grid: CHART_GRID,
    xAxis: {
      type: 'category',
      data: days.map((day) => formatDate(day, 'MMM DD', language)),
      axisLabel: { interval: Math.max(0, Math.ceil(days.length / MOST_DAY_LABELS) - 1) },
    },
    yAxis: [
      { type: 'value', show: isUsed('stress'), ...scaleInSteps(50) },
      {
        type: 'value',
        show: isUsed('readiness'),
        position: 'right',
        min: 1,
        max: 10,
        interval: 1,
        axisLabel: { hideOverlap: true },
        splitLine: { show: false },
      },
      { type: 'value', show: false, min: 0, max: 105 },
    ],
    tooltip: {
      trigger: 'axis',
      axisPointer: { z: 2, lineStyle: { color: 'var(--chart-guide)', width: 2, type: [10, 15] } },
      formatter: (points) => {
        const index = [points].flat()[0]!.dataIndex;
        const rows = seriesWithValueAt(series, index).map((one) => ({
          label: labelOf(one),
          color: one.color,
          value: valueText(one.values[index]!, one, language),
        }));
        return hoverBox(formatDate(days[index], 'MMM D', language), rows);
      },
    },
    series: series.map((one) => ({
      id: one.isContinuation ? `${one.key}-planned` : one.key,
      type: 'line',
      yAxisIndex: AXES[axisOf(one)],
      smooth: 0.4,
      smoothMonotone: 'x',
      showSymbol: false,
      color: one.color,
      data: one.values,
      ...lookOf(one),
    })),
  };
}
