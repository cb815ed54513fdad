import { DestroyRef, inject } from '@angular/core';

/** How long the focus takes to return from a closed dialog. A text that comes earlier would be cut off. */
const FOCUS_MS = 100;
const LIFETIME_MS = 5000;

/**
 * Returns a function that makes screen readers say a text once the dialog has closed. Call this when the dialog opens:
 * some screen readers ignore a live region that appears together with its text.
 */
export function injectAnnouncement(): (text: string) => void {
  const region = document.createElement('p');
  region.className = 'visually-hidden';
  region.setAttribute('aria-live', 'polite');
  // Without this, the region would be below the page, and could make it scroll.
  region.style.top = '0';
  document.body.append(region);
  inject(DestroyRef).onDestroy(() => setTimeout(() => region.remove(), LIFETIME_MS));
  return (text) => void setTimeout(() => (region.textContent = text), FOCUS_MS);
}
