/** Groups the items that have the same key. The groups are in the order in which their keys first occur. */
export function groupBy<Item>(list: readonly Item[], key: (item: Item) => unknown): Item[][] {
  return [...new Set(list.map(key))].map((value) => list.filter((item) => key(item) === value));
}

/** Splits a list into consecutive parts of the same size; the last one may be shorter. */
export function chunk<Item>(list: readonly Item[], size: number): Item[][] {
  return Array.from({ length: Math.ceil(list.length / size) }, (_, row) => list.slice(row * size, (row + 1) * size));
}

/**
 * Returns an object that maps each key to its item, or to the item's `value`. If several items have the same key, the
 * last one is kept, in the position of the first.
 */
export function keyBy<Item>(list: readonly Item[], key: (item: Item) => string | number): Record<string, Item>;
export function keyBy<Item, Value>(
  list: readonly Item[],
  key: (item: Item) => string | number,
  value: (item: Item) => Value,
): Record<string, Value>;
export function keyBy<Item>(
  list: readonly Item[],
  key: (item: Item) => string | number,
  value = (item: Item): unknown => item,
): Record<string, unknown> {
  return Object.fromEntries(list.map((item) => [key(item), value(item)]));
}
