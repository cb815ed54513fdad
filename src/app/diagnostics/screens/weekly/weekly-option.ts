import { formatNumber } from '#core/language/localized-number.pipe';
import type { Day } from '#core/time/days';
import type { ChartKey, ChartOption } from '#library/chart/chart-types';
import { hoverBox } from '#library/chart/hover-box';
import type { Amount } from '../../stress/amounts';
import type { StressMeasure } from '../../stress/stress.records';
import { type BarSeries, hoursAndMinutes } from '../../stress/weekly-series';
import { CHART_GRID, SCORE_LINE, scaleInSteps, weekLabelOf } from '../chart-page/chart-parts';

export interface WeeklyChart {
  mondays: Day[];
  measure: StressMeasure;
  bars: (BarSeries & ChartKey)[];
  score: ChartKey & { values: Amount[] };
}

const HALF_HOUR = 1800;

export const amountText = (amount: number, measure: StressMeasure, language: string): string =>
  measure === 'volume' ? hoursAndMinutes(amount, language) : formatNumber(amount, language, 1, 0);

export function weeklyOption(
  { mondays, measure, bars, score }: WeeklyChart,
  language: string,
  isNarrow: boolean,
): ChartOption {
  return {
    grid: CHART_GRID,
    xAxis: {
      type: 'category',
      data: mondays.map((monday) => weekLabelOf(monday, language)),
      axisLabel: {
        interval: 0,
        lineHeight: 15,
        formatter: (label: string) => (isNarrow ? label.replace('- ', '-\n') : label),
      },
    },
    yAxis: [
      {
        type: 'value',
        ...(measure === 'volume' && scaleInSteps(HALF_HOUR)),
        axisLabel: { formatter: (amount: number) => amountText(amount, measure, language) },
      },
      { type: 'value', min: 0, max: 100, splitLine: { show: false } },
    ],
    tooltip: {
      formatter: (points) => {
        const { seriesIndex = 0, value } = [points].flat()[0]!;
        const bar = bars[seriesIndex];
        return hoverBox('', [
          { ...(bar ?? score), value: amountText(Number(value), bar ? measure : 'stress', language) },
        ]);
      },
    },
    series: [
      ...bars.map(({ side, part = '', color, values }) => ({
        id: side + part,
        type: 'bar' as const,
        stack: side,
        barWidth: '25%',
        barGap: '6%',
        color,
        // Planned zones are paler, as they would otherwise have the same colours as actual zones.
        itemStyle: {
          opacity: side === 'Planned' && part.startsWith('Z') ? 0.85 : 1,
          borderRadius: part ? 0 : [4, 4, 0, 0],
        },
        data: values,
      })),
      { ...SCORE_LINE, id: 'tavrin', yAxisIndex: 1, emphasis: { scale: 2 }, data: score.values },
    ],
  };
}
