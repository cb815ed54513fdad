import { afterNextRender, Component, inject, output } from '@angular/core';
import { DialogLoader } from './dialog-loader';

/**
 * Offers to load the application anew. For the `@error` block of a `@defer` that opens at a press. Emits `told` so that
 * the parent component closes the missing part, and the next press makes the offer again.
 */
@Component({ selector: 'app-missing-code', template: '' })
export class MissingCodeComponent {
  readonly told = output();

  constructor() {
    const loader = inject(DialogLoader);
    afterNextRender(() => {
      this.told.emit();
      loader.tellMissingCode(new Error('The code of a part of the page could not be loaded'));
    });
  }
}
