import { HourConversionPipe } from '../language/hour-conversion.pipe';
import { addDays, readDay, weekOf, writeDay } from './days';
import { formatDate } from './format-date';

it.each([
  ['2026-03-05', '2026-03-05'],
  ['03/05/2026', '2026-03-05'],
  ['3/5/2026', '2026-03-05'],
  ['2026-03-05T23:30:00Z', '2026-03-05'],
  ['Thu Mar 05 2026 23:30:00 GMT-1100', '2026-03-05'],
  [new Date(2026, 2, 5, 23, 59), '2026-03-05'],
  ['02/31/2026', null],
  ['13/01/2026', null],
  ['soon', null],
  [undefined, null],
])('reads %s as %s', (value, day) => expect(readDay(value)).toBe(day));

it('writes the wire’s forms and reads the day first only when told to', () => {
  expect(writeDay('2026-03-05', 'M/D/YYYY')).toBe('3/5/2026');
  expect(readDay(writeDay('2026-03-05', 'DD/MM/YYYY'), 'DD/MM/YYYY')).toBe('2026-03-05');
});

it('counts days across a change of clocks, and ends weeks on Sunday', () => {
  expect(addDays('2026-03-28', 2)).toBe('2026-03-30');
  expect(weekOf('2027-01-03')).toEqual([
    '2026-12-28',
    '2026-12-29',
    '2026-12-30',
    '2026-12-31',
    '2027-01-01',
    '2027-01-02',
    '2027-01-03',
  ]);
});

it.each([
  ['05/11/2026', 'ddd, MMMM Do YYYY', 'en', 'Mon, May 11th 2026'],
  ['2026-05-11', 'ddd D [de] MMMM', 'es', 'lun 11 de mayo'],
  ['2026-03-02', 'dddd DD/MM/YYYY', 'de', 'Montag 02/03/2026'],
  ['2026-05-11T00:05:00', 'h:mm a', 'en', '12:05 am'],
  [String(new Date(2026, 4, 11, 19, 5).getTime()), 'h:mm a', 'en', '7:05 pm'],
  ['', 'ddd', 'en', ''],
])('formats %s by %s in %s', (value, pattern, language, text) =>
  expect(formatDate(value, pattern, language)).toBe(text),
);

it.each([
  ['19:30', 'HH:mm', '19:30'],
  ['19:30:00', 'hh:mmA', '07:30 PM'],
  ['7:05', 'other', '7:05'],
])('converts the hour %s by %s', (value, format, text) =>
  expect(new HourConversionPipe().transform(value, format)).toBe(text),
);
