/** Two readings of the same. */
export const isAlike = (one: unknown, other: unknown): boolean => JSON.stringify(one) === JSON.stringify(other);

/** A form holds numbers as texts, and an empty text for what is missing. */
const asTyped = (_: string, value: unknown) =>
  (value ?? '') === '' ? undefined : typeof value === 'object' ? value : String(value);
const isUntouched = (one: unknown, other: unknown) => JSON.stringify(one, asTyped) === JSON.stringify(other, asTyped);

/** The fields of `edited` that differ from `before`. */
export const editsOf = <Stored extends object>(before: Partial<Stored>, edited: Stored): Partial<Stored> =>
  Object.fromEntries(
    Object.entries(edited).filter(([name, value]) => !isUntouched(value, before[name as keyof Stored])),
  ) as Partial<Stored>;

/** The stored record with what was edited since `before`. What others have changed meanwhile stays. */
export const withEdits = <Stored extends object>(stored: Stored, before: Partial<Stored>, edited: Stored): Stored => ({
  ...stored,
  ...editsOf(before, edited),
});

const isRecord = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && !!value && !Array.isArray(value);

/** The same for a record of records, whose fields stand for themselves as well. */
export const withInnerEdits = <Stored extends object>(
  stored: Stored,
  before: Partial<Stored>,
  edited: Stored,
): Stored => {
  const merged = withEdits(stored, before, edited) as Record<string, unknown>;
  const of = (record: object, name: string) => (record as Record<string, unknown>)[name];
  for (const name of Object.keys(editsOf(before, edited))) {
    const [now, former, value] = [stored, before, edited].map((record) => of(record, name));
    if (isRecord(now) && isRecord(former) && isRecord(value)) merged[name] = withInnerEdits(now, former, value);
  }
  return merged as Stored;
};
