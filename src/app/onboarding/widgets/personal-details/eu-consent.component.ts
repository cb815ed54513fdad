import { Component, input, output } from '@angular/core';
import { TranslatePipe } from '@ngx-translate/core';
import type { DisplayModal } from '#core/dialogs/dialog.service';
import { LegalLinkDirective } from '#core/guards/legal-link.directive';
import { DialogHeadComponent } from '#library/dialog-head/dialog-head.component';

/** Asks for consent to transfer data. The caller saves the consent together with the address. */
@Component({
  selector: 'lib-eu-consent',
  imports: [DialogHeadComponent, LegalLinkDirective, TranslatePipe],
  template: `
    <lib-dialog-head (close)="displayModal().hide()">
      <h2>{{ 'basicInfo.consentTitle' | translate }}</h2>
    </lib-dialog-head>
    <p>{{ 'basicInfo.consentText1' | translate }}</p>
    <p>{{ 'basicInfo.consentText2' | translate }}</p>
    <footer>
      <button type="button" class="btn btn-primary" (click)="onAgree()">{{ 'basicInfo.iAgree' | translate }}</button>
    </footer>
    <p class="small">
      {{ 'basicInfo.reviewOur' | translate }} <a appLegalLink="terms">{{ 'appFooter.termsOfUse' | translate }}</a>
      {{ 'and' | translate }} <a appLegalLink="privacy">{{ 'Privacy Notice' | translate }}</a>
    </p>
  `,
  styles: ':host > p.small { margin-top: var(--s4); text-align: center; }',
})
export class EuConsentComponent {
  readonly displayModal = input.required<DisplayModal>();
  readonly decision = output();

  protected onAgree(): void {
    this.decision.emit();
    this.displayModal().hide();
  }
}
