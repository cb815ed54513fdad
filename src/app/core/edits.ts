/** Two readings of the same. */
export const isAlike = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

/** The fields of `edited` that differ from `before`. */
export const editsOf = <Stored extends object>(before: Partial<Stored>, edited: Stored): Partial<Stored> =>
  Object.fromEntries(
    Object.entries(edited).filter(([name, value]) => !isAlike(value, before[name as keyof Stored])),
  ) as Partial<Stored>;

/** The stored record with what was edited since `before`. What others have changed meanwhile stays. */
export const withEdits = <Stored extends object>(stored: Stored, before: Partial<Stored>, edited: Stored): Stored => ({
  ...stored,
  ...editsOf(before, edited),
});
