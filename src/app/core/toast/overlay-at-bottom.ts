import { createGlobalPositionStrategy, createOverlayRef, type OverlayRef } from '@angular/cdk/overlay';
import type { Injector } from '@angular/core';

/** A place at the bottom centre, above the footer menu and above dialogs that open later. */
export function overlayAtBottom(injector: Injector, panelClass: string): OverlayRef {
  const positionStrategy = createGlobalPositionStrategy(injector).centerHorizontally().bottom();
  const overlay = createOverlayRef(injector, { positionStrategy, panelClass: ['toast-pane', panelClass] });
  overlay.hostElement.style.zIndex = 'var(--z-toast)';
  return overlay;
}
