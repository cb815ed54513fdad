import { computed, inject, type Signal } from '@angular/core';
import { TranslationService } from '#core/language/translation.service';
import type { DropdownItem } from '#library/dropdown/dropdown-item';

/** Returns a dropdown's items, given their values and message keys. */
export function injectItems<Value>(choices: [value: Value, key: string][]): Signal<DropdownItem<Value>[]> {
  const translation = inject(TranslationService);
  return computed(() => choices.map(([value, key]) => ({ value, text: translation.instant(key) })));
}
