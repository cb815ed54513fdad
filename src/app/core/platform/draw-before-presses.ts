import { ApplicationRef, inject } from '@angular/core';

/**
 * Renders pending changes before each click and key press. Angular renders only some time after an event handler has
 * run. On a busy device, the next press may come before that, and its handler would work with outdated values. Clicks
 * on inputs are excluded: a checkbox has already changed by then, and rendering would reset it.
 */
export function drawBeforePresses(): void {
  const application = inject(ApplicationRef);
  const draw = ({ isTrusted, type, target }: Event) => {
    if (isTrusted && !(type === 'click' && target instanceof HTMLInputElement)) application.tick();
  };
  for (const type of ['keydown', 'click']) addEventListener(type, draw, { capture: true });
}
