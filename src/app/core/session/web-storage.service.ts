import { inject, Service } from '@angular/core';
import { LocalstorageService, type StorageKey } from './localstorage.service';

const storageKey = (key: string): StorageKey => `korvid.${key.toLowerCase()}`;

/** Interface flags and small records, as JSON under the product's prefix. Reads are reactive. */
@Service()
export class WebStorageService {
  private readonly storage = inject(LocalstorageService);

  /** The fallback stands for a value that is absent, unreadable, false, zero or empty. */
  get<Value>(key: string, fallback: Value): Value {
    try {
      return JSON.parse(this.storage.getItem(storageKey(key)) ?? 'null') || fallback;
    } catch {
      return fallback;
    }
  }

  set(key: string, value: unknown): void {
    this.storage.setItem(storageKey(key), JSON.stringify(value));
  }

  clear(key: string): void {
    this.storage.setItem(storageKey(key), null);
  }
}
