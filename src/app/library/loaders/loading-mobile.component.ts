import { booleanAttribute, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FillingLogoComponent } from './filling-logo.component';

/**
 * A loading screen over the whole window, which a quick answer doesn't let appear. It stays behind dialogs, so that a
 * question can still be answered.
 */
@Component({
  selector: 'app-loading-mobile',
  imports: [FillingLogoComponent, TranslatePipe],
  template: `
    <lib-filling-logo />
    @if (loadingText()) {
      <p>{{ loadingText() }}</p>
    } @else {
      <span class="visually-hidden">{{ 'dialog.pleaseWait' | translate }}</span>
    }
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      z-index: calc(var(--z-overlay) - 1);
      display: grid;
      grid-template-rows: 49% auto;
      place-items: start center;
      background: color-mix(in srgb, var(--surface) 80%, transparent);
      animation: appear-late var(--normal) 300ms backwards;
    }
    @media (max-width: 767px) {
      :host {
        background: var(--page);
      }
    }
    :host(.is-transparent) {
      background: color-mix(in srgb, var(--ink) 10%, transparent);
      pointer-events: none;
    }
    lib-filling-logo {
      align-self: end;
      margin-bottom: var(--s3);
    }
    p {
      padding: var(--s1) var(--s3);
      border-radius: var(--round);
      font: italic var(--type-small);
      font-weight: 650;
      white-space: nowrap;
    }
    :host(.is-transparent) > p {
      background: color-mix(in srgb, var(--surface) 85%, transparent);
    }
  `,
  host: { role: 'status', '[class.is-transparent]': 'transparent()', '[class.loading-small]': 'small()' },
})
export class LoadingMobileComponent {
  /** The text below the logo, already translated. */
  readonly loadingText = input<string>();
  /** Whether the page stays visible behind the loading screen, and can be used meanwhile. */
  readonly transparent = input(false, { transform: booleanAttribute });
  readonly small = input(false, { transform: booleanAttribute });
}
