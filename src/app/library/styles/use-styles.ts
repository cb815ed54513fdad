import { createComponent, DestroyRef, EnvironmentInjector, inject, type Type } from '@angular/core';

/**
 * Puts sheets of the design kit on the page for as long as the calling component lives. They come with its code,
 * not with the start, and hold for the whole page, so that its children and dialogs have them too.
 */
export function useStyles(...sheets: Type<unknown>[]): void {
  const environmentInjector = inject(EnvironmentInjector);
  const holders = sheets.map((sheet) => createComponent(sheet, { environmentInjector }));
  inject(DestroyRef).onDestroy(() => holders.forEach((holder) => holder.destroy()));
}
