import type { NumberKind } from './number-filter.directive';

const FORMS = { whole: /^\d+$/, signed: /^-?\d+$/, decimal: /^\d*(\.\d+)?$/ };
/** The characters besides point and comma that may separate thousands. */
const GROUP_MARKS = "'’\u00a0\u202f";

/**
 * Returns the number in a pasted text, in the form that the field needs: "1250" for "1,250 m". Undefined if there are
 * several numbers, or none that fits.
 */
export function pastedNumber(text: string, kind: Exclude<NumberKind, 'off'>, decimalMark: string): string | undefined {
  const [number, second] = text.replace(/[−–]/g, '-').match(/-?[.,]?\d(?:[\d.,'’\u00a0\u202f]*\d)?/g) ?? [];
  if (!number || second) return undefined;
  // In a whole number, a point or comma can only separate thousands.
  const marks = GROUP_MARKS + (kind !== 'decimal' ? '.,' : decimalMark === ',' ? '.' : ',');
  const grouped = new RegExp(`^-?[1-9]\\d{0,2}([${marks}]\\d{3})+(?!\\d)`);
  const plain = number.replace(grouped, (thousands) => thousands.replace(/[^\d-]/g, '')).replace(',', '.');
  return FORMS[kind].test(plain) ? plain : undefined;
}
