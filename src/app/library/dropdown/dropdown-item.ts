export interface DropdownItem<Value = unknown> {
  /** Matched by strict equality. */
  value: Value;
  text: string;
}

export function itemsContaining<Item extends DropdownItem>(items: readonly Item[], search: string): Item[] {
  return items.filter(({ text }) => text.toLowerCase().includes(search.toLowerCase()));
}
