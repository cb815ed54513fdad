import type { NumberKind } from './number-filter.directive';

const FORMS = { whole: /^\d+$/, signed: /^-?\d+$/, decimal: /^\d*(\.\d+)?$/ };
/** Besides point or comma. */
const GROUP_MARKS = "'’\u00a0\u202f";

/** The one number in a pasted text, as the field writes it: "1,250 m" is 1250. Nothing where there are several. */
export function pastedNumber(text: string, kind: Exclude<NumberKind, 'off'>, decimalMark: string): string | undefined {
  const numbers = text.replaceAll('−', '-').match(/-?[\d.,'’\u00a0\u202f]*\d/g) ?? [];
  if (numbers.length !== 1) return undefined;
  // A number without decimals can only have its thousands marked.
  const marks = GROUP_MARKS + (kind !== 'decimal' ? '.,' : decimalMark === ',' ? '.' : ',');
  const isGrouped = new RegExp(`^-?[1-9]\\d{0,2}([${marks}]\\d{3})+(?!\\d)`).test(numbers[0]!);
  const digits = isGrouped ? numbers[0]!.replace(new RegExp(`[${marks}]`, 'g'), '') : numbers[0]!;
  const number = digits.replace(',', '.');
  return FORMS[kind].test(number) ? number : undefined;
}
