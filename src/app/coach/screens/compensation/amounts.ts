import { Pipe, type PipeTransform } from '@angular/core';

type Amount = number | string | null | undefined;

const formats = new Map<string, Intl.NumberFormat>();

/** "-$1,234.50", in whatever language; empty for no amount. A deduction is sent positive, and shown with a `sign` of -1. */
export function formatMoney(amount: Amount, currencyCode?: string | null, sign: 1 | -1 = 1): string {
  if (amount == null || amount === '') return '';
  const currency = currencyCode || 'USD';
  const digits = { minimumFractionDigits: 2, maximumFractionDigits: 2 };
  const format = formats.get(currency) ?? new Intl.NumberFormat('en-US', { style: 'currency', currency, ...digits });
  formats.set(currency, format);
  // Adding zero turns a negative zero into a plain one.
  return format.format(sign * Number(amount) + 0);
}

@Pipe({ name: 'money' })
export class MoneyPipe implements PipeTransform {
  readonly transform = formatMoney;
}

/** What was typed, without its currency symbol. A comma parts thousands or, as many write, cents. NaN for no number. */
export function amountIn(typed: string): number {
  const amount = typed.replace(/[^\d.,-]/g, '');
  const hasThousands = /^-?[1-9]\d{0,2}(,\d{3})+(\.\d*)?$/.test(amount);
  return Number(hasThousands ? amount.replaceAll(',', '') : amount.replace(',', '.'));
}

export const isRate = (typed: string): boolean => /^(\d+\.?\d*|\.\d+)$/.test(typed.trim()) && Number(typed) <= 100;
