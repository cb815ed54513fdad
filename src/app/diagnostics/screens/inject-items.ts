import { computed, inject, type Signal } from '@angular/core';
import { TranslationService } from '#core/language/translation.service';
import type { DropdownItem } from '#library/dropdown/dropdown-item';

/** A dropdown's items, from values and their message keys. */
export function injectItems<Value>(choices: [value: Value, key: string][]): Signal<DropdownItem<Value>[]> {
  const translation = inject(TranslationService);
  return computed(() => choices.map(([value, key]) => ({ value, text: translation.instant(key) })));
}
