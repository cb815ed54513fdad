/** The sheet on which curves are drawn. The browser stretches it, so that a zoom draws none anew. */
export const SHEET = { width: 1_000_000, height: 10_000 };

export interface CurveAxis {
  /** Of all points, in ascending order. */
  positions: Float64Array;
  /** The points that no line leads to, as after a pause. */
  breaks?: ReadonlySet<number>;
}

/** A curve on a scale of its own. Keep the object for as long as nothing in it changes: a new one is drawn anew. */
export interface Curve {
  key: string;
  color: string;
  /** One for each position. Not-a-number is a gap. */
  values: Float64Array;
  /** The values at the lower and the upper edge. The lower one may be greater. */
  bottom: number;
  top: number;
  /** Each value holds since the point before. */
  isStepped?: boolean;
}

/** Between two slopes, and never so steep that the curve would overshoot a point. */
const evened = (before: number, after: number): number =>
  before * after > 0 ? (2 * before * after) / (before + after) : 0;

/** The paths of the line, and of the area between it and the lower edge. */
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
