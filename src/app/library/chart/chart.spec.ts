import { withTokens } from './chart-look';
import { rangeWithin, zoomed } from './chart-range';
import { curvePath } from './curve-path';

it.each([
  ['var(--c)', 'rgb(59 185 51 / 0.5)', 'rgba(59,185,51,0.5)'],
  ['var(--c)', '#3bb93380', '#3bb93380'],
  ['Lap var(--c)', '#fff', 'Lap var(--c)'],
])('paints %s with the token %s as %s', (color, token, painted) =>
  expect(withTokens({ series: [{ color }] }, () => token)).toEqual({ series: [{ color: painted }] }),
);

const WHOLE = { min: 100, max: 500 };

it.each([
  [null, 2, undefined, { min: 200, max: 400 }],
  [null, 2, 100, { min: 100, max: 300 }],
  [{ min: 400, max: 500 }, 0.5, undefined, { min: 300, max: 500 }],
  [{ min: 200, max: 450 }, 0.5, undefined, null],
  [{ min: 100, max: 102 }, 2, undefined, { min: 100, max: 102 }],
])('zooms %j of 100 to 500 by %d around %s', (range, factor, around, expected) =>
  expect(zoomed(WHOLE, range, factor, around)).toEqual(expected),
);

it('keeps a stretch that is dragged past the edge as long as it is', () =>
  expect(rangeWithin(WHOLE, { min: 450, max: 550 })).toEqual({ min: 400, max: 500 }));

it('draws no line over a missing value or a pause, and never beyond the points', () => {
  const positions = Float64Array.of(0, 1, 2, 3, 4, 5, 5, 6);
  const values = Float64Array.of(0, 10, NaN, 10, 5, 5, 10, 0);
  const curve = { key: 'power', color: 'red', values, bottom: 0, top: 10 };
  const { line, area } = curvePath({ positions, breaks: new Set([4]) }, curve);
  const pieces = line.split(/(?=M)/);
  expect(pieces.map((piece) => piece.match(/^M\d+|\d+ \d+$/g)!.join(' to '))).toEqual([
    'M0 to 166667 0',
    'M500000',
    'M666667 to 1000000 10000',
  ]);
  expect(area.match(/V10000H\d+Z/g)).toEqual(['V10000H0Z', 'V10000H500000Z', 'V10000H666667Z']);
  const heights = [...line.matchAll(/\d+ (-?\d+)/g)].map(([, height]) => Number(height));
  expect([Math.min(...heights), Math.max(...heights)]).toEqual([0, 10_000]);

  expect(curvePath({ positions }, { ...curve, isStepped: true }).line).toMatch(
    /^M0 10000V0H166667M500000 0V5000H666667V/,
  );
});
