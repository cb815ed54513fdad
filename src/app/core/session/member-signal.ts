import { inject, linkedSignal, type WritableSignal } from '@angular/core';
import { LocalstorageService } from './localstorage.service';

/**
 * Creates a signal that returns to its initial value when the member changes. Values that follow from an answer for an
 * earlier member are ignored.
 */
export function memberSignal<Value>(initial: Value): WritableSignal<Value> {
  const session = inject(LocalstorageService);
  return linkedSignal({
    source: session.memberOnShow,
    computation: () => initial,
    set: (value, keep) => session.isOvertaken() || keep(value),
  });
}
