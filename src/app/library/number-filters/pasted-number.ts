import type { NumberKind } from './number-filter.directive';

const FORMS = { whole: /^\d+$/, signed: /^-?\d+$/, decimal: /^\d*(\.\d+)?$/ };
/** Besides point or comma. */
const GROUP_MARKS = "'’\u00a0\u202f";

/** The one number in a pasted text, as the field writes it: "1,250 m" is 1250. Nothing where there are several. */
export function pastedNumber(text: string, kind: Exclude<NumberKind, 'off'>, decimalMark: string): string | undefined {
  const [number, second] = text.replace(/[−–]/g, '-').match(/-?[.,]?\d(?:[\d.,'’\u00a0\u202f]*\d)?/g) ?? [];
  if (!number || second) return undefined;
  // A number without decimals can only have its thousands marked.
  const marks = GROUP_MARKS + (kind !== 'decimal' ? '.,' : decimalMark === ',' ? '.' : ',');
  const grouped = new RegExp(`^-?[1-9]\\d{0,2}([${marks}]\\d{3})+(?!\\d)`);
  const plain = number.replace(grouped, (thousands) => thousands.replace(/[^\d-]/g, '')).replace(',', '.');
  return FORMS[kind].test(plain) ? plain : undefined;
}
