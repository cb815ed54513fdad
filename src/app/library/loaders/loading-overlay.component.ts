import { booleanAttribute, Component, input } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { FillingLogoComponent } from './filling-logo.component';

/**
 * Replaces a page's content while its first request runs. A quick answer doesn't let it appear. A narrow window is
 * covered completely.
 */
@Component({
  selector: 'app-loading-overlay',
  imports: [FillingLogoComponent, TranslatePipe],
  template: `
    <lib-filling-logo [class.loading-small]="small()" />
    <span class="visually-hidden">{{ 'dialog.pleaseWait' | translate }}</span>
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      position: relative;
      height: 100px;
      animation: appear-late var(--normal) 300ms backwards;
    }
    .loading-small {
      --logo-size: 1.375rem;
    }
    @media (max-width: 767px) {
      :host {
        position: fixed;
        inset: 0;
        z-index: calc(var(--z-overlay) - 1);
        height: auto;
        background: var(--page);
      }
    }
  `,
  host: { role: 'status' },
})
export class LoadingOverlayComponent {
  readonly small = input(false, { transform: booleanAttribute });
}
