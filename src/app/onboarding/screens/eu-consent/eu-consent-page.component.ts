import { Component, inject } from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { EU_CONSENT_AGREED } from '#core/constants/app-constants';
import { ConsentTextComponent } from '#core/guards/consent-text.component';
import { LegalLinkDirective } from '#core/guards/legal-link.directive';
import { NoticePageComponent } from '#library/notice-page/notice-page.component';
import { OnboardService } from '#sign-in/onboard.service';

/**
 * The page that asks for consent to transfer data, in English for everybody. Stores the consent only on this device, in
 * the new member's record.
 */
@Component({
  selector: 'app-eu-consent',
  imports: [ConsentTextComponent, LegalLinkDirective, NoticePageComponent, RouterLink],
  template: `
    <app-notice-page icon="lock" heading="Consent to Transfer Data">
      <p appConsentText></p>
      <div class="split">
        <a class="btn btn-default" [routerLink]="basicInfoPage">Go Back</a>
        <button type="button" class="btn btn-primary" (click)="nextStep()">Agree & Continue</button>
      </div>
      <p class="small">
        Visit <a appLegalLink="terms">Terms of Use</a>, and <a appLegalLink="privacy">Privacy Notice</a>.
      </p>
    </app-notice-page>
  `,
  styles: `
    .split {
      grid-auto-columns: auto;
      align-items: stretch;
      margin-block: var(--s3);
    }
    .btn {
      white-space: normal;
    }
  `,
  host: { lang: 'en' },
})
export class EuConsentPageComponent {
  private readonly onboard = inject(OnboardService);
  private readonly router = inject(Router);

  protected readonly basicInfoPage = '/onboard/basic-personal-info';

  protected nextStep(): void {
    this.onboard.updateUser({ euConsentAgreed: EU_CONSENT_AGREED });
    void this.router.navigateByUrl(this.basicInfoPage);
  }
}
