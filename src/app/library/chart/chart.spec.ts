import { opaque, withTokens } from './chart-look';
import { ChartZoom } from './chart-zoom';

it.each([
  ['var(--c)', 'rgb(59 185 51 / 0.5)', 'rgba(59,185,51,0.5)'],
  [opaque('var(--c)'), 'rgb(59 185 51 / .5)', 'rgba(59,185,51,1)'],
  [opaque('var(--c)'), '#3bb93380', '#3bb933'],
  [opaque('var(--c)'), '#3bb933', '#3bb933'],
  ['Lap var(--c)', '#fff', 'Lap var(--c)'],
])('paints %s with the token %s as %s', (color, token, painted) =>
  expect(withTokens({ series: [{ color }] }, () => token)).toEqual({ series: [{ color: painted }] }),
);

it.each([
  [null, 2, { min: 200, max: 400 }],
  [{ min: 400, max: 500 }, 0.5, { min: 300, max: 500 }],
  [{ min: 200, max: 450 }, 0.5, null],
  [{ min: 100, max: 102 }, 2, { min: 100, max: 102 }],
])('zooms %j of 100 to 500 by %d', (range, factor, zoomed) =>
  expect(new ChartZoom({ min: 100, max: 500 }).scaled(range, factor)).toEqual(zoomed),
);
