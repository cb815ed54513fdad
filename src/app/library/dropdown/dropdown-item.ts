import type { IconName } from '#core/icons/icon-names';
import { containsText } from '#core/search';

export interface DropdownItem<Value = unknown> {
  /** What the list emits when the item is chosen. Values are compared by strict equality. */
  value: Value;
  text: string;
  icon?: IconName;
  /** Shown after the text in the list, in a lighter colour. */
  detail?: string;
  /** Whether a line separates the item from the one above. */
  startsGroup?: boolean;
}

export function itemsContaining<Item extends DropdownItem>(items: readonly Item[], search: string): Item[] {
  return items.filter(({ text }) => containsText(text, search));
}
