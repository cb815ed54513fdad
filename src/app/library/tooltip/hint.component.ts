import { Component, input } from '@angular/core';

/** A title over a description, as the content of a tooltip. */
@Component({
  selector: 'lib-hint',
  template: `
    @if (hintTitle()) {
      <b>{{ hintTitle() }}</b>
    }
    @if (hint()) {
      <div [innerHTML]="hint()"></div>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--s1);
      padding: var(--s2) var(--s1);
      text-align: left;
    }
    :host ::ng-deep p + p {
      margin-top: var(--s2);
    }
    b + div {
      color: var(--on-ink-muted);
    }
  `,
})
export class HintComponent {
  readonly hintTitle = input<string>();
  /** The description. May contain HTML, which Angular sanitises. */
  readonly hint = input<string>();
}
