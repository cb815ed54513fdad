/** The back end sends ids as numbers or strings. Compare them with `sameId`, and send them back unchanged. */
export type Id = number | string;

/** Whether two ids are equal, even if one is a number and the other a string. False if an id is missing. */
export const sameId = (one: Id | null | undefined, other: Id | null | undefined): boolean =>
  one != null && other != null && String(one) === String(other);
