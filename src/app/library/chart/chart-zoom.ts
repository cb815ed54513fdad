import type { ChartOption, ChartRange } from './chart-types';

/** A range as ECharts counts it: in percent of the whole. */
interface Shares {
  start: number;
  end: number;
}

const NARROWEST_PERCENT = 0.5;

/** Zooming along an x axis that runs over `extent`. A range of null is all of it. */
export class ChartZoom {
  constructor(private readonly extent: ChartRange) {}

  sharesOf(range: ChartRange | null): Shares {
    const { min, max } = this.extent;
    const share = (value: number) => ((value - min) * 100) / (max - min);
    return range && max > min ? { start: share(range.min), end: share(range.max) } : { start: 0, end: 100 };
  }

  rangeOf({ start, end }: Shares): ChartRange | null {
    const { min, max } = this.extent;
    const value = (share: number) => min + ((max - min) * share) / 100;
    return end - start > 99.999 ? null : { min: value(start), max: value(end) };
  }

  /** Around the middle, as far as the ends allow. */
  scaled(range: ChartRange | null, factor: number): ChartRange | null {
    const { start, end } = this.sharesOf(range);
    const width = Math.min(Math.max((end - start) / factor, NARROWEST_PERCENT), 100);
    const from = Math.min(Math.max((start + end - width) / 2, 0), 100 - width);
    return this.rangeOf({ start: from, end: from + width });
  }

  addTo(option: ChartOption, range: ChartRange | null): ChartOption {
    const axes = [option.xAxis ?? {}].flat();
    return {
      ...option,
      xAxis: axes.map((axis) => ({ ...axis, ...this.extent })),
      dataZoom: {
        type: 'inside',
        xAxisIndex: axes.map((_, index) => index),
        minSpan: NARROWEST_PERCENT,
        // The curves run on to the edges, and the y axes hold still.
        filterMode: 'none',
        // A swipe up or down belongs to the page.
        preventDefaultMouseMove: false,
        ...this.sharesOf(range),
      },
    };
  }
}
