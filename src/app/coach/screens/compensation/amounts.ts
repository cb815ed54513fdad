import { Pipe, type PipeTransform } from '@angular/core';

type Amount = number | string | null | undefined;

const formats = new Map<string, Intl.NumberFormat>();

/**
 * Formats an amount in the English form, such as "-$1,234.50", for every language. Returns an empty string if there is
 * no amount. Pass a `sign` of -1 for deductions, since the back end sends them as positive amounts.
 */
export function formatMoney(amount: Amount, currencyCode?: string | null, sign: 1 | -1 = 1): string {
  if (amount == null || amount === '') return '';
  const currency = currencyCode || 'USD';
  const digits = { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  const format = formats.get(currency) ?? new Intl.NumberFormat('en-US', { style: 'currency', currency, ...digits });
  formats.set(currency, format);
  // Add 0, which turns -0 into 0. Otherwise, the result would be "-$0.00".
  return format.format(sign * Number(amount) + 0);
}

@Pipe({ name: 'money' })
export class MoneyPipe implements PipeTransform {
  readonly transform = formatMoney;
}

/**
 * Parses a typed amount. Ignores all characters except digits, points, commas and minus signs, so a text without any of
 * these gives 0. A comma can separate thousands, as in "1,234.50", or cents, as in "12,50". Returns NaN if the rest
 * isn't a number, as in "1.234,50".
 */
export function amountIn(typed: string): number {
  const amount = typed.replace(/[^\d.,-]/g, '');
  const hasThousands = /^-?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/.test(amount);
  return Number(hasThousands ? amount.replaceAll(',', '') : amount.replace(',', '.'));
}

export const isRate = (typed: string): boolean => /^(\d+\.?\d*|\.\d+)$/.test(typed.trim()) && Number(typed) <= 100;
