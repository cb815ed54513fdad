/** The coordinate system in which curves are drawn. The browser scales it, so zooming doesn't redraw the curves. */
export const SHEET = { width: 1_000_000, height: 10_000 };

export interface CurveAxis {
  /** The x values of all points, in ascending order. */
  positions: Float64Array;
  /**
   * The indices of points at which the curve starts again, for example after a pause. No line leads there from the
   * previous point.
   */
  breaks?: ReadonlySet<number>;
}

/**
 * A curve with its own scale. Pass the same object again as long as nothing in it changes, since each new object is
 * drawn again.
 */
export interface Curve {
  key: string;
  color: string;
  /** The curve's value at each of the axis's positions. NaN leaves a gap. */
  values: Float64Array;
  /** The values at the lower and the upper edge. `bottom` may be greater than `top`, as for a pace. */
  bottom: number;
  top: number;
  /** Whether to draw steps instead of a curve. Each value then applies to the section since the previous point. */
  isStepped?: boolean;
  /** Whether the line is thicker than others, unless the curve's area is filled. */
  isStrong?: boolean;
}

/**
 * Returns the curve's slope at a point, given the slopes of the straight lines before and after it. The result is flat
 * enough for the curve not to overshoot the point.
 */
const evened = (before: number, after: number): number =>
  before * after > 0 ? (2 * before * after) / (before + after) : 0;

/** Returns the SVG paths of the line, and of the area between the line and the lower edge. */
export function curvePath({ positions, breaks }: CurveAxis, { values, bottom, top, isStepped }: Curve) {
  const start = positions[0]!;
  const length = positions.at(-1)! - start;
  const x = positions.map((position) => Math.round(((position - start) / length) * SHEET.width));
  const y = values.map((value) => Math.round(((top - value) / (top - bottom)) * SHEET.height));
  const slopeTo = (index: number) =>
    breaks?.has(index) ? NaN : (y[index]! - y[index - 1]!) / Math.max(1, x[index]! - x[index - 1]!);

  const pieces: { path: string; from: number }[] = [];
  let slope = 0;
  y.forEach((height, index) => {
    const before = y[index - 1] ?? NaN;
    const across = x[index]!;
    if (Number.isNaN(height)) return;
    if (Number.isNaN(before) || breaks?.has(index)) {
      pieces.push({ path: `M${across} ${height}`, from: across });
      slope = 0;
    } else if (isStepped) {
      pieces.at(-1)!.path += `V${height}H${across}`;
    } else {
      const third = (across - x[index - 1]!) / 3;
      const next = evened(slopeTo(index), slopeTo(index + 1));
      const points = [
        across - 2 * third,
        before + slope * third,
        across - third,
        height - next * third,
        across,
        height,
      ];
      pieces.at(-1)!.path += `C${points.map(Math.round).join(' ')}`;
      slope = next;
    }
  });
  return {
    line: pieces.map(({ path }) => path).join(''),
    area: pieces.map(({ path, from }) => `${path}V${SHEET.height}H${from}Z`).join(''),
  };
}
