import { CdkTrapFocus } from '@angular/cdk/a11y';
import { Component, DestroyRef, inject, input, output } from '@angular/core';
import { addLayer } from '#core/dialogs/layers';

/** Shows a leaderboard's filter over the dimmed page. Escape, the back button and a click outside emit `close`. */
@Component({
  selector: 'app-filter-panel',
  imports: [CdkTrapFocus],
  template: `
    <section
      class="card form one-column"
      role="dialog"
      aria-modal="true"
      cdkTrapFocus
      cdkTrapFocusAutoCapture
      [attr.aria-label]="heading()"
    >
      <h2 tabindex="-1" cdkFocusInitial>{{ heading() }}</h2>
      <ng-content />
    </section>
  `,
  styles: `
    :host {
      place-items: start center;
      align-content: start;
      padding: calc(60px + env(safe-area-inset-top)) 2.5% 0;
    }
    @media (min-width: 768px) {
      :host-context(.shell) {
        padding-left: calc(var(--sidebar) + 2.5%);
      }
    }
    section {
      box-shadow: var(--shadow-modal);
    }
    h2 {
      outline: 0;
      text-align: center;
    }
  `,
  host: {
    class: 'backdrop',
    '(click)': 'closeIfBeside($event)',
    '(document:keydown.escape)': 'close.emit()',
  },
})
export class FilterPanelComponent {
  readonly heading = input.required<string>();
  readonly close = output();

  constructor() {
    inject(DestroyRef).onDestroy(addLayer(() => this.close.emit()));
  }

  protected closeIfBeside({ target, currentTarget }: Event): void {
    if (target === currentTarget) this.close.emit();
  }
}
