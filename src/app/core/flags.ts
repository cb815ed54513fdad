/** A flag arrives as a truth value or as its text. */
export const isOn = (flag: unknown): boolean => String(flag) === 'true';
