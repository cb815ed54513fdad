import type { IconName } from '#core/icons/icon-names';
import { containsText } from '#core/search';

export interface DropdownItem<Value = unknown> {
  /** Matched by strict equality. */
  value: Value;
  text: string;
  icon?: IconName;
  /** Follows the text in the list, in a lighter colour. */
  detail?: string;
  /** A line stands over it. */
  startsGroup?: boolean;
}

export function itemsContaining<Item extends DropdownItem>(items: readonly Item[], search: string): Item[] {
  return items.filter(({ text }) => containsText(text, search));
}
