/** Whether two values are the same when written as JSON. */
export const isAlike = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

/** Returns the fields of `edited` that differ from `before`. */
export const editsOf = <Stored extends object>(
  before: Partial<Stored>,
  edited: Stored,
  isSame = isAlike,
): Partial<Stored> =>
  Object.fromEntries(
    Object.entries(edited).filter(([name, value]) => !isSame(value, before[name as keyof Stored])),
  ) as Partial<Stored>;

/** Makes stored values comparable with those of a form, in which numbers are strings and missing values are empty. */
const asTyped = (_: string, value: unknown) =>
  (value ?? '') === '' ? undefined : typeof value === 'object' ? value : String(value);
const isUntouched = (one: unknown, other: unknown) => JSON.stringify(one, asTyped) === JSON.stringify(other, asTyped);

/**
 * Returns `stored` with those fields that a form has changed from `before` to `edited`. The other fields keep their
 * stored values, which may have changed since the form was opened.
 */
export const withEdits = <Stored extends object>(stored: Stored, before: Partial<Stored>, edited: Stored): Stored => ({
  ...stored,
  ...editsOf(before, edited, isUntouched),
});

type Fields = Record<string, unknown>;
const isRecord = (value: unknown): value is Fields => typeof value === 'object' && !!value && !Array.isArray(value);

/** Like `withEdits`, but also merges nested records, field by field. */
export function withInnerEdits<Stored extends object>(stored: Stored, before: Partial<Stored>, edited: Stored): Stored {
  const merged = { ...stored } as Fields;
  for (const [name, value] of Object.entries(editsOf(before, edited, isUntouched))) {
    const [now, former] = [merged[name], (before as Fields)[name]];
    const isInner = isRecord(now) && isRecord(former) && isRecord(value);
    merged[name] = isInner ? withInnerEdits(now, former, value) : value;
  }
  return merged as Stored;
}

/** Whether the stored record contains all the given values, including those in nested records. */
export const holds = (stored: unknown, values: unknown): boolean =>
  isRecord(stored) && isRecord(values)
    ? Object.entries(values).every(([name, value]) => holds(stored[name], value))
    : isUntouched(stored, values);
