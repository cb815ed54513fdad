import { Pipe, type PipeTransform } from '@angular/core';

type Amount = number | string | null | undefined;

const formats = new Map<string, Intl.NumberFormat>();

/**
 * Formats an amount like "-$1,234.50", whatever the language. Returns an empty string if there is no amount. Deductions
 * are sent as positive amounts, so they need a `sign` of -1.
 */
export function formatMoney(amount: Amount, currencyCode?: string | null, sign: 1 | -1 = 1): string {
  if (amount == null || amount === '') return '';
  const currency = currencyCode || 'USD';
  const digits = { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  const format = formats.get(currency) ?? new Intl.NumberFormat('en-US', { style: 'currency', currency, ...digits });
  formats.set(currency, format);
  // Adding 0 turns -0 into 0.
  return format.format(sign * Number(amount) + 0);
}

@Pipe({ name: 'money' })
export class MoneyPipe implements PipeTransform {
  readonly transform = formatMoney;
}

/**
 * Parses a typed amount, ignoring its currency symbol. A comma separates thousands or, as many people write, cents.
 * Returns NaN if the number is malformed.
 */
export function amountIn(typed: string): number {
  const amount = typed.replace(/[^\d.,-]/g, '');
  const hasThousands = /^-?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/.test(amount);
  return Number(hasThousands ? amount.replaceAll(',', '') : amount.replace(',', '.'));
}

export const isRate = (typed: string): boolean => /^(\d+\.?\d*|\.\d+)$/.test(typed.trim()) && Number(typed) <= 100;
