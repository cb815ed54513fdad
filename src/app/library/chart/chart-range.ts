import type { ChartRange } from './chart-types';

/** The narrowest stretch that can be shown, as a part of the whole. */
const NARROWEST = 1 / 200;
/** Fingers above each other count as this far apart, or the slightest move would zoom without end. */
const CLOSEST_FINGERS = 0.1;

const clamp = (value: number, min: number, max: number) => Math.min(Math.max(value, min), max);

/** As much of a stretch as lies within the whole, kept from becoming too narrow. All of it is null. */
export function rangeWithin(whole: ChartRange, { min, max }: ChartRange): ChartRange | null {
  const all = whole.max - whole.min;
  const width = clamp(max - min, all * NARROWEST, all);
  const start = clamp((min + max - width) / 2, whole.min, whole.max - width);
  return width > all * 0.99999 ? null : { min: start, max: start + width };
}

/** A factor of 2 shows half as much. The given value stays in its place, or the middle does. */
export function zoomed(whole: ChartRange, range: ChartRange | null, factor: number, around?: number) {
  const { min, max } = range ?? whole;
  const fixed = around ?? (min + max) / 2;
  return rangeWithin(whole, { min: fixed - (fixed - min) / factor, max: fixed + (max - fixed) / factor });
}

function gripOf(fingers: number[]) {
  const [left, right] = [Math.min(...fingers), Math.max(...fingers)];
  return { middle: (left + right) / 2, reach: Math.max(right - left, CLOSEST_FINGERS) };
}

/** What one or more fingers hold stays under them as they move. Their places are parts of the chart's width. */
export function dragged(whole: ChartRange, range: ChartRange | null, before: number[], after: number[]) {
  const { min, max } = range ?? whole;
  const [from, to] = [gripOf(before), gripOf(after)];
  const width = ((max - min) * from.reach) / to.reach;
  const start = min + from.middle * (max - min) - to.middle * width;
  return rangeWithin(whole, { min: start, max: start + width });
}
