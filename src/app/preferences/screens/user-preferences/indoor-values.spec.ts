import { expect, it } from 'vitest';
import { isWithin, toMetric, toStandard, withPlainElevation } from './indoor-values';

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
  ['5,280', '5280'],
  ['1,250.5', '1250.5'],
  ['72,5', '72,5'],
  ['0,125', '0,125'],
])('takes the elevation "%s" as %s, but no comma out of the other values', (elevation, plain) => {
  const typed = { temperature: '21,125', humidity: '45,125', elevation };
  expect(withPlainElevation(typed)).toEqual({ ...typed, elevation: plain });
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
