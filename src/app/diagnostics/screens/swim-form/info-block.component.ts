import { Component, input } from '@angular/core';

@Component({
  selector: 'app-info-block',
  template: '<b class="label">{{ title() }}</b> <b class="value">{{ value() }}</b>',
  styles: `
    :host {
      display: grid;
      align-content: center;
      gap: var(--s1);
      min-height: 72px;
      padding: var(--s3) var(--s1);
      border-radius: var(--r2);
      background: var(--sunken);
      text-align: center;
    }
    .label {
      color: var(--text-soft);
      text-transform: uppercase;
    }
    .value {
      min-height: 1lh;
      font: var(--type-h2);
      white-space: nowrap;
    }
    @media (max-width: 575px) {
      .value {
        font: var(--type-strong);
      }
    }
  `,
  host: { '[style]': 'backgroundStyle()' },
})
export class InfoBlockComponent {
  readonly title = input('');
  readonly value = input<string | number | null>();
  readonly backgroundStyle = input<Record<string, string>>();
}
