import { afterRenderEffect, Component, type ElementRef, input, viewChild } from '@angular/core';
import type { Saving } from '#core/http/saving';
import { IconComponent } from '#core/icons/icon.component';

/** Shows why the last save failed, and takes no space otherwise. Place it just above the form's buttons. */
@Component({
  selector: 'lib-save-error',
  imports: [IconComponent],
  template: `
    @if (saving().failure(); as text) {
      <p #notice class="notice is-error" role="alert"><svg appIcon="alert-triangle" />{{ text }}</p>
    }
  `,
  styles: `
    :host(:not(:empty)) {
      display: block;
      grid-column: 1 / -1;
    }
    :host(:empty) {
      display: none;
    }
    p {
      color: var(--text);
      overflow-wrap: anywhere;
      text-align: left;
      white-space: pre-line;
    }
  `,
})
export class SaveErrorComponent {
  readonly saving = input.required<Saving>();

  private readonly notice = viewChild<ElementRef<HTMLElement>>('notice');

  constructor() {
    afterRenderEffect(() => this.notice()?.nativeElement.scrollIntoView?.({ block: 'nearest' }));
  }
}
