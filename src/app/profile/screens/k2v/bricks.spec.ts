import { expect, it } from 'vitest';
import { bricksOf } from './bricks';

it.each([
  [10, -4, '......#### ..........'],
  [10, 12, '.......... ##########'],
  [3, 2.5, '... ###'],
  [3, '-0.5', '..# ...'],
  [3, 0, '... ...'],
  [3, undefined, '... ...'],
])('fills %d bricks a side for a score of %s', (count, score, expected) => {
  const { bike, run } = bricksOf(count, score);
  expect([bike, run].map((side) => side.map((isFilled) => (isFilled ? '#' : '.')).join('')).join(' ')).toBe(expected);
});
