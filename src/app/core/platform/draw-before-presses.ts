import { ApplicationRef, inject } from '@angular/core';

/**
 * The framework draws a frame after a handler has run. On a busy device the browser takes the next press first, and its
 * handler would work with what the former view had: so what is due is drawn before it. A box that is clicked has already
 * changed by then, and drawing would set it back.
 */
export function drawBeforePresses(): void {
  const application = inject(ApplicationRef);
  const draw = ({ isTrusted, type, target }: Event) => {
    if (isTrusted && !(type === 'click' && target instanceof HTMLInputElement)) application.tick();
  };
  for (const type of ['keydown', 'click']) addEventListener(type, draw, { capture: true });
}
