/** Ids travel as numbers or as their digits. Compare them with `sameId`, and send them back as they came. */
export type Id = number | string;

/** An id that is missing equals none, not even another missing one. */
export const sameId = (one: Id | null | undefined, other: Id | null | undefined): boolean =>
  one != null && other != null && String(one) === String(other);
