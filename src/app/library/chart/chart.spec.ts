import { TestBed } from '@angular/core/testing';
import { withTokens } from './chart-look';
import { dragged, rangeWithin, zoomed } from './chart-range';
import { curvePath } from './curve-path';
import { shapesOf } from './curve-shapes';
import { CurvesComponent } from './curves.component';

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

it.each([
  ['one finger', [0.5], [0.25], [225, 325]],
  ['two fingers', [0.4, 0.6], [0.3, 0.7], [225, 275]],
  ['fingers that end above each other', [0.45, 0.55], [0.5, 0.5], [200, 300]],
  ['fingers that begin above each other', [0.5, 0.5], [0.4, 0.6], [225, 275]],
])('keeps what %s hold', (_, before, after, expected) => {
  const { min, max } = dragged(WHOLE, { min: 200, max: 300 }, before, after)!;
  expect([min, max].map(Math.round)).toEqual(expected);
});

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

it('fills the first curve that has values, and draws the others as lines', () => {
  const curve = (value: number, isStrong?: boolean) => {
    return { key: '', color: 'red', values: Float64Array.of(NaN, value), bottom: 0, top: 10, isStrong };
  };
  expect(shapesOf([curve(NaN), curve(5, true), curve(5, true), curve(5)])).toEqual([
    'line',
    undefined,
    'strong-line',
    'line',
  ]);
});

it('names an average beyond the edge, and draws no line across the page below', async () => {
  const chart = TestBed.createComponent(CurvesComponent);
  const curve = { key: 'pace', color: 'red', values: Float64Array.of(4, 90), bottom: 20, top: 3 };
  const levels = [5, 85].map((value) => ({ key: 'pace', value, text: `${value}:00`, right: 5 }));
  const inputs = {
    axis: { positions: Float64Array.of(0, 1) },
    curves: [curve],
    levels,
    summary: 'Pace',
    boxAt: () => null,
  };
  for (const [name, value] of Object.entries(inputs)) chart.componentRef.setInput(name, value);
  await chart.whenStable();
  const host = chart.nativeElement as HTMLElement;
  expect(host.querySelectorAll('.level-label')).toHaveLength(2);
  expect(host.querySelectorAll('.level')).toHaveLength(1);
});
