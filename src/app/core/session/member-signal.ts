import { inject, linkedSignal, type WritableSignal } from '@angular/core';
import { LocalstorageService } from './localstorage.service';

/** A signal that goes back to its first value when another member is on show. */
export function memberSignal<Value>(initial: Value): WritableSignal<Value> {
  return linkedSignal({ source: inject(LocalstorageService).memberId, computation: () => initial });
}
