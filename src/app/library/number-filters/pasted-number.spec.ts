import { pastedNumber } from './pasted-number';

it.each([
  ['250 W', 'whole', '.', '250'],
  ['1,250 m', 'whole', '.', '1250'],
  ['1.250 m', 'whole', ',', '1250'],
  ['72.5', 'whole', '.', undefined],
  ['−5 °C', 'signed', '.', '-5'],
  ['–5 °C', 'signed', '.', '-5'],
  ['\u00a0250 ft', 'whole', '.', '250'],
  ['1,250.5 ft', 'whole', '.', undefined],
  ['72,5', 'decimal', ',', '72.5'],
  ['72.5 kg', 'decimal', ',', '72.5'],
  ['1,250', 'decimal', '.', '1250'],
  ['1,250', 'decimal', ',', '1.250'],
  ['1.250,75 €', 'decimal', ',', '1250.75'],
  ['0.125', 'decimal', ',', '0.125'],
  ['10-12', 'whole', '.', undefined],
  ['12.05.2026', 'decimal', '.', undefined],
  ['watts', 'whole', '.', undefined],
] as const)(
  'reads %j for a field that takes %s numbers, where decimals have "%s", as %s',
  (text, kind, mark, number) => {
    expect(pastedNumber(text, kind, mark)).toBe(number);
  },
);
