import { inject, linkedSignal, type WritableSignal } from '@angular/core';
import { LocalstorageService } from './localstorage.service';

/**
 * A signal that goes back to its first value when another member is on show. An answer that came after its member had
 * gone changes nothing in it.
 */
export function memberSignal<Value>(initial: Value): WritableSignal<Value> {
  const session = inject(LocalstorageService);
  return linkedSignal({
    source: session.memberOnShow,
    computation: () => initial,
    set: (value, keep) => session.isOvertaken() || keep(value),
  });
}
