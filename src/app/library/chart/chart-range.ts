import type { ChartRange } from './chart-types';

/** The narrowest range that can be shown, as a fraction of the whole. */
const NARROWEST = 1 / 200;
/**
 * The smallest distance to assume between two fingers, as a fraction of the chart's width. With one finger above the
 * other, the slightest movement would otherwise zoom without limit.
 */
const CLOSEST_FINGERS = 0.1;

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max);

/** Fits a range into `whole`, and widens it if it is too narrow. Returns null if it covers all of `whole`. */
export function rangeWithin(whole: ChartRange, { min, max }: ChartRange): ChartRange | null {
  const all = whole.max - whole.min;
  const width = clamp(max - min, all * NARROWEST, all);
  const start = clamp((min + max - width) / 2, whole.min, whole.max - width);
  return width > all * 0.99999 ? null : { min: start, max: start + width };
}

/** Zooms a range: a factor of 2 shows half as much. The value `around`, by default the middle, stays in its place. */
export function zoomed(whole: ChartRange, range: ChartRange | null, factor: number, around?: number) {
  const { min, max } = range ?? whole;
  const fixed = around ?? (min + max) / 2;
  return rangeWithin(whole, { min: fixed - (fixed - min) / factor, max: fixed + (max - fixed) / factor });
}

function gripOf(fingers: number[]) {
  const [left, right] = [Math.min(...fingers), Math.max(...fingers)];
  return { middle: (left + right) / 2, reach: Math.max(right - left, CLOSEST_FINGERS) };
}

/**
 * Moves and zooms a range so that the same values stay under the fingers. `before` and `after` are the fingers'
 * positions, as fractions of the chart's width.
 */
export function dragged(whole: ChartRange, range: ChartRange | null, before: number[], after: number[]) {
  const { min, max } = range ?? whole;
  const [from, to] = [gripOf(before), gripOf(after)];
  const width = ((max - min) * from.reach) / to.reach;
  const start = min + from.middle * (max - min) - to.middle * width;
  return rangeWithin(whole, { min: start, max: start + width });
}
