import { amountIn, formatMoney, isRate } from './amounts';

it.each<[Parameters<typeof formatMoney>, string]>([
  [['1234.5'], '$1,234.50'],
  [[25, 'EUR', -1], '-€25.00'],
  [[0, 'USD', -1], '$0.00'],
  [[null, 'USD', -1], ''],
])('shows %j as "%s"', (given, text) => expect(formatMoney(...given)).toBe(text));

it.each([
  ['-$1,234.50', -1234.5],
  ['$1,234,567', 1234567],
  ['125,50', 125.5],
  ['0,125 €', 0.125],
  ['1.234,50', NaN],
  ['', 0],
  ['1.2.3', NaN],
])('reads "%s" as %d', (typed, amount) => expect(amountIn(typed)).toBe(amount));

it('takes a rate from 0 to 100 alone', () => {
  expect(['0', '12.5', '100', '', '100.1', '-1', '1e1', 'half'].filter(isRate)).toEqual(['0', '12.5', '100']);
});
