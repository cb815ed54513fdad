import { Component } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import { environment } from '#environment';
import { LegalLinkDirective } from '#core/guards/legal-link.directive';
import { InstallPopupComponent } from './install-popup.component';

@Component({
  selector: 'app-footer',
  imports: [InstallPopupComponent, LegalLinkDirective, TranslatePipe],
  template: `
    <p>
      © {{ year }} {{ company }} {{ 'appFooter.allRightsReserved' | translate }}.
      {{ 'appFooter.readOur' | translate }}
      <span>
        <a appLegalLink="privacy">{{ 'Privacy Notice' | translate }}</a>
        &amp; <a appLegalLink="terms">{{ 'appFooter.termsOfUse' | translate }}</a>
      </span>
    </p>
    <app-install-popup />
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      padding: var(--s5) var(--s4) var(--s3);
      font: var(--type-label);
      color: var(--text-muted);
      text-align: center;
    }
    :host-context(.on-ink) p {
      color: var(--on-ink-muted);
    }
    /* The room that the links leave for a finger must not overlap, also where they need two lines. */
    span {
      display: inline-flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: calc(2 * var(--s4)) 0.3em;
    }
    a {
      margin-block: calc(-1 * var(--s4));
      padding-block: var(--s4);
    }
  `,
})
export class FooterComponent {
  protected readonly year = new Date().getFullYear();
  protected readonly company = environment.COMPANY_NAME;
}
