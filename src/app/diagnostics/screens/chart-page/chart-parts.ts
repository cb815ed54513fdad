import type { LineSeriesOption } from 'echarts/charts';
import { type MonoTypeOperatorFunction, tap } from 'rxjs';
import type { IconName } from '#core/icons/icon-names';
import { addDays, type Day } from '#core/time/days';
import { formatDate } from '#core/time/format-date';
import type { SportOrComposite } from '../../stress/stress.records';

export const DISCIPLINE_ICONS: Record<SportOrComposite, IconName> = {
  swim: 'swimming',
  bike: 'bike',
  run: 'run',
  composite: 'stack-2',
};

/** The line of the weekly Tavrin score, with its value in a small box above each point. */
export const SCORE_LINE: LineSeriesOption = {
  type: 'line',
  smooth: 0.4,
  smoothMonotone: 'x',
  color: 'var(--chart-score)',
  lineStyle: { color: 'var(--chart-score-line)', width: 2 },
  showAllSymbol: true,
  label: {
    show: true,
    position: 'top',
    distance: 4,
    padding: [2, 4],
    lineHeight: 16,
    fontSize: 14,
    fontWeight: 'bold',
    color: 'var(--text)',
    backgroundColor: 'var(--surface)',
    borderColor: 'var(--chart-score-frame)',
    borderWidth: 1,
    borderRadius: 4,
  },
  labelLayout: { hideOverlap: true },
};

/** Leaves room above the chart for the value label of a point at 100, the highest score. */
export const CHART_GRID = { top: 28 };

export const weekLabelOf = (monday: Day, language: string): string =>
  [monday, addDays(monday, 6)].map((day) => formatDate(day, 'MMM D', language)).join(' - ');

/** Returns a scale from zero to the first multiple of `interval` that no value exceeds. */
export function scaleInSteps(interval: number) {
  return { min: 0, max: ({ max }: { max: number }) => (Math.ceil(max / interval) || 1) * interval, interval };
}

/** Logs a failure to the console. The member only sees that the data are missing. */
export const logFailure = <Value>(): MonoTypeOperatorFunction<Value> => tap({ error: console.error });
