import { createGlobalPositionStrategy, createOverlayRef, type OverlayRef } from '@angular/cdk/overlay';
import type { Injector } from '@angular/core';

/** Creates an overlay at the bottom centre, above the footer menu and any dialog that opens later. */
export function overlayAtBottom(injector: Injector, panelClass: string): OverlayRef {
  const positionStrategy = createGlobalPositionStrategy(injector).centerHorizontally().bottom();
  const overlay = createOverlayRef(injector, { positionStrategy, panelClass: ['toast-pane', panelClass] });
  overlay.hostElement.style.zIndex = 'var(--z-toast)';
  return overlay;
}
