import { formatNumber } from './localized-number.pipe';

it.each<[Parameters<typeof formatNumber>, string]>([
  [[12345.6, 'en'], '12,346'],
  [['12345.6', 'de', 2], '12.345,60'],
  [[7.5, 'es', 2, 0], '7,5'],
  [[-0.2, 'en'], '0'],
  [['', 'en'], ''],
  [[null, 'en'], ''],
  [['n/a', 'en'], ''],
])('writes the number %j as %j', (given, text) => expect(formatNumber(...given)).toBe(text));
