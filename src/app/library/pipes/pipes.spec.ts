import { KorvidTimePipe } from './korvid-time.pipe';
import { ReplacePipe } from './replace.pipe';
import { TimeFormatPipe } from './time-format.pipe';

it.each([
  [3725, 'hh:mm:ss', '1:02:05'],
  [125, 'hh:mm:ss', '0:2:05'],
  ['125', 'mm:ss', '2:05'],
  [5400, 'hh:mm', '1:30'],
  [3725, 'mm:ss', '62:05'],
  [90_000, 'hh:mm', '25:00'],
  [59.6, 'mm:ss', '1:00'],
  [null, 'mm:ss', '0:00'],
  ['1:05:30', 'mm:ss', '65:30'],
  ['1:05:30', 'ss', '3930'],
  ['45:00', 'hh:mm', '0:45'],
  ['23:59:59', 'hh:mm:ss', '23:59:59'],
  ['24:00:00', 'mm:ss', '24:00:00'],
  ['12:75', 'mm:ss', '12:75'],
  ['--', 'mm:ss', '--'],
])('korvidTime of %s as %s is %s', (value, format, text) => {
  expect(new KorvidTimePipe().transform(value, format)).toBe(text);
});

it('korvidTime without a format only drops a leading zero', () => {
  const values = ['05:30', '01:05:30', 125, null];
  expect(values.map((value) => new KorvidTimePipe().transform(value))).toEqual(['5:30', '1:05:30', 125, null]);
});

it.each([
  ['00:00:00', '0:00'],
  ['00:00:30', '0:30'],
  ['00:05:30', '5:30'],
  ['00:10:00', '10:00'],
  ['01:05:30', '1:05:30'],
  ['10:05:30', '10:05:30'],
  ['06:30 AM', '6:30 am'],
])('timeFormat of %s is %s', (text, short) => {
  expect(new TimeFormatPipe().transform(text)).toBe(short);
});

it.each([
  ['a_b_c', '_', 'a b_c'],
  ['a_b_c', /_/g, 'a b c'],
  ['a.b', '.', ' .b'],
  ['a_b', '', 'a_b'],
])('replace in %s of %s by a blank is "%s"', (text, pattern, result) => {
  expect(new ReplacePipe().transform(text, pattern, ' ')).toBe(result);
});
