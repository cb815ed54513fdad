import { ApplicationRef, inject } from '@angular/core';

/**
 * Renders pending changes before each click and key press. Angular renders some time after a handler has run. On a busy
 * device, the next press comes first, and its handler would work with the values of the outdated view. Clicks on inputs
 * are excluded: a checkbox has already changed by then, and rendering would reset it.
 */
export function drawBeforePresses(): void {
  const application = inject(ApplicationRef);
  const draw = ({ isTrusted, type, target }: Event) => {
    if (isTrusted && !(type === 'click' && target instanceof HTMLInputElement)) application.tick();
  };
  for (const type of ['keydown', 'click']) addEventListener(type, draw, { capture: true });
}
