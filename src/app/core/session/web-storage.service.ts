import { inject, Service } from '@angular/core';
import { LocalstorageService, type StorageKey } from './localstorage.service';

const storageKey = (key: string): StorageKey => `korvid.${key.toLowerCase()}`;

/**
 * Stores interface flags and small records as JSON, under keys that begin with the product's name. Reads are reactive.
 */
@Service()
export class WebStorageService {
  private readonly storage = inject(LocalstorageService);

  /** Returns the stored value, or `fallback` if the value is missing, unreadable, false, zero or empty. */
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
