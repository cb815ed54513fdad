import { datePatternOf } from './date-order';

it.each<[Parameters<typeof datePatternOf>, string]>([
  [[{ prefDateFormat: 'MM/DD/YYYY', measurementSystem: 'metric' }], 'MM/DD/YYYY'],
  [[{ prefDateFormat: 'DD/MM/YYYY', measurementSystem: 'standard' }, 'long'], 'D MMMM, YYYY'],
  [[{ measurementSystem: 'metric' }, 'shortDigits'], 'DD/MM/YY'],
  [[{ measurementSystem: 'metric' }, 'long'], 'MMMM D, YYYY'],
  [[{}], 'MM/DD/YYYY'],
])('orders day and month for %j as %s', (given, pattern) => expect(datePatternOf(...given)).toBe(pattern));
