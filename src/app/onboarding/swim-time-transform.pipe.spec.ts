import { SwimTimeTransformPipe } from './swim-time-transform.pipe';

it.each([
  ['1:40', 'yards', '01:31'],
  ['1:40', 'meters', '01:40'],
  ['0:52', 'yards', '00:47'],
  ['90', 'yards', '01:22'],
  ['1:05:00', 'meters', '05:00'],
  ['0:00', 'yards', '0'],
  ['1:x', 'meters', '0'],
  ['1:1:1:1', 'meters', '0'],
])('shows %s in %s as %s', (time, unit, shown) => {
  expect(new SwimTimeTransformPipe().transform(time, unit)).toBe(shown);
});
