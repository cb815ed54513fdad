import type { ChartKey } from './chart-types';
import type { Curve } from './curve-path';

/**
 * Returns the shape of each curve, for the chart and its legend. Only the first curve that has values is an area, as
 * several fills on top of each other would look muddy.
 */
export function shapesOf(curves: Curve[]): ChartKey['shape'][] {
  const area = curves.findIndex(({ values }) => values.some((value) => !Number.isNaN(value)));
  return curves.map(({ isStrong }, index) => (index === area ? undefined : isStrong ? 'strong-line' : 'line'));
}
