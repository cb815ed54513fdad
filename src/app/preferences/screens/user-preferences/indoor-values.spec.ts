import { expect, it } from 'vitest';
import { isWithin, toMetric, toStandard } from './indoor-values';

const stored = { temperature: '120', humidity: '45', elevation: '7000' };

it('converts there and back without drifting out of range', () => {
  expect(toMetric(stored)).toEqual({ temperature: '48.89', humidity: '45', elevation: '2134' });
  expect(toStandard(toMetric(stored), stored)).toEqual(stored);
});

it('converts what was typed, and leaves alone what is no number', () => {
  expect(toStandard({ temperature: '20', humidity: '50', elevation: '' }, stored)).toEqual({
    temperature: '68',
    humidity: '50',
    elevation: '',
  });
});

it.each([
  ['0', true],
  ['-18', true],
  ['49', true],
  ['21,5', true],
  ['49.1', false],
  [' ', false],
  ['abc', false],
])('"%s" within -18 to 49: %s', (typed, isValid) => {
  expect(isWithin(typed, [-18, 49])).toBe(isValid);
});
