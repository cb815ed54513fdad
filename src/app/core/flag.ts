/** Whether a flag is set. The back end sends flags as booleans, numbers or strings. */
export const isTrue = (flag: unknown): boolean => ['true', '1'].includes(String(flag));
