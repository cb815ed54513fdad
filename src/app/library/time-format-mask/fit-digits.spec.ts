import { expect, it } from 'vitest';
import { fitDigits } from './fit-digits';

it.each([
  ['5', '00:00', '00:05'],
  ['12:345', '00:00', '23:45'],
  ['00:12:3', '00:00:00', '00:01:23'],
  [' 00:52:10 ', '00:00:00', '00:52:10'],
  ['1234', '000:00', '12:34'],
  ['5', '000:00', '0:05'],
  ['10000', '000:00', '100:00'],
  ['12a', '00:00', null],
  ['', '00:00', null],
])('fits "%s" into %s as %s', (text, pattern, fitted) => {
  expect(fitDigits(text, pattern)).toBe(fitted);
});
