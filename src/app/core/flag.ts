/** A flag travels as itself, as a number or as a text. */
export const isTrue = (flag: unknown): boolean => ['true', '1'].includes(String(flag));
