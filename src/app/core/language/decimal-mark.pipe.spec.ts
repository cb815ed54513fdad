import { withDecimalMark } from './decimal-mark.pipe';

it.each([
  ['7.0', 'de', '7,0'],
  ['.150-.600', 'es', ',150-,600'],
  ['1234.50 kg', 'de', '1234,50 kg'],
  ['79.5 kg.', 'en', '79.5 kg.'],
])('writes %s in the language "%s" as %s', (text, language, shown) =>
  expect(withDecimalMark(text, language)).toBe(shown),
);
