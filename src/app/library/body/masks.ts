// Each gives what stands in a field after something was typed or pasted at its end.

/** "03071989" and "3/7/1989" both become "03/07/1989". */
export function maskDay(text: string): string {
  const padded = text.replace(/(?<!\d)\d(?=\D)/g, '0$&');
  const digits = padded.replace(/\D/g, '').slice(0, 8);
  const groups = [digits.slice(0, 2), digits.slice(2, 4), digits.slice(4)].filter(Boolean);
  const endsInSlash = /\D$/.test(text) && [2, 4].includes(digits.length);
  return groups.join('/') + (endsInSlash ? '/' : '');
}

/** One digit of feet and two of inches: "510" becomes 5'10". */
export function maskFeet(text: string): string {
  const digits = text.replace(/\D/g, '').slice(0, 3);
  if (!digits || text === digits[0]) return digits;
  return `${digits[0]}'${digits.slice(1)}${digits.length === 3 ? '"' : ''}`;
}

/** A comma counts as the point. */
export function maskNumber(text: string, digits: number, decimals = 0): string {
  const [whole = '', fraction] = text.replace(/[^\d.,]/g, '').split(/[.,]/);
  return whole.slice(0, digits) + (decimals && fraction !== undefined ? `.${fraction.slice(0, decimals)}` : '');
}

/** Null for what is no number. A correction in the middle of a text passes no mask, so a comma can still be there. */
export function readNumber(text: string): number | null {
  return /^\d+[.,]?\d*$/.test(text) ? Number(text.replace(',', '.')) : null;
}
